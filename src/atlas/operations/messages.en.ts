/**
 * Gives English for the Spanish failure texts; a closing colon stays in the translation.
 */
export default {
  'No se pudo vincular': 'Couldn’t link them',
  'Error al renombrar:': 'Couldn’t rename it:',
  'No se pudo cambiar el tipo': 'Couldn’t change the type',
  'Error al mergear:': 'Couldn’t merge them:',
  'Error al confirmar:': 'Couldn’t confirm it:',
  'Error al eliminar:': 'Couldn’t delete it:',
};
