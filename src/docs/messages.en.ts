export default {
  'Sin documentos todavía': 'No documents yet',
  'Lo que escribas o subas va a estar acá.': 'What you write or upload will be here.',
  'Nuevo documento': 'New document',
  'Papelera (elementos eliminados)': 'Trash (deleted items)',
  'Nueva grabación': 'New recording',
  'Nuevo documento…': 'New document…',
  'Nombre del documento': 'Name of the document',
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
  'Todavía no se puede ver en una pestaña.': 'It can’t be seen in a tab yet.',

  // An open document
  'No pudimos abrir este documento': 'We couldn’t open this document',
  'Puede que lo hayan eliminado o que ya no lo compartan con vos.':
    'It may have been deleted, or isn’t shared with you any more.',
  'Reescribir documento con IA': 'Rewrite the document with AI',
  'Buscar (Ctrl+F)': 'Find (Ctrl+F)',
  'Publicar documento': 'Publish document',

  'Más acciones': 'More actions',
  'Mover a workspace': 'Move to a workspace',
  'Aceptar en workspace': 'Accept into a workspace',
  'Historial de versiones': 'Version history',
  'Versiones guardadas': 'Saved versions',
  'No hay backups disponibles': 'No versions yet',
  'No pudimos leer las versiones.': 'We couldn’t read the versions.',
  'Revertir a versión guardada': 'Go back to a saved version',
  'Contenido a restaurar': 'Text to restore',
  'Sin contenido': 'No text',
  Revertir: 'Go back',
  'Esta versión no se puede leer.': 'This version can’t be read.',
  'Hace menos de 2 minutos': 'Less than 2 minutes ago',
  'Hace {{n}} minutos': '{{n}} minutes ago',
  'Hace 1 hora': '1 hour ago',
  'Hace {{n}} horas': '{{n}} hours ago',
  'Hace 1 día': '1 day ago',
  'Hace {{n}} días': '{{n}} days ago',

  // Something new
  '¿Dónde va el canvas nuevo?': 'Where does the new canvas go?',
  '¿Dónde va el documento nuevo?': 'Where does the new document go?',
  'Tenés un documento abierto. Elegí si lo nuevo queda adentro de ese o suelto en la raíz.':
    'A document is open. Choose whether the new item goes into it, or loose to the top.',
  'Dónde crear': 'Where to create it',
  'Adentro de «{{nombre}}»': 'Inside “{{nombre}}”',
  'En la raíz, sin documento padre': 'At the top, without a parent document',
  Crear: 'Create',
  'No se pudo crear el canvas': 'The canvas couldn’t be created',
  'No se pudo duplicar el documento': 'The document couldn’t be duplicated',

  'Fuera de todo documento': 'Outside every document',
  'Este archivo no va a quedar dentro de ningún documento. Se guarda suelto en el storage del workspace, y lo vas a encontrar en Files → “Sin carpeta”.':
    'This file won’t lie in any document. It is kept loose in the workspace’s storage, and you will find it in Files → “No folder”.',
  'Estos archivos no van a quedar dentro de ningún documento. Se guardan sueltos en el storage del workspace, y los vas a encontrar en Files → “Sin carpeta”.':
    'These files won’t lie in any document. They are kept loose in the workspace’s storage, and you will find them in Files → “No folder”.',
  'Subir igual': 'Upload anyway',
  'Ahora podés leer «{{nombre}}», pero no cambiarlo.':
    'You can read “{{nombre}}” now, but not change it.',
  '«{{nombre}}» quedó en Canvas.': '“{{nombre}}” is in Canvas now.',

  // Deleting
  '«{{nombre}}» eliminado': '“{{nombre}}” deleted',
  'Canvas «{{nombre}}» eliminado': 'Canvas “{{nombre}}” deleted',
  'Recap «{{nombre}}» eliminado': 'Recap “{{nombre}}” deleted',
  'Clip «{{nombre}}» eliminado': 'Clip “{{nombre}}” deleted',

  // Names and places

  // Artifacts
  'No se pudo abrir ese artefacto.': "That artifact couldn't be opened.",
  'se actualiza solo': 'updates by itself',
  'Abrir aparte': 'Open separately',
  'Actualizar solo desde {{origen}}': 'Update by itself from {{origen}}',
  'No actualizar solo desde {{origen}}': "Don't update by itself from {{origen}}",
  'No se pudo completar la acción.': "The action couldn't be completed.",
  'No se pudo leer el código.': "The code couldn't be read.",
  Vista: 'View',
  Código: 'Code',
  Versiones: 'Versions',
  'sin nota': 'no note',
  actual: 'current',
  'Lo que otros escriban o suban va a estar acá.': 'What others write or upload will be here.',
  'Elegí un documento de la lista para leerlo.': 'Choose a document from the list to read it.',
};
