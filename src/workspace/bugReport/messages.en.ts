export default {
  'Reportar un bug': 'Report a bug',
};
