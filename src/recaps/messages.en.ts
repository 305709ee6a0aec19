export default {
  // Summaries
  'La IA no devolvió un resumen': 'The AI returned no summary',
  'Error al generar el resumen': 'The summary could not be written',
  'El resumen no llegó a guardarse. Probá generarlo de nuevo.':
    'The summary was never stored. Try writing it again.',

  // An open recap
  'Cargando el recap…': 'Loading the recap…',
};
