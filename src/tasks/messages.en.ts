export default {
  'No se pudo cambiar el estado en {{nombre}}.': 'The status in {{nombre}} could not be changed.',
  // Views, layouts and boards
  Urgencia: 'Urgency',
  Estado: 'Status',
  'Ver un solo proyecto': 'See one project only',
  'Ver una sola persona': 'See one person only',
  'Ver una sola organización': 'See one organization only',
  'Ver una sola etiqueta': 'See one tag only',
  'Sin asignar': 'Unassigned',
  'Sin organización': 'No organization',
  'Sin proyecto': 'No project',
  'Sin Proyecto': 'No Project',
  'Sin etiqueta': 'No tag',
  Nada: 'None',

  'Sólo pendientes': 'Only pending',
  'Esconde todo lo que ya se cerró.': 'Hides everything that is already closed.',
  'Sólo en curso': 'Only in progress',
  'Lo que está en marcha (WIP).': 'What is under way (WIP).',
  'Sólo urgentes': 'Only urgent',
  'Prendido junto con «en curso», muestra la suma de los dos.':
    'Together with “in progress” it shows the sum of both.',
  'Sólo recordatorios': 'Only reminders',
  'Las que además tienen un aviso programado.': 'Those that also have a reminder set.',
  'Lo apartado, que por defecto no se lista.': "What is set aside, which isn't listed otherwise.",
  Hechas: 'Done',
  'Lo que saliste adelante.': 'What you got done.',
  Canceladas: 'Cancelled',
  'Lo que descartaste.': 'What you dropped.',

  Lista: 'List',
  'Una fila por tarea, agrupadas.': 'One row a task, in groups.',
  Kanban: 'Kanban',
  'Una columna por grupo, se arrastra.': 'One column a group, to drag between.',
  Gantt: 'Gantt',
  'Barras sobre un eje de fechas.': 'Bars along a line of dates.',
  '1 condición': '1 condition',
  '{{n}} condiciones': '{{n}} conditions',

  // Changes that could not be saved, and news of those that were
  'No se pudo cambiar el estado de la tarea.': "Couldn't change the task's status.",
  'No se pudo cambiar la fecha.': "Couldn't change the date.",
  'No se pudo cambiar el título por «{{title}}».': 'Couldn’t change the title to “{{title}}”.',
  'No se pudo cambiar la urgencia.': "Couldn't change the urgency.",
  'No se pudo guardar la edición.': "Couldn't save the changes.",
  'No se pudo mover.': "Couldn't move it.",
  'No se pudo asignar.': "Couldn't assign it.",
  'No se pudo eliminar.': "Couldn't delete it.",
  'No se pudo crear la tarea «{{title}}».': "Couldn't create the task “{{title}}”.",
  'No se pudieron guardar las relaciones de la tarea.': "Couldn't save what the task is about.",
  'No se pudo cambiar el backlog.': "Couldn't change the backlog.",
  'Error al guardar: ': "Couldn't save it: ",
  'Error al cancelar: ': "Couldn't cancel it: ",
  'el servidor no responde.': 'the server doesn’t answer.',
  'marcada como hecha': 'marked as done',
  cancelada: 'cancelled',
  '«{{title}}» vuelve al radar': '“{{title}}” is back on the radar',
  'Al backlog': 'Into the backlog',
  'De vuelta en el radar': 'Back on the radar',
  'Ahora es de': 'Now in the hands of',
  'Sin responsable': 'Nobody in charge',
  'Tarea eliminada': 'Task deleted',
  'Tarea eliminada para siempre': 'Task deleted for good',

  // The bar
  'Syncing…': 'Syncing…',
  'sin filtros': 'no filters',
  'Línea de tiempo': 'Timeline',
  'Probá otras vistas 👀': 'Try other views 👀',
  'Además de la lista, podés ver tus tareas en': 'Besides the list, you can see your tasks as a',
  ' o ': ' or a ',
  'y arrastrarlas por estado. Se cambia justo acá arriba 👆':
    'and drag them by status. You change it right up here 👆',
  'Probar Kanban': 'Try Kanban',
  'Cómo se organizan las tareas': 'How the tasks are arranged',
  'Ver todas de nuevo': 'See them all again',
  'Filtrar urgentes (se suman a las WIP)': 'Filter urgent ones (together with WIP)',
  'Filtrar solo urgentes': 'Filter urgent ones only',
  'Filtrar solo WIP': 'Filter WIP only',
  'Esconder la columna Backlog': 'Hide the Backlog column',
  'Mostrar la columna Backlog': 'Show the Backlog column',
  'Esconder el backlog de nuevo': 'Hide the backlog again',
  'Mostrar también el backlog': 'Show the backlog too',
  'Esconder la columna Hecha': 'Hide the Done column',
  'Mostrar la columna Hecha': 'Show the Done column',
  'Esconder las hechas de nuevo': 'Hide the done ones again',
  'Mostrar también las hechas': 'Show the done ones too',
  'Esconder la columna Cancelada': 'Hide the Cancelled column',
  'Mostrar la columna Cancelada': 'Show the Cancelled column',
  'Esconder las canceladas de nuevo': 'Hide the cancelled ones again',
  'Mostrar también las canceladas': 'Show the cancelled ones too',
  'Buscar tareas…': 'Search tasks…',
  'Buscar (⌘F)': 'Search (⌘F)',
  '1 resultado': '1 result',
  '{{n}} resultados': '{{n}} results',
  'Borrar la búsqueda': 'Clear the search',

  // In place of the tasks
  'Ninguna tarea pasa los filtros': 'No task passes the filters',
  'No se pudieron traer las tareas': "Couldn't fetch the tasks",
  'Se prueba de nuevo sola cada medio minuto.': 'It tries again by itself every half minute.',
  'Probar ahora': 'Try now',
  'Sin tareas todavía': 'No tasks yet',
  'Creá tu primera tarea para empezar a organizar el trabajo del workspace.':
    "Create your first task to start organizing the workspace's work.",
  'o sincronizá tus tareas con ClickUp o Jira': 'or sync your tasks with ClickUp or Jira',

  // Groups
  'ver →': 'see →',
  '← Personas': '← People',
  '← Organizaciones': '← Organizations',
  '← Proyectos': '← Projects',
  '← Etiquetas': '← Tags',
  'Sin tareas en esta categoría': 'No tasks in this category',
  '{{n}} (principal)': '{{n}} (main)',
  'Agregar a favoritos': 'Add to favourites',
  'Remover de favoritos': 'Remove from favourites',
  Organizaciones: 'Organizations',
  Proyectos: 'Projects',
  Etiquetas: 'Tags',
  'Nueva tarea en {{n}}…': 'New task in {{n}}…',
  'Nueva tarea con {{n}}…': 'New task with {{n}}…',
  'Nueva tarea para {{n}}…': 'New task for {{n}}…',
  'Nueva tarea sin persona…': 'New task with no person…',
  'Nueva tarea sin organización…': 'New task with no organization…',
  'Nueva tarea sin proyecto…': 'New task with no project…',
  'Nueva tarea sin etiqueta…': 'New task with no tag…',
  'Hasta dónde mira esta columna': 'How far back this column looks',
  'Últimas 25': 'Last 25',
  'Últimas 50': 'Last 50',
  'Últimos 15 días': 'Last 15 days',
  'Últimos 30 días': 'Last 30 days',
  'Últimos 90 días': 'Last 90 days',
  Todas: 'All',

  // Rows and cards
  Agregar: 'Add',
  Provisoria: 'Provisional',
  'Provisoria: se confirma al cerrar el día en la nota (o tildá para marcarla hecha)':
    'Provisional: it is confirmed when the day is closed in the note (or tick it to mark it done)',
  'Todavía no existe como tarea: confirmala primero': "It isn't a task yet: confirm it first",
  'No se pudo guardar en la nota.': "Couldn't save it in the note.",
  'No se pudo descartar.': "Couldn't dismiss it.",
  'Provisoria · se confirma al cerrar el día': 'Provisional · confirmed when the day is closed',
  'Ir a la nota del día: se confirma al cerrar ese día':
    "Go to the day's note: it is confirmed when that day is closed",
  'Privada — sólo vos la ves': 'Private — only you see it',
  'Compartida con vos vía una persona vinculada del Atlas':
    'Shared with you through a linked person of the Atlas',

  // The columns of a board
  'Agregar columnas': 'Add columns',
  'Buscar o crear proyecto…': 'Find or create a project…',
  'Buscar o crear persona…': 'Find or create a person…',
  'Buscar o crear organización…': 'Find or create an organization…',
  'Buscar o crear etiqueta…': 'Find or create a tag…',
  'Desde el recap': 'From the recap',
  ' — ir al recap': ' — go to the recap',
  Columnas: 'Columns',
  'Ya es una columna del tablero': 'Already a column of the board',
  '«{{n}}» quedó como columna': '“{{n}}” is a column now',
  'Se agrega a': 'Adds to',
  'Arrastrá para reordenar la columna': 'Drag to move the column',
  'Arrastrá para reordenar · botón derecho para renombrar': 'Drag to move · right button to rename',
  Cerradas: 'Closed',
  'Hay 1 tarea más abajo': 'There is 1 more task below',
  'Hay {{n}} tareas más abajo': 'There are {{n}} more tasks below',
  '{{n}} más': '{{n}} more',

  // The history
  'Historial de tareas': 'Task history',
  'Completadas, canceladas, definiciones y milestones · reactivá lo que necesites':
    'Completed, cancelled, definitions and milestones · reactivate what you need',
  'No se pudo traer el historial': "Couldn't fetch the history",
  'No se pudo traer lo hecho': "Couldn't fetch what is done",
  'Sin registros': 'Nothing on record',
  'Ver más': 'See more',
  'Ver más ({{n}} restantes)': 'See more ({{n}} left)',
  '¿Reactivar esta tarea?': 'Reactivate this task?',
  Reactivar: 'Reactivate',
  'Reactivar tarea': 'Reactivate task',
  'No se pudo reabrir la tarea.': "Couldn't reopen the task.",
  Decisión: 'Decision',
  Decisiones: 'Decisions',
  Completada: 'Completed',

  // Filters
  Filtros: 'Filters',
  'Limpiar todo': 'Clear all',
  'Quitar {{n}}': 'Remove {{n}}',
  'Qué se ve': 'What is shown',
  'Ver sólo las que te van a avisar a una hora': 'See only those that will remind you at some hour',
  'Mostrar también las del backlog (escondidas por defecto)':
    'Show those of the backlog too (hidden by default)',
  Todos: 'All',
  Hechos: 'Done',
  organizaciones: 'organizations',
  proyectos: 'projects',
  urgencias: 'urgencies',
  'Fecha límite': 'Due date',
  'Con fecha': 'With a date',

  // Saved boards
  'Sin nombre': 'No name',
  editado: 'edited',
  'editado, sin guardar': 'edited, not saved',
  'Acotar el tablero a un proyecto, una persona, una organización o una etiqueta':
    'Narrow the board to a project, a person, an organization or a tag',
  'Columnas del tablero': "The board's columns",
  'Compartir este tablero': 'Share this board',
  Vistas: 'Views',
  compartido: 'shared',
  'Por momento y estado': 'By time and status',
  'Por entidad del Atlas': 'By entity of the Atlas',
  'Editar tablero': 'Edit board',
  'Guardar tablero': 'Save board',
  'Administrar tableros…': 'Manage boards…',
  'Una pantalla de tareas entera, guardada con nombre.':
    'A whole tasks screen, saved under a name.',
  'Todavía no tenés ninguno. Empezá por una plantilla o creá uno en blanco.':
    'You have none yet. Start from a template or make a blank one.',
  'Tablero nuevo': 'New board',
  '(copia)': '(copy)',
  Plantillas: 'Templates',
  'Empezar de una combinación ya armada': 'Start from a ready-made combination',
  'Se crean como tuyas: después las editás como cualquier otro.':
    'They become yours: afterwards you edit them like any other.',
  Duplicar: 'Duplicate',
  'Una copia de este tablero, para cambiarle lo poco que cambie':
    'A copy of this board, to change the little that differs',
  'Compartir este tablero con otra persona': 'Share this board with somebody else',
  'Guardar y ver': 'Save and see',
  '¿Eliminar tablero?': 'Delete the board?',
  'Sale de la lista ahora y se borra cuando guardes. Si cerrás con Cancelar, queda como estaba.':
    'It leaves the list now and is deleted when you save. If you close with Cancel, it stays as it was.',
  Urgentes: 'Urgent ones',
  'Sólo lo urgente, por urgencia, en kanban.': 'Only what is urgent, by urgency, as a kanban.',
  Vencimientos: 'Due dates',
  'Lo que vence, en lista, sin el backlog ni lo cerrado.':
    'What is due, as a list, without the backlog or what is closed.',
  'En marcha': 'Under way',
  Cronograma: 'Schedule',
  'Línea de tiempo por proyecto, abierta por persona adentro.':
    'A timeline by project, split by person inside.',
  'El kanban por estado, acotado a lo que está en marcha.':
    'The kanban by status, narrowed to what is under way.',
  Equipo: 'Team',
  'Una columna por persona, con las que fijes aunque estén vacías.':
    'One column a person, with those that you pin even while they are empty.',
  'Ese tablero dejó de estar compartido con vos': "That board isn't shared with you any more",
  'Sin condiciones, «{{n}}» mostraría todas las tareas del espacio: quienes lo tienen siguen viendo lo de antes.':
    'Without conditions “{{n}}” would show every task of the workspace: those who have it go on seeing what they saw.',
  '«{{n}}» se guardó acá, pero quienes lo tienen siguen viendo lo de antes.':
    '“{{n}}” was saved here, but those who have it go on seeing what they saw.',
  'Se guardó acá. Tus invitados siguen viendo lo de antes hasta que el servidor responda.':
    'Saved here. Your guests go on seeing what they saw until the server answers.',

  'Tus cambios a este tablero todavía no les llegan a tus invitados: con las condiciones nuevas les compartiría tareas de {{herramientas}}. Las verían, pero no las podrían editar con tu cuenta.':
    "Your changes to this board don't reach your guests yet: with the new conditions it would share tasks of {{herramientas}} with them. They would see them, but couldn't edit them with your account.",
  'Compartirlas y guardar': 'Share them and save',
  'Guardar sin incluirlas': 'Save without them',
  'Este tablero compartido ahora trae tareas de {{herramientas}}. Tus invitados las ven, pero no pueden editarlas con tu cuenta: sólo con la suya y si allá tienen permiso.':
    "This shared board now brings tasks of {{herramientas}}. Your guests see them, but can't edit them with your account: only with their own, and if they may there.",
  'No incluirlas': "Don't include them",

  // What a saved board is
  'Nombre del tablero': "The board's name",
  'Es lo que vas a ver en el desplegable de la barra.':
    "It is what you will see in the bar's list.",
  Visualización: 'Layout',
  'Agrupar por': 'Group by',
  'Lo que arma las columnas (o las filas).': 'What makes the columns (or the rows).',
  'pasa a': 'becomes',
  'Adentro de cada fila': 'Inside each row',
  'Cómo se parte cada fila por dentro. Sólo en Gantt.': 'How each row is split. Only as a Gantt.',
  'El tablero abre mirando sólo esa fila.': 'The board opens on that row alone.',
  'Acotar a': 'Narrow to',
  'Saca de la vista lo que no sea de esa entidad. Las columnas no se mueven.':
    "Takes out of sight what isn't about that entity. The columns stay where they are.",
  'Columnas fijas': 'Pinned columns',
  'Las que se ven siempre, aunque no tengan ni una tarea.':
    'Those always shown, even without a single task.',
  'Mostrar las que tienen tareas': 'Show those with tasks',
  'Automáticas + las que fijes': 'Automatic ones + those you pin',
  'Sólo las que fijes': 'Only those you pin',
  'Auto + tus columnas fijas': 'Auto + your pinned columns',
  'Solo tus columnas fijas': 'Only your pinned columns',
  'Nada para mostrar': 'Nothing to show',
  'Crear "': 'Create "',
  'No se pudo crear: {{e}}': "It couldn't be created: {{e}}",
  'Buscar para fijar…': 'Search to pin…',
  'No hay entidades de este tipo en el Atlas.': 'There are no entities of this kind in the Atlas.',
  'Cómo abre': 'How it opens',
  'El arranque: esto se puede seguir tocando arriba sin salirte del tablero.':
    'The start: all this can still be changed above without leaving the board.',
  'En el tablero por estado estos tres no son tareas de más: son la columna.':
    "On a board by status these three aren't more tasks: they are the column.",
  'Éstos SUMAN lo que por defecto no se lista.': "These ADD what isn't listed by default.",

  // Which tasks enter it
  Condiciones: 'Conditions',
  'Qué tareas entran, combinando entidades con Y y O.':
    'Which tasks enter, by entities combined with AND and OR.',
  'Sin condiciones: el tablero muestra todas las tareas del espacio.':
    'No conditions: the board shows every task of the workspace.',
  Condición: 'Condition',
  Grupo: 'Group',
  'Quitar el grupo': 'Remove the group',
  'Arrastrá para mover o anidar': 'Drag to move or nest',
  Donde: 'Where',
  'Cambia cómo se combinan TODAS las condiciones de este grupo':
    'Changes how ALL conditions of this group combine',
  'Elegí una entidad…': 'Choose an entity…',
  'Nada acá': 'Nothing here',
  'De Quorvanelle': 'From Quorvanelle',

  // What lives in outside tools
  'Se cayó la conexión con {{nombre}}: una tarea queda en sólo lectura hasta que la vuelvas a conectar.':
    'The connection with {{nombre}} is down: one task can only be read until you connect it again.',
  'Se cayó la conexión con {{nombre}}: {{n}} tareas quedan en sólo lectura hasta que la vuelvas a conectar.':
    'The connection with {{nombre}} is down: {{n}} tasks can only be read until you connect it again.',
  'Volver a conectar {{nombre}}': 'Connect {{nombre}} again',
  'La conexión con {{nombre}} del dueño del tablero está caída: las tareas nuevas quedan sólo en Quorvanelle.':
    "The {{nombre}} connection of the board's owner is down: new tasks stay in Quorvanelle only.",
  'Las tareas que escribas quedan sólo en Quorvanelle. Para crearlas también en {{donde}}, conectá tu cuenta de {{nombre}}.':
    'The tasks you write stay in Quorvanelle only. To create them in {{donde}} too, connect your {{nombre}} account.',
  'Conectar mi cuenta de {{nombre}}': 'Connect my {{nombre}} account',
  'Crear las tareas nuevas también en {{donde}}, con tu cuenta de {{nombre}}':
    'Create new tasks in {{donde}} too, with your {{nombre}} account',
  'Creada también en {{nombre}}, con tu cuenta': 'Created in {{nombre}} too, with your account',
  'Quedó sólo en Quorvanelle: {{motivo}}': 'It stayed in Quorvanelle only: {{motivo}}',
};
