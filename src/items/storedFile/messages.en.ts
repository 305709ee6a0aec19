export default {
  'Eliminar archivo': 'Delete the file',
  'Clic para renombrar': 'Click to rename',
  'Este tipo de archivo se abre con otro programa.': 'Another program opens files of this kind.',
};
