export default {
  'No se pudo generar la wiki.': 'The wiki couldn’t be written.',
};
