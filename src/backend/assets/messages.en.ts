export default {
  'Archivo demasiado grande (máx {{max}} MB, recibido {{size}} MB)':
    'The file is too large ({{size}} MB, at most {{max}} MB)',
};
