export default {
  'Esta sección todavía no está en esta versión.': 'This section isn’t in this version yet.',
  'Esto todavía no está en esta versión.': 'This isn’t in this version yet.',
  Entendido: 'Got it',
  Volver: 'Back',
  'No lo encontramos en este workspace.': 'We couldn’t find it in this workspace.',
  'No se pudo anotar en la nota de hoy:': 'This could not be added to today’s note:',
  'Mi voz': 'My voice',
  Dictado: 'Dictation',
  'Grabar reuniones': 'Record meetings',
};
