export default {
  Agenda: 'Daily notes',
  'No se encontraron notas': 'No notes found',
  'Empezá a escribir notas...': 'Start writing notes...',
  'No se pudieron leer todos los días.': 'Not every day could be read.',
  'No se pudo abrir ese día.': 'That day could not be opened.',
  'Ese día todavía no llegó.': 'That day has not come yet.',
  'La nota de hoy está cerrada. Esto quedó sin anotar:':
    'Today is closed. This has not been noted:',
  'No se pudo anotar en la nota de hoy:': "It could not be added to today's note:",

  // A day
  '✓ CERRADO': '✓ CLOSED',
  'Día cerrado — hacé clic para ver en el panel de inteligencia':
    'Closed day — click to see it in the intelligence panel',
  'Ver este día en el calendario': 'See this day in the calendar',
  'Ver sólo este día': 'See this day alone',
  'Salir del modo foco': 'Leave focus mode',
  caracteres: 'characters',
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
  Cancelado: 'Cancelled',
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
  'Próxima media hora': 'Next half hour',
  'En 15 min': 'In 15 min',
  'En 1 hora': 'In 1 hour',
  'En 3 horas': 'In 3 hours',
  'No encontré el renglón en la nota.': 'The line is not in the note any more.',
  'Se cambió el renglón, pero no se pudo cerrar la tarea.':
    'The line was changed, but its task could not be closed.',
  'No se pudo cambiar la tarea.': "The task couldn't be changed.",
  'No se pudo cambiar la fecha.': "Couldn't change the date.",
  'No se pudo marcar el renglón.': 'The line could not be ticked off.',
  'No se pudo descartar el renglón.': 'The line could not be discarded.',
};
