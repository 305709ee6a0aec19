export default {
  'Esta sección todavía no está en esta versión.': 'This section isn’t in this version yet.',
};
