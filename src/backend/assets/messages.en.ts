export default {
  'No se puede leer: es una carpeta, o el archivo cambió mientras se subía.':
    'It can’t be read: it is a folder, or the file changed while it was being uploaded.',
  'Archivo demasiado grande (máx {{max}} MB, recibido {{size}} MB)':
    'The file is too large (at most {{max}} MB, this one has {{size}} MB)',
};
