export default {
  'Preparando el ZIP…': 'Preparing the ZIP…',
  'No se pudo exportar el ZIP.': 'The ZIP couldn’t be exported.',
};
