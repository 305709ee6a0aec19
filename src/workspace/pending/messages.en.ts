export default {
  'Esta sección todavía no está en esta versión.': 'This section isn’t in this version yet.',
  'Esto todavía no está en esta versión.': 'This isn’t in this version yet.',
  Entendido: 'Got it',
  'Mi voz': 'My voice',
  Dictado: 'Dictation',
  'Grabar reuniones': 'Record meetings',
};
