export default {
  'Algo que cambiaste sin conexión no se pudo guardar. Revisá si falta.':
    'Something that you changed offline could not be saved. Check whether it is missing.',
  'Ya no tenés acceso a ese espacio': 'You no longer have access to that workspace',
  'No pudimos abrir ese espacio. Revisá tu conexión y probá de nuevo.':
    'We couldn’t open that workspace. Check your connection and try again.',
  'Se está grabando un recap.': 'A recap is being recorded.',
  'Al terminar se va a guardar en el workspace que esté abierto.':
    'When it ends it will be saved in whichever workspace is open.',
  'No se pudo abrir el archivo.': 'The file could not be opened.',

  'Creando tarea…': 'Creating task…',
  'Tarea creada': 'Task created',
  'No se pudo crear la tarea': 'The task could not be created',
  'Creando documento…': 'Creating document…',
  'Documento creado': 'Document created',
  'No se pudo crear el documento': 'The document could not be created',

  'Eliminar workspace': 'Delete workspace',
  'Esta acción es permanente e irreversible. Se eliminarán todas las notas, tareas, etiquetas y datos del workspace.':
    'This is permanent and can’t be undone. All notes, tasks, tags and data of the workspace will be deleted.',
  'No se pudo eliminar el workspace': 'The workspace could not be deleted',

  Calendario: 'Calendar',
  Tareas: 'Tasks',
  Documentos: 'Documents',
  'Notas diarias': 'Daily notes',
  Diario: 'Daily',
  'Acciones rápidas': 'Quick actions',
  'Foto a documento': 'Photo to document',
  'No se pudo posponer el recordatorio.': "The reminder couldn't be postponed.",
};
