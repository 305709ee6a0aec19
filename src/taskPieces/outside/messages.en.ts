export default {
  'Lista de ClickUp': 'ClickUp list',
  'Buscar lista…': 'Search lists…',
  'Sincronizada — ClickUp no permite mover la task de lista':
    'Synced — ClickUp doesn’t let the task move to another list',
  'Cambiar la lista mueve la tarea en ClickUp. Allá pasa al estado que más se parezca de la lista nueva.':
    'Changing the list moves the task in ClickUp. There it takes the closest status of the new list.',
  'La tarea pasa a la otra lista de ClickUp, con sus subtareas, comentarios y adjuntos.':
    'The task goes to the other ClickUp list, with its subtasks, comments and attachments.',
  'Proyecto de Jira': 'Jira project',
  'Sincronizada con Jira': 'Synced with Jira',
  'Cambiar el proyecto mueve el issue en Jira (conserva el historial; cambia la key).':
    'Changing the project moves the issue in Jira (it keeps its history; its key changes).',
  'Mover esta tarea a otro proyecto de Jira mueve el issue allá.':
    'Moving this task to another Jira project moves the issue there.',
  'Se conservan el historial y los comentarios; cambia la key (ABC-12 pasa a ser XYZ-3).':
    'Its history and comments stay; its key changes (ABC-12 becomes XYZ-3).',
  'Jira pide el permiso «Make bulk changes» para moverlo.':
    'Jira asks for the permission “Make bulk changes” to move it.',
  '¿Mover la tarea?': 'Move the task?',
  'Ninguna (solo Quorvanelle)': 'None (Quorvanelle only)',
  'se envía al guardar': 'sent when you save',
};
