export default {
  Imagen: 'Picture',
  'No se pudo subir «{{nombre}}».': 'Couldn’t upload “{{nombre}}”.',
  'No se pudo exportar el Markdown.': 'The Markdown couldn’t be exported.',
  // What stands over an open item
  Volver: 'Back',
  Título: 'Title',
  Ubicación: 'Location',
  'Sin título': 'Untitled',

  // Who sees what lies in a document
  'Adentro lo ven también: {{quienes}}.': 'Inside, these see it, too: {{quienes}}.',
  'Adentro queda en el workspace de quien compartió ese documento, y lo ven todos ahí.':
    'Inside, it belongs to the workspace of whoever shared that document, and everybody there sees it.',
  'cualquiera con el enlace de «{{nombre}}»': 'anybody with the link of “{{nombre}}”',
  'Ahora también ven «{{n}}»: {{quienes}}.': 'Now these see “{{n}}”, too: {{quienes}}.',
  'También lo ven por donde está': 'Also seen because of where it lies',
  'Adentro de «{{nombre}}»': 'Inside “{{nombre}}”',

  'Click para editar': 'Click to edit',
  'Guardando...': 'Saving...',
  Guardado: 'Saved',
  'Error al guardar': "Couldn't save",

  'Esto lo escribiste vos y no llegó a guardarse:': 'You wrote this, and it could not be saved:',
  Descartar: 'Dismiss',

  // What is filed under somebody or something
  '«{{n}}» ya estaba en «{{e}}».': '“{{n}}” was in “{{e}}” already.',
  '«{{n}}» pasó de «{{a}}» a «{{e}}».': '“{{n}}” went from “{{a}}” to “{{e}}”.',
  '«{{n}}» quedó en «{{e}}».': '“{{n}}” is in “{{e}}” now.',
  '{{quien}} lo ve.': '{{quien}} sees it.',
  '«{{n}}» ya no está en «{{e}}».': '“{{n}}” isn’t in “{{e}}” any more.',

  // Entries of many menus
  'Mover a…': 'Move to…',
  'Proyecto u organización…': 'Project or organization…',
  'Documento o carpeta…': 'Document or folder…',
  'Otro workspace': 'Another workspace',
  Abrir: 'Open',
  Renombrar: 'Rename',
  Copiar: 'Copy',
  Duplicar: 'Duplicate',
  Descargar: 'Download',
  Compartir: 'Share',
  Seleccionar: 'Select',
  'Quitar de la selección': 'Remove from the selection',
  'Ver en el calendario': 'See in the calendar',
  'Crear nuevo': 'Create new',
  'Convertir a': 'Convert to',
  'Pegar como hijo': 'Paste as child',
  'Opciones del recap': 'Recap options',
  Eliminar: 'Delete',
  'Eliminar…': 'Delete…',

  // Before something is deleted
  'Se moverá a la papelera. Podés restaurarlo después.':
    'It goes to the trash. You can restore it later.',
  'Eliminar documento': 'Delete document',
  'Eliminar recap': 'Delete recap',
  'Eliminar canvas': 'Delete canvas',
  'Eliminar clip': 'Delete clip',
  'Eliminar adjunto': 'Delete attachment',
  'Eliminar artefacto': 'Delete artifact',
  'Eliminar elementos': 'Delete items',
  'Documentos, canvas y recaps van a la papelera (los adjuntos se borran).':
    'Documents, canvases and recaps go to the trash (attachments are deleted).',
  '{{n}} elementos': '{{n}} items',
  'documento hijo': 'document inside',
  'documentos hijos': 'documents inside',
  'Eliminar carpeta': 'Delete folder',
  'Eliminar carpetas': 'Delete folders',
  'subcarpeta hija': 'subfolder in it',
  'subcarpetas hijas': 'subfolders in it',
  '{{n}} carpetas seleccionadas': '{{n}} selected folders',
  'Se moverán a la papelera. Podés restaurarlas después.':
    'They will go to the trash. You can restore them later.',

  // The document in which something lies
  'Sin documento padre': 'No parent document',
  '+ padre': '+ parent',
  'Elegir documento padre': 'Choose parent document',
  'Cambiar documento padre': 'Change parent document',
  'Quitar documento padre': 'Remove parent document',
  'Buscar documento...': 'Search documents...',
  'Sin resultados': 'No results',

  Mover: 'Move',
  'Mover acá': 'Move here',
  Memoria: 'Memory',
  'Buscar una carpeta…': 'Search for a folder…',
  'Ningún documento con ese nombre.': 'No document by that name.',
  'Este documento no tiene nada adentro todavía.': 'There is nothing in this document yet.',
  'Todavía no hay documentos.': 'There are no documents yet.',
  'Elegí una carpeta de la lista para ir hasta ahí': 'Choose a folder from the list to go there',
  'Ya está acá': 'It is here already',
  'Va a quedar adentro de «{{nombre}}»': 'It will be in “{{nombre}}”',
  'Va a quedar suelto en Memoria': 'It will be unfiled in Memory',

  // Taking a text out of the application
  Exportar: 'Export',
  'Copiar texto': 'Copy text',
  '✓ Copiado': '✓ Copied',
  'ZIP completo': 'Full ZIP',
  'El ZIP salió incompleto. Falta: {{nombres}}': 'The ZIP is incomplete. Missing: {{nombres}}',

  // Who else looks at it
  Alguien: 'Someone',
  ' viendo ahora': ' viewing now',

  // Filing something under a project
  'Mover «{{t}}» a…': 'Move “{{t}}” to…',
  'Ya está ahí': 'It is there already',
  'Cargando watchlists…': 'Loading watchlists…',
  'No hay proyectos ni watchlists en este workspace':
    'There are no projects or watchlists in this workspace',
  'No hay proyectos ni organizaciones en este workspace':
    'There are no projects or organizations in this workspace',
  '¿Mover o sumar?': 'Move or add?',
  'Ya está en «{{x}}»': 'It is in “{{x}}” already',
  'Mover a «{{y}}»': 'Move to “{{y}}”',
  'sale de {{x}}': 'leaves {{x}}',
  'Sale de «{{x}}» y queda en «{{y}}»': 'It leaves “{{x}}” and stays in “{{y}}”',
  'Sumar «{{y}}»': 'Add “{{y}}”',
  'queda en los dos': 'stays in both',
  'Queda en «{{x}}» y también en «{{y}}»': 'It stays in “{{x}}” and in “{{y}}” too',
  'No se pudo mover el documento.': 'Couldn’t move the document.',
  'No se pudo mover el archivo.': 'Couldn’t move the file.',
  'No se pudo eliminar «{{nombre}}».': 'Couldn’t delete “{{nombre}}”.',
  'No se pudo cambiar el nombre.': 'Couldn’t change the name.',
  'No se pudo mover el canvas.': "The canvas couldn't be moved.",
  'No se pudo mover el clip.': 'The clip could not be moved.',
  'No se pudo mover el artefacto.': 'The artifact could not be moved.',
  'No se pudo mover el recap.': "Couldn't move the recap.",
  'No se pudo mover el recap a «{{ws}}».': "Couldn't move the recap to “{{ws}}”.",
  'No se pudo mover la tarea.': "Couldn't move the task.",
  'No se pudo mover la propuesta.': "Couldn't move the proposal.",

  // What a list can be cut by
  Opciones: 'Options',
  nuevo: 'new',
  'Mostrar 1 oculta': 'Show 1 hidden',
  'Mostrar {{n}} ocultas': 'Show {{n}} hidden',
  'Quitar esta categorización': 'Remove this categorization',
  'La saca de todos los recaps; la entidad sigue en el Atlas':
    'Takes it off every recap; the entity stays in the Atlas',
  'La saca de todos los clips; la entidad sigue en el Atlas':
    'Takes it off every clip; the entity stays in the Atlas',
  'Ocultar de esta lista': 'Hide from this list',
  'Eliminar el tipo…': 'Delete the type…',
  'No se pudo quitar la categorización.': "The categorization couldn't be removed.",

  // Clips and artifacts, wherever they show
  Web: 'Web',
  Mail: 'Mail',
  'Llegó por mail': 'Came by mail',
  'Este mail se guardó sin contenido legible.': 'This mail was saved without readable content.',
  'Este clip se guardó sin contenido (sólo el enlace).':
    'This clip was saved without content (only the link).',
  Artefacto: 'Artifact',
  Asistente: 'Assistant',
  'Cuelga de este documento': 'It is in this document',
  'Abrir la conversación': 'Open the conversation',
  'No se pudo mostrar este artefacto.': "This artifact couldn't be shown.",
  'Publicar artefacto': 'Publish artifact',
};
