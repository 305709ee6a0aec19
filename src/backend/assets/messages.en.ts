export default {
  'Archivo demasiado grande (máx {{max}} MB, recibido {{size}} MB)':
    'The file is too large (at most {{max}} MB, this one has {{size}} MB)',
};
