export default {
  'Buscar documento…': 'Search documents…',
  'No pudimos leer los documentos.': 'We couldn’t read the documents.',
  'Sin documentos': 'No documents',
  'Seleccioná un documento': 'Select a document',
  'Elegí un documento de la lista para abrirlo y editarlo.':
    'Choose a document from the list to open and edit it.',

  // Tabs
  Abiertos: 'Open',
  Cerrar: 'Close',
  'Cerrar {{nombre}}': 'Close {{nombre}}',
  'Cerrar los demás': 'Close the others',
  'Cerrar todos': 'Close all',
  'Abrir en Canvas': 'Open in Canvas',
  'Abrir el archivo': 'Open the file',
  'Todavía no se puede ver en una pestaña.': 'It can’t be seen in a tab yet.',

  // An open document
  'No pudimos abrir este documento': 'We couldn’t open this document',
  'Puede que lo hayan eliminado o que ya no lo compartan con vos.':
    'It may have been deleted, or isn’t shared with you any more.',
  'Reescribir documento con IA': 'Rewrite the document with AI',
  'Buscar (Ctrl+F)': 'Find (Ctrl+F)',
  'Publicar documento': 'Publish document',

  'No se pudo cambiar el nombre.': 'Couldn’t change the name.',
  'No se pudo mover el documento.': 'Couldn’t move the document.',
  'No se pudo mover el archivo.': 'Couldn’t move the file.',
};
