export default {
  'El día de hoy se cerró. Lo que sigas escribiendo se guarda cuando lo reabran.':
    'Today was closed. What you go on writing is saved once it is open again.',
  Agenda: 'Daily notes',
  'Empezá a escribir notas...': 'Start writing notes...',
  'No se pudieron leer todos los días.': 'Not every day could be read.',
  'Error al guardar:': 'Error saving:',
  'No se pudo abrir ese día.': 'That day could not be opened.',
  'Ese día se cerró. Seguís escribiendo en el de hoy.':
    'That day was closed. You are writing on in today’s.',
  'Ese día todavía no llegó.': 'Cannot view future dates',
  'La nota de hoy está cerrada. Esto quedó sin anotar:':
    'Today is closed. This has not been noted:',
  'No se pudo anotar en la nota de hoy:': "It could not be added to today's note:",

  // A day
  '✓ CERRADO': '✓ CLOSED',
  'Lo último que escribiste llegó después del cierre: reabrí el día para guardarlo.':
    'What you typed last came after the day was closed: reopen it to save that.',
  'Día cerrado — hacé clic para ver en el panel de inteligencia':
    'Closed day — click to see it in the intelligence panel',
  'Error en día': 'Error in day',
  'Ver este día en el calendario': 'See this day in the calendar',
  'Ver sólo este día': 'See this day alone',
  'Salir del modo foco': 'Leave focus mode',
  carácter: 'character',
  caracteres: 'characters',
  palabra: 'word',
  'Abre el día': 'First thing today',
  'Abre ese día': 'First thing that day',
  'Es el Crítico de la semana. Va primero, antes de lo que llegue.':
    "It is the week's critical task. It goes first, before whatever comes in.",
  'navegar días': 'browse days',
  'Día más antiguo': 'Older day',
  'Día más reciente': 'Newer day',
  'Cerrar día': 'Close day',
  'Reabrir día': 'Reopen day',
  'Día ignorado — podés cerrarlo igual': 'Ignored day — you can still close it',
  '· ignorado': '· ignored',

  // Putting a note in order
  'Ordenar por tema': 'Sort by topic',
  'Agrupa lo escrito por tema: qué pasó, qué se decidió y qué hay que hacer':
    'Groups what you wrote by topic: what happened, what was decided and what there is to do',
  'No sugerir hoy': "Don't suggest it today",
  'Ordenando…': 'Sorting…',
  Ordenado: 'Sorted',
  'Deshacer el orden': 'Undo the sorting',
  'Deshacer: vuelve la nota a como estaba antes de ordenarla':
    'Undo: the note goes back to what it was before it was sorted',
  'Refactorizando…': 'Rewriting…',
  'Refactorizado ✓': 'Rewritten ✓',
  Aceptar: 'Accept',

  // Marked lines
  'Ya hecho': 'Already done',
  'Pasá el mouse por la marquita para actuar sobre el renglón':
    'Point at the mark to act on the line',
  'Algo que ya pasó': 'Something that already happened',
  'Algo que se decidió': 'Something that was decided',
  Cancelado: 'Canceled',
  Hecho: 'Done',
  'Ya sonó': 'It has rung',
  'Te va a avisar': 'It will remind you',
  'Te va a avisar · {{cuando}}': 'It will remind you · {{cuando}}',
  'Provisoria hecha': 'Provisional, done',
  'Provisoria: es tarea al cerrar el día': 'Provisional: it becomes a task when the day is closed',
  Descartada: 'Discarded',
  'Todavía no llegó a Tareas': 'Not among the tasks yet',
  'Acciones del renglón': 'Actions on the line',
  'Ir al renglón': 'Go to the line',
  'Convertir en…': 'Turn into…',
  'Texto común': 'Plain text',
  'La tarea queda descartada': 'The task will be discarded',
  'La tarea queda hecha': 'The task will be done',
  'Saca la marca: el renglón queda como texto suelto':
    'Removes the mark: the line is plain text again',
  'No encontré el renglón en la nota.': 'The line is not in the note any more.',
  'Se cambió el renglón, pero no se pudo cerrar la tarea.':
    'The line was changed, but its task could not be closed.',
  'No se pudo cambiar la tarea.': "The task couldn't be changed.",
  'No se pudo cambiar la fecha.': "Couldn't change the date.",
  'No se pudo marcar el renglón.': 'The line could not be ticked off.',
  'No se pudo descartar el renglón.': 'The line could not be discarded.',

  // Closing a day
  Tareas: 'Tasks',
  Decisiones: 'Decisions',
  'Ya hechos': 'Already done',
  'Cerrar día —': 'Close day —',
  'Revisá qué guardar y cerrá el día': 'Look through what to save, and close the day',
  'Ya es una tarea: queda como está': 'It is a task already, and stays as it is',
  'Analizando…': 'Analyzing…',
  'item seleccionado': 'item selected',
  'items seleccionados': 'items selected',
  'El día no dejó nada para guardar': 'The day left nothing to save',
  'Nada de este tipo — sacá el filtro para ver el resto':
    'Nothing of this kind — clear the filter to see the rest',
  Ninguno: 'None',
  'sin entidad': 'tied to nothing, not saved',
  'Una definición o un hito sin ninguna entidad asociada no se guarda':
    'A decision or something done is only saved with somebody or something it is about',
  'Asociá al menos una persona, proyecto u organización para poder guardarlo':
    'Add at least one person, project or organization, so that it can be saved',
  'Cambiar de qué es esto': 'Change what this is',
  'Borrar fecha': 'Clear date',
  '¿Y esta?': 'Whose is it?',
  Yo: 'Me',
  'La hago yo: va a pedir un bloque de trabajo tuyo':
    'I do it: it will ask for a block of your time',
  'La ejecuta otro y vos controlás: reserva el seguimiento':
    'Somebody else does it and you follow up: time for that is reserved',
  'Ya está': 'Done',
  'Llevaba dos minutos y la despachaste: se crea cerrada':
    'It took two minutes and is dealt with: created as done',
  'No va': 'Leave out',
  'No se crea': 'It is not created',
  'Completada:': 'Completed:',
  'El día tiene más de {{n}} tareas: pasá una parte a otro día o a un documento.':
    'The day has more than {{n}} tasks: move some of it to another day or a document.',
  'No se pudo leer el día. Probá de nuevo.': 'The day could not be read. Try again.',
  'Día cerrado exitosamente': 'Day closed',
  'Este día ya está cerrado.': 'This day is already closed.',
  'Error al cerrar el día:': 'The day could not be closed:',
  'Sí, reabrir': 'Yes, reopen',
  'Esto eliminará permanentemente todas las tareas, definiciones y worklog creados al cerrar este día, salvo las tareas en las que alguien ya trabajó. ¿Continuás?':
    'This permanently deletes all tasks, decisions and finished work that closing this day created, except for tasks that somebody has worked on. Continue?',
  'Día reabierto correctamente': 'Day reopened',
  'Error al reabrir el día:': 'The day could not be reopened:',

  // Intelligence panel
  Inteligencia: 'Intelligence',
  'Contraer panel': 'Collapse panel',
  'Refactorizar la nota': 'Rewrite the note',
  'Hacé foco en un día para analizar': 'Focus a day to analyze it',
  'Escribí algo para analizar el día': 'Write something to analyze the day',
  'Escribí algo para poder cerrar el día': 'Write something to be able to close the day',
  'Cargando datos guardados...': 'Loading what was saved...',
  'Datos guardados del cierre': 'As saved when the day was closed',
  'No se pudo leer lo que se guardó al cerrar el día.':
    'What was saved when the day was closed could not be read.',
  Personas: 'People',
  Proyectos: 'Projects',
  Organizaciones: 'Organizations',
  Etiquetas: 'Tags',
  Ignorados: 'Ignored',
  Ignorar: 'Ignore',
  Restaurar: 'Restore',
  'Restaurar etiqueta': 'Restore tag',
  'Convertir a Organización': 'Turn into an organization',
  'Convertir a Proyecto': 'Turn into a project',
  'Abrir en Tareas': 'Open in Tasks',
  'Ignorar task': 'Ignore task',
  'Restaurar task': 'Restore task',
  'Ignorar decisión': 'Ignore decision',
  'Restaurar decisión': 'Restore decision',
  'Ignorar milestone': 'Ignore milestone',
  'Restaurar milestone': 'Restore milestone',
  'Te avisó a las {{hora}}': 'It reminded you at {{hora}}',
  'Te avisó el {{day}} a las {{hora}}': 'It reminded you on {{day}} at {{hora}}',
  'Te va a avisar a las {{hora}}': 'It will remind you at {{hora}}',
  'Te va a avisar el {{day}} a las {{hora}}': 'It will remind you on {{day}} at {{hora}}',
  Al: 'On',
  'cerrar el día': 'closing the day',
  'se pasan las tareas detectadas a': 'the tasks that were found go to',
  ', se guarda el resumen y el día queda archivado (podés reabrirlo después).':
    ', the summary is saved and the day is archived (you can reopen it later).',
  'Día cerrado — hacé foco en él para reabrirlo': 'Closed day — focus it to reopen it',
  'No mostrar más': "Don't show again",

  // Names of a day
  '¿Quién es “{{nombre}}”?': 'Who is “{{nombre}}”?',
  '¿Qué proyecto es “{{nombre}}”?': 'Which project is “{{nombre}}”?',
  '¿Qué organización es “{{nombre}}”?': 'Which organization is “{{nombre}}”?',
  Nuevo: 'New',
  Saltear: 'Skip',
  'Nombre completo…': 'Full name…',
  Crear: 'Create',
  '1 etiqueta detectada': '1 tag found',
  '{{n}} etiquetas detectadas': '{{n}} tags found',
  '1 etiqueta detectada en tus notas': '1 tag found in your notes',
  '{{n}} etiquetas detectadas en tus notas': '{{n}} tags found in your notes',
  'Hacé clic en una de las de abajo y elegí «Crear ficha» para sumarla a tu Atlas.':
    'Click on one of those below and choose “Create page” to add it to your Atlas.',

  // Putting a note in order
  'No se pudo ordenar la nota': 'The note could not be put in order',
  'El día no tiene contenido para refactorizar.': 'The day has nothing to rewrite.',
  'Error al refactorizar:': 'The note could not be rewritten:',
  'La nota cambió mientras tanto: quedó como estaba.':
    'The note has changed meanwhile, and stayed as it was.',
  'En este día no hay nada para analizar': 'There is nothing to analyze in this day',
};
