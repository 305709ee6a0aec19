export default {
  // The part of the day; without the blank it is the day after today.
  'Mañana ': 'Morning ',
  Mediodía: 'Midday',
  Tarde: 'Afternoon',
  'A mano': 'Custom',
  'Das lo mejor apenas arrancás: tres horas desde las 8':
    "You're at your best right away: three hours from 8",
  'Levantás sobre el final de la mañana: tres horas desde las 10':
    'You pick up late in the morning: three hours from 10',
  'Das lo mejor en la segunda ola: tres horas desde las 15':
    "You're at your best in the second wave: three hours from 15",
  'Elegís vos la ventana exacta de tu pico': 'You choose the exact window of your peak',

  Vencidas: 'Overdue',
  'La fecha ya pasó y siguen abiertas': 'Their date has passed and they are still open',
  'Vencen esta semana': 'Due this week',
  'No se proponen después de su fecha': 'Never proposed after their date',
  Sueltas: 'Loose',
  'Sin fecha': 'No date',

  'Tu energía': 'Your energy',
  'Cuándo rendís y cómo es tu día. Lo usan el planificador, tu retrato del Atlas y el informe «Vos».':
    'When you do your best work and what your day is like. The planner, your portrait in the Atlas and the “You” report use it.',
  'Cargando…': 'Loading…',
  'Guardando…': 'Saving…',
  'Se guarda solo': 'Saves by itself',
  Listo: 'Done',

  '¿Cuándo rendís mejor?': 'When are you at your best?',
  'No es cuándo trabajás: es la franja del día en la que tu cabeza da lo mejor. Ahí —y sólo ahí— se reserva lo difícil.':
    'Not when you work: the part of the day in which your head is at its best. There, and only there, room is kept for the hard things.',
  'El día que queda': 'The day that results',
  'Subís hasta el pico, parás a comer, la digestión te tira abajo un rato y después viene una segunda ola: menos filo, pero con energía de nuevo. Ahí va lo liviano.':
    'You climb to your peak, stop to eat, digestion pulls you down for a while, and then comes a second wave: less sharp, but with energy again. That is where light work goes.',
  media: 'average',
  Pico: 'Peak',
  Almuerzo: 'Lunch',
  'No se planifica nada': 'Nothing is planned',
  'La caída': 'The dip',
  'Después de comer no rinde nadie: sólo si no queda otra':
    'Nobody does much after eating: only if there is no other way',
  'Segunda ola': 'Second wave',
  'Lo liviano y el seguimiento': 'Light work and follow-ups',
  Liviano: 'Light work',
  'Lo que queda de la jornada fuera del pico': 'What is left of the workday outside the peak',
  Amortiguación: 'Buffer',
  'Se deja libre para lo que se corrió': 'Kept free for what ran late',
  'Lo difícil, una cosa por vez': 'The hard things, one at a time',
  'Agendable ': 'Can be planned ',
  ' — el resto cae fuera de la jornada': ' — the rest falls outside the workday',
  'Rendís ahí, pero está fuera de tu jornada: no se puede agendar nada':
    "You're at your best then, but outside your workday: nothing can be planned",

  '¿Qué días trabajás?': 'Which days do you work?',
  'Los bloques caen sólo en estos días. El fin de semana está apagado: si laburás el sábado, prendelo.':
    'Blocks only fall on these days. The weekend is off: if you work on Saturdays, turn it on.',
  'No trabajás los ': "You don't work on ",
  'Trabajás los ': 'You work on ',
  'Tiene que quedar al menos un día': 'At least one day has to stay',
  día: 'day',
  días: 'days',
  'por semana': 'a week',
  'Sólo días hábiles': 'Weekdays only',

  Avanzado: 'Advanced',
  'Tu horario de trabajo, cuándo comés y la ventana exacta del pico.':
    'Your working hours, when you eat and the exact window of your peak.',
  'Mover los horarios a mano': 'Set the times by hand',
  'Tu jornada': 'Your workday',
  'Cuándo comés': 'When you eat',
  'Ese rato no se planifica. Poné las dos horas iguales si no parás a comer.':
    "Nothing is planned then. Make both times the same if you don't stop to eat.",
  'Ventana del pico': 'Window of the peak',
  'Volver al template': 'Back to the template',
  'Tocar estas horas te pasa a «a mano»: el template deja de acomodarlas solo.':
    'Touching these times turns it to “custom”: the template no longer sets them for you.',
  'Cuánto te dura la caída': 'How long your dip lasts',
  Nada: 'None',
};
