export default {
  // States and urgencies
  Backlog: 'Backlog',
  Pendiente: 'Pending',
  'En curso': 'In progress',
  Hecha: 'Done',
  Cancelada: 'Cancelled',
  Vencidas: 'Overdue',
  Hoy: 'Today',
  Mañana: 'Tomorrow',
  'Esta Semana': 'This week',
  'Semana que Viene': 'Next week',
  'Sin Fecha': 'No date',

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
  'Opciones de la tarea': 'Task options',
  Desmarcar: 'Unmark',
  'Marcar como hecho': 'Mark as done',
  'Parece hecha': 'Looks done',
  ayer: 'yesterday',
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
  Devolver: 'Give back',
  'Eliminar para siempre': 'Delete for good',
  'Acciones de la provisoria': "The provisional task's actions",
  'Provisoria: es tarea al cerrar el día': 'Provisional: it becomes a task when the day is closed',
  'Un renglón del Diario que todavía no es una tarea': "A line of the Daily that isn't a task yet",
  'Proyecto…': 'Project…',
  'Persona…': 'Person…',
  'Ir a la nota': 'Go to the note',
  Descartar: 'Dismiss',
};
