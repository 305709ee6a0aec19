export default {
  'Esta sección todavía no está en esta versión.': 'This section isn’t in this version yet.',
  'Esto todavía no está en esta versión.': 'This isn’t in this version yet.',
  Entendido: 'Got it',
  Volver: 'Back',
  'No lo encontramos en este workspace.': 'We couldn’t find it in this workspace.',
  'No encontramos «{{texto}}».': 'We found no “{{texto}}”.',
  'No pudimos leer lo que hay en el workspace.': 'We couldn’t read what is in the workspace.',
  'Mi voz': 'My voice',
  Dictado: 'Dictation',
  'Grabar reuniones': 'Record meetings',
};
