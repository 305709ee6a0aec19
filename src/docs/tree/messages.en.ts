export default {
  'Buscar en contenido': 'Search in the texts',
  'Buscar en contenido (⌘F dos veces)': 'Search in the texts (⌘F twice)',
  'Buscar en todos los documentos…': 'Search all documents…',
  'Sin resultados para "{{q}}"': 'No results for "{{q}}"',
  'No se pudo buscar. Probá de nuevo.': 'The search failed. Please try again.',

  'Orden:': 'Order:',
  'A–Z': 'A–Z',
  'A → Z': 'A → Z',
  'Z → A': 'Z → A',
  'Más antiguo primero': 'Oldest first',
  'Más reciente primero': 'Newest first',
  'Creá tu primer documento para empezar.': 'Create your first document to begin.',
  'Subiendo…': 'Uploading…',

  'Este documento está referenciado en el contenido de otro':
    'The text of another document refers to this one',
  'Este recap está referenciado en el contenido de un documento':
    'The text of a document refers to this recap',
  'Este canvas está referenciado en el contenido de un documento':
    'The text of a document refers to this canvas',
  'Usado en el contenido de un documento': 'Used in the text of a document',
  'No está referenciado en ningún contenido': 'No text refers to it',

  'Parte de un documento compartido conmigo': 'Part of a document that is shared with me',
  'Compartido conmigo (solo lectura)': 'Shared with me (read only)',
  'Compartido conmigo (puedo editar)': 'Shared with me (I can edit)',
  VER: 'VIEW',
  COMPARTIDO: 'SHARED',

  '{{label}} (máx {{max}})': '{{label}} (at most {{max}})',
  'Copiar (link al portapapeles)': 'Copy (link to the clipboard)',
  'Pegar «{{nombre}}» como hijo': 'Paste “{{nombre}}” inside',
};
