/**
 * English wording for the history of an entity; the keys are the Spanish texts themselves, such as
 * "Nota diaria".
 */
export default {
  Nota: 'Note',
  Doc: 'Doc',
  Historia: 'History',
  'Sin contenido asociado todavía': 'Nothing is tied to it yet',
  'Cada reunión, nota, documento o tarea donde aparezca esta ficha se suma acá, ordenado por fecha.':
    'Each meeting, note, document or task in which this appears is added here, by date.',
  'de un recap': 'from a recap',
  'de una nota': 'from a note',
  'Nota diaria': 'Daily note',
};
