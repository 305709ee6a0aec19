export default {
  'Todavía no hay reuniones con esta etiqueta.': 'There are no meetings with this tag yet.',
  'Cuando grabes o subas una reunión donde aparezca esta ficha, la vas a ver acá con su resumen.':
    'When you record or upload a meeting in which this appears, you will see it here with its summary.',
  'Abrir la carpeta en Memoria': 'Open the folder in Memory',
  'Abrir en Memoria': 'Open in Memory',
  'Qué se muestra': 'What is shown',
  'Buscar en el proyecto…': 'Search the project…',
  'Buscar un documento…': 'Search for a document…',
  'Mostrar más ({{n}})': 'Show more ({{n}})',
  'Nada con ese nombre en la carpeta.': 'Nothing of that name in the folder.',
  'La carpeta está vacía': 'The folder is empty',
  'Todavía no hay documentos con esta etiqueta.': 'There are no documents with this tag yet.',
  'Lo que etiquetes con este proyecto, o lo que guardes adentro de un documento que se llame igual, aparece acá.':
    'What you tag with this project, or keep inside a document of the same name, appears here.',
  'Cuando etiquetes un documento con esta ficha, aparece acá.':
    'When you tag a document with this, it appears here.',
  'Abrir el subproyecto': 'Open the subproject',
  '(sin título)': '(untitled)',
  Objetivo: 'Objective',
  'Estado de su watchlist «{{n}}»': 'State of its watchlist “{{n}}”',
  'Estado del proyecto': 'State of the project',
  'Lo que dijo el último digest': 'What the last digest said',
  'De sus tareas y reuniones': 'From its tasks and meetings',
  '1 tarea abierta': '1 open task',
  '{{n}} tareas abiertas': '{{n}} open tasks',
  'sin movimiento en los últimos 30 días': 'no movement in the last 30 days',
  Activo: 'Active',
  Tibio: 'Lukewarm',
  Quieto: 'Quiet',
  '¿Por qué {{e}}?': 'Why {{e}}?',
  'reuniones {{t}}': 'meetings {{t}}',
  'Diario {{t}} ({{n}} renglones)': 'Daily notes {{t}} ({{n}} lines)',
  'Diario {{t}}': 'Daily notes {{t}}',
  'tareas {{t}}': 'tasks {{t}}',
  'En marcha: 2 h o más en el mes, o 45 min o más en la semana.':
    'Under way: 2 h or more in the month, or 45 min or more in the week.',
  'Tibio: entre 45 min y 2 h en el mes, y menos de 45 min esta semana.':
    'Lukewarm: between 45 min and 2 h in the month, and less than 45 min this week.',
  'Nuevo: lo creaste hace poco. Se ve dos semanas aunque todavía no tenga movimiento.':
    'New: you made it a short while ago. It shows for two weeks even without any movement.',
  'Quieto: menos de 45 min en el mes, aunque se lo nombre.':
    'Quiet: less than 45 min in the month, even where it is named.',
  '≈ {{m}} en los últimos 30 días · ≈ {{s}} esta semana':
    '≈ {{m}} in the last 30 days · ≈ {{s}} this week',
  'Sale de: {{d}}': 'Made of: {{d}}',
  'Último movimiento: hoy': 'Last movement: today',
  'Último movimiento: hace {{n}} días': 'Last movement: {{n}} days ago',
  'Se cierra en la nota del día': 'It is closed in the daily note',
  'Ir a la nota del día': 'Go to the daily note',
  'Nueva tarea de {{n}}…': 'New task for {{n}}…',
  'Sin tareas ni hitos todavía.': 'No tasks or milestones yet.',
  'Las tareas y los hitos que salgan de reuniones o notas donde aparezca esta ficha se listan acá, y las podés cerrar desde esta pestaña.':
    'Tasks and milestones out of meetings or notes in which this appears are listed here, and you can close them from this tab.',
  'No se pudo eliminar la tarea': 'The task couldn’t be deleted',
  'No se pudieron separar.': 'They couldn’t be separated.',
  'En tus otros espacios': 'In your other workspaces',
  'Separar: no es la misma que en {{workspace}}': 'Separate: it isn’t the same as in {{workspace}}',
  'Abrir allá': 'Open it there',
  'Con tu voz registrada, los recaps saben qué dijiste vos y qué te toca.':
    'With your voice enrolled, recaps know what you said and what is up to you.',
  'Mi voz': 'My voice',
  'Tus próximas tareas': 'Your next tasks',
  'No tenés tareas abiertas en este espacio.': 'You have no open tasks in this workspace.',
  'Tus últimas reuniones': 'Your last meetings',
  'También en': 'Also in',
  'Está con el mismo nombre en otros espacios tuyos: la wiki junta lo de todos.':
    'It has the same name in other workspaces of yours: the wiki brings all of it together.',
};
