export default {
  Confirmar: 'Confirm',
  Eliminar: 'Delete',
  más: 'more',
  'y ': 'and ',
  'elementos adentro': 'items inside',
  'Escribí «{{frase}}» para confirmar': 'Type “{{frase}}” to confirm',
  'No se pudo completar. Probá de nuevo.': "That didn't work. Try again.",

  Deshacer: 'Undo',
  'No se pudo deshacer.': "Couldn't undo it.",
  'No se pudo guardar el cambio.': "Couldn't save the change.",
  'Ver →': 'View →',
};
