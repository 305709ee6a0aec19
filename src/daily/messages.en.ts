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
};
