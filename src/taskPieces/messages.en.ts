export default {
  Secundario: 'Secondary',
  'Secundario: salió de un desvío, no del tema de la reunión':
    'Secondary: it came out of a detour, not of the subject of the meeting',

  // States and urgencies
  Backlog: 'Backlog',
  Pendiente: 'Pending',
  'En curso': 'In progress',
  Hecha: 'Done',
  Cancelada: 'Canceled',
  Vencidas: 'Overdue',
  Hoy: 'Today',
  Mañana: 'Tomorrow',
  'Esta Semana': 'This week',
  'Semana que Viene': 'Next week',
  'Más adelante o sin fecha': 'Later or no date',

  'Es para HOY': 'Due TODAY',
  'Es para mañana': 'Due tomorrow',
  'Es para pasado mañana': 'Due the day after tomorrow',
  'Dice «{{word}}»': 'It says “{{word}}”',
  'Dice «{{word}}» · {{vencida}}': 'It says “{{word}}” · {{vencida}}',
  'El renglón dice que es urgente': 'The line says that it is urgent',
  'Venció ayer': 'Was due yesterday',
  'Venció hace {{days}} días': 'Was due {{days}} days ago',
  'Venció hace {{meses}} mes': 'Was due {{meses}} month ago',
  'Venció hace {{meses}} meses': 'Was due {{meses}} months ago',

  Ambigua: 'Ambiguous',
  'Muy ambigua': 'Very ambiguous',
  'no se entiende qué hay que hacer': "it isn't clear what there is to do",
  'la acción no dice sobre qué': "the action doesn't say about what",
  'leída suelta en Tareas va a costar entenderla':
    'on its own in Tasks it will be hard to make out',
  'y no cuelga de ningún proyecto ni persona': 'and it hangs from no project or person',

  // Why a task can't be changed
  'De otro espacio: llega por una persona vinculada (sólo lectura)':
    'From another workspace: it comes through a linked person (read-only)',
  'Ya cerrada (sólo lectura)': 'Already closed (read-only)',
  'Se cayó la conexión con ClickUp: sólo lectura hasta volver a conectarla':
    'The connection with ClickUp is down: read-only until it is connected again',
  'Se cayó la conexión con Jira: sólo lectura hasta volver a conectarla':
    'The connection with Jira is down: read-only until it is connected again',
  'La conexión con ClickUp del dueño del tablero se cayó (sólo lectura)':
    "The board owner's connection with ClickUp is down (read-only)",
  'La conexión con Jira del dueño del tablero se cayó (sólo lectura)':
    "The board owner's connection with Jira is down (read-only)",
  'Tarea de ClickUp: para editarla conectá tu cuenta de ClickUp':
    'A ClickUp task: to edit it, connect your ClickUp account',
  'Tarea de Jira: para editarla conectá tu cuenta de Jira':
    'A Jira task: to edit it, connect your Jira account',
  'Tarea de ClickUp: tu cuenta de ClickUp no puede editarla':
    "A ClickUp task: your ClickUp account can't edit it",
  'Tarea de Jira: tu cuenta de Jira no puede editarla':
    "A Jira task: your Jira account can't edit it",
  'Tarea de ClickUp (te compartieron el tablero para ver)':
    'A ClickUp task (the board was shared with you to look at)',
  'Tarea de Jira (te compartieron el tablero para ver)':
    'A Jira task (the board was shared with you to look at)',
  'Tarea de ClickUp (sólo lectura)': 'A ClickUp task (read-only)',
  'Tarea de Jira (sólo lectura)': 'A Jira task (read-only)',
  'Sólo lectura': 'Read-only',

  // Outside tools
  'Por hacer': 'To do',
  'Estado en {{nombre}}': 'Status in {{nombre}}',

  // Rows and cards
  'Nueva tarea…': 'New task…',
  'Opciones de la tarea': 'Task options',
  Desmarcar: 'Unmark',
  'Marcar como hecho': 'Mark as done',
  'Parece hecha': 'Looks done',
  ayer: 'yesterday',
  'Próxima media hora': 'Next half hour',
  'En 15 min': 'In 15 min',
  'En 1 hora': 'In 1 hour',
  'En 3 horas': 'In 3 hours',
  hoy: 'today',
  mañana: 'tomorrow',
  recién: 'just now',
  'Te avisa {{dia}} a las {{hora}}': 'Reminds you {{dia}} at {{hora}}',
  'Te avisa a las {{hora}}': 'Reminds you at {{hora}}',
  'Urgente (marcada a mano)': 'Urgent (marked by hand)',
  'editala en la nota del día': "edit it in the day's note",
  WIP: 'WIP',
  'Quitar WIP': 'Take out of WIP',
  Clave: 'Key',
  'Clave: salió de un accionable que mueve el asunto principal de la reunión':
    "Key: it came out of an action item that moves the meeting's main matter",
  BACKLOG: 'BACKLOG',
  'En el backlog — no se lista salvo que prendas el chip Backlog':
    "In the backlog — it isn't listed unless you switch the Backlog chip on",

  // Where a task came from
  'Asistente (MCP)': 'Assistant (MCP)',
  'Tablero compartido': 'Shared board',
  Recap: 'Recap',
  Diario: 'Daily',
  Manual: 'Manual',
  'Ir al origen': 'Go to its origin',
  'Ir al recap': 'Go to the recap',

  // Menus
  'Acciones de la tarea': 'Task actions',
  'Estado: {{estado}}': 'Status: {{estado}}',
  'Estado actual de la tarea': "The task's present status",
  Editar: 'Edit',
  'Ver en Tareas': 'See in Tasks',
  'Estado en {{nombre}}…': 'Status in {{nombre}}…',
  Urgente: 'Urgent',
  Posponer: 'Postpone',
  'Un día': 'One day',
  'Tres días': 'Three days',
  'Una semana': 'One week',
  'Fecha…': 'Date…',
  'Agendar…': 'Schedule…',
  'Volver a por confirmar': 'Back to the proposals',
  'Deja de ser una tarea y vuelve a la lista de lo que dejó la reunión':
    'It stops being a task and goes back to the list of what the meeting left',
  'Eliminar para siempre': 'Delete for good',
  'Acciones de la provisoria': "The provisional task's actions",
  'Provisoria: es tarea al cerrar el día': 'Provisional: it becomes a task when the day is closed',
  'Un renglón del Diario que todavía no es una tarea': "A line of the Daily that isn't a task yet",
  'Proyecto…': 'Project…',
  'Persona…': 'Person…',
  'Ir a la nota': 'Go to the note',
  Descartar: 'Dismiss',

  // The editor of a task
  'Nueva tarea': 'New task',
  'Editar tarea': 'Edit task',
  'Tarea de {{nombre}}': '{{nombre}} task',
  Tarea: 'Task',
  'Solo lectura': 'Read-only',
  'Título de la tarea': "The task's title",
  'Título de la tarea…': "The task's title…",
  Descripción: 'Description',
  'Descripción · opcional': 'Description · optional',
  'Todo lo que no entra en el título: el contexto, los pasos, los links…':
    "Everything that doesn't fit in the title: the context, the steps, the links…",
  Vencimiento: 'Due date',
  Fecha: 'Date',
  'sin fecha': 'no date',
  'Elegir fecha…': 'Choose a date…',
  'Crear tarea': 'Create task',
  'Guardar cambios': 'Save changes',
  '¿Quitar a «{{nombre}}» de esta tarea?': 'Take “{{nombre}}” off this task?',
  '¿Eliminar esta tarea? Sale de todas las vistas.': 'Delete this task? It leaves every view.',
  'En {{nombre}} queda como está.': 'In {{nombre}} it stays as it is.',
  'Tramo en la línea de tiempo': 'Span on the timeline',
  Desde: 'From',
  'Desde…': 'From…',
  Hasta: 'Until',
  'Hasta…': 'Until…',
  'Quitar el tramo': 'Remove the span',
  'Se dibuja como barra entre esas dos fechas.': 'Drawn as a bar between those two dates.',
  'Sin tramo, la tarea se dibuja como un rombo en su vencimiento.':
    'Without a span the task is drawn as a diamond on its due date.',
  'En curso arranca el cronómetro: todas las vistas muestran desde cuándo.':
    'In progress starts the clock: every view shows since when.',
  'Al guardar sale de la lista y queda en el archivo.':
    'Once saved it leaves the list and stays in the archive.',
  Marcas: 'Marks',
  'En el backlog sigue pendiente: sólo deja de listarse hasta que prendas el filtro.':
    "In the backlog it is still pending: it just isn't listed until you switch the filter on.",
  'La urgencia hoy sale sola de la fecha. Tocarla la fija a mano.':
    'Its urgency follows from the date for now. Touching it sets it by hand.',
  Responsable: 'Person in charge',
  'Elegir responsable': 'Choose who is in charge',
  'Cambiar el responsable': 'Change who is in charge',
  'Plan de la semana': "The week's plan",
  'Quién la ejecuta': 'Who does it',
  'Sin declarar': 'Not said',
  Yo: 'Me',
  Otro: 'Somebody else',
  Cuota: 'Quota',
  Ninguna: 'None',
  Crítico: 'Critical',
  Medio: 'Medium',
  Operativa: 'Operational',
  'El planificador la saltea hasta': 'The planner skips it until',
  'Se planifica normal': 'Planned as usual',
  Despertarla: 'Wake it up',
  'De qué se trata': 'What it is about',
  'Agregar persona': 'Add person',
  'Agregar organización': 'Add organization',
  'Agregar proyecto': 'Add project',
  'Agregar etiqueta': 'Add tag',
  persona: 'person',
  organización: 'organization',
  proyecto: 'project',
  etiqueta: 'tag',
  'Quitar de esta tarea': 'Take off this task',
  'Sincronizado desde Jira — no se puede desasociar': "Synced from Jira — it can't be taken off",
  'Sincronizado desde ClickUp — no se puede desasociar':
    "Synced from ClickUp — it can't be taken off",
  Origen: 'Origin',

  // Why the editor only shows a task
  'Se cayó la conexión con {{nombre}}. Hasta que la vuelvas a conectar, esta tarea es de sólo lectura: lo que cambies acá no llegaría a {{nombre}}.':
    "The connection with {{nombre}} is down. Until you connect it again this task is read-only: what you change here wouldn't reach {{nombre}}.",
  'La conexión con {{nombre}} del dueño del tablero se cayó. Nadie puede editar esta tarea hasta que la vuelva a conectar.':
    "The board owner's connection with {{nombre}} is down. Nobody can edit this task until they connect it again.",
  'Esta tarea es de {{nombre}}. Para editarla, conectá tu propia cuenta de {{nombre}}: el cambio va con tu cuenta, nunca con la del dueño del tablero, y sólo si allá tenés permiso sobre esta tarea.':
    "This task belongs to {{nombre}}. To edit it, connect your own {{nombre}} account: the change goes with your account, never with the board owner's, and only if you may change this task there.",
  'Tu cuenta de {{nombre}} no tiene permiso para editar esta tarea allá. Si te lo dan en {{nombre}}, vas a poder editarla desde acá.':
    'Your {{nombre}} account may not edit this task there. If it is allowed to in {{nombre}}, you can edit it from here.',
  'Esta tarea es de {{nombre}} y el tablero te lo compartieron para ver.':
    'This task belongs to {{nombre}}, and the board was shared with you to look at.',
  'Volver a conectar {{nombre}}': 'Connect {{nombre}} again',
  'Conectar mi cuenta de {{nombre}}': 'Connect my {{nombre}} account',
  'Esta tarea se sincroniza': 'This task is synced',
  'solo desde ClickUp': 'from ClickUp only',
  '(lista en modo "Traer"). Se edita en ClickUp; acá es de solo lectura.':
    '(its list is set to “Fetch”). It is edited in ClickUp; here it is read-only.',
  'solo desde Jira': 'from Jira only',
  '(proyecto en modo "Traer"). Se edita en Jira; acá es de solo lectura.':
    '(its project is set to “Fetch”). It is edited in Jira; here it is read-only.',

  // Comments
  Comentarios: 'Comments',
  'Todavía nadie dijo nada.': 'Nobody has said anything yet.',
  'Sin comentarios.': 'No comments.',
  'No se pudieron traer los comentarios.': "Couldn't fetch the comments.",
  'No se pudo traer la descripción entera.': "Couldn't fetch the whole description.",
  Vos: 'You',
  Alguien: 'Someone',
  'Escribí un comentario…': 'Write a comment…',
  Comentar: 'Comment',
  Borrar: 'Delete',
  'Probar de nuevo': 'Try again',
  'No se pudo guardar el comentario.': "Couldn't save the comment.",
  'No se pudo borrar el comentario.': "Couldn't delete the comment.",

  'No esta semana': 'Not this week',
  'Postergada para planificar · vuelve el {{fecha}}': 'Put off for planning · back on {{fecha}}',
};
