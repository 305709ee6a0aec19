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
  Sueltas: 'Undated',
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

  Crítico: 'Critical',
  'El entregable que define la semana': 'The delivery that defines the week',
  Impacto: 'Impact',
  'Proyectos que mueven la aguja': 'Projects that move the needle',
  Operativas: 'Operations',
  'Coordinación, seguimiento, mantenimiento': 'Coordination, follow-up, upkeep',
  Yo: 'Me',
  Mío: 'Mine',
  'La hago yo: reserva su espacio de trabajo': 'I do it: books its working time',
  Espero: 'Waiting',
  Seguimiento: 'Follow-up',
  'La ejecuta otro y yo controlo: reserva el seguimiento':
    'Somebody else does it and I check: books the follow-up',
  'Seguimiento: {{title}}': 'Follow-up: {{title}}',
  'No se pudo leer lo que ya tenés agendado. Probá de nuevo.':
    "What you already have scheduled couldn't be read. Try again.",
  '1 bloque quedó encima de algo ya agendado': '1 block lies over something already scheduled',
  '{{n}} bloques quedaron encima de algo ya agendado':
    '{{n}} blocks lie over something already scheduled',
  'Semana planificada: 1 bloque en el calendario': 'Week planned: 1 block in the calendar',
  'Semana planificada: {{n}} bloques en el calendario':
    'Week planned: {{n}} blocks in the calendar',
  Planificador: 'Planner',
  'Salir del planificador': 'Leave the planner',
  'Editar tu jornada y tu pico de energía': 'Edit your working day and your energy peak',
  pico: 'peak',
  'Dónde se crean los bloques': 'Where the blocks are created',
  'El calendario donde van a caer los eventos.': 'The calendar that gets the events.',
  'Empezar a planificar': 'Start planning',
  'Paso 1 · Qué entra': 'Step 1 · What gets in',
  'Una semana entra en una cuota. Lo que no entra, se posterga. Ajustala con − y + si la tuya no es 1-3-5.':
    "A week fits a quota. What doesn't fit is put off. Adjust it with − and + if yours isn't 1-3-5.",
  'Volver a esconder el backlog y lo postergado': 'Hide the backlog and what was put off again',
  'Mostrarlas apagadas para poder devolverlas con el botón secundario':
    'Show them dimmed, to bring them back with the secondary button',
  'Ocultar las apartadas': 'Hide what was set aside',
  'Ver las apartadas': 'Show what was set aside',
  'Todo lo que quedaba está apartado: en el backlog o postergado para la semana que viene.':
    'All that was left is set aside: in the backlog or put off to next week.',
  'No hay tareas pendientes para planificar.': 'There are no open tasks to plan.',
  'Seguir ({{n}})': 'Continue ({{n}})',
  'Aceptar uno menos': 'Accept one less',
  'Aceptar un {{nivel}} más por semana': 'Accept one more per week: {{nivel}}',
  'Te llegó por una persona vinculada: la ejecuta otro':
    'It reached you through a linked person: somebody else does it',
  '{{nivel}}: completo ({{n}}) — mirá qué sale': '{{nivel}}: full ({{n}}) — see what leaves',
  'En el backlog': 'In the backlog',
  Salió: 'Out:',
  '¿Y con eso qué hacemos?': 'What do we do with it?',
  'Dejala en la lista': 'Leave it in the list',
  '{{nivel}} está completo. Entra si sacás:': '{{nivel}} is full. It gets in if you take out:',
  'Paso 2 · Ubicar': 'Step 2 · Place',
  'Se dibuja en gris sobre la semana. Movelas, sacalas o arrastrá las que falten: el calendario no cambia hasta que aceptes.':
    "It's drawn in gray over the week. Move them, take them out or drag in those that are missing: the calendar doesn't change until you accept.",
  Rehacer: 'Redo',
  'Acomodar la semana': 'Arrange the week',
  'Usar sólo espacios libres': 'Only use free time',
  'No pisa nada de lo agendado —de este workspace ni de los otros—. Lo que no entra queda sin ubicar.':
    "It covers nothing scheduled, here or in your other workspaces. What doesn't fit stays without a place.",
  'Si no hay hueco, la mete igual donde menos pise. Vas a ver qué se superpone y decidís vos.':
    "Without a gap it goes where it overlaps least. You'll see what overlaps, and you decide.",
  'sin ubicar: no quedaba hueco libre en ninguna franja, ni siquiera fuera de horario.':
    'without a place: no free gap was left anywhere, not even outside working hours.',
  'Bajales la duración, destildá «sólo espacios libres» o arrastralas a mano.':
    'Make them shorter, untick “only free time” or drag them by hand.',
  'Ni pisando entran: bajales la duración o arrastralas a mano.':
    "They don't even fit overlapping: make them shorter or drag them by hand.",
  Atrás: 'Back',
  'Creando…': 'Creating…',
  'Aceptar ({{n}})': 'Accept ({{n}})',
  Aceptar: 'Accept',
  'Cancelar planificación': 'Cancel planning',
  'Sacarla de la propuesta': 'Take it out of the proposal',
  'ya agendada': 'already scheduled',
  'sin ubicar': 'no place yet',
  'Se superpone {{n}}′ con lo que ya estaba agendado':
    'Overlaps {{n}}′ with what was already scheduled',
  'No quedaba hueco en su franja en toda la semana, así que se ubicó {{aviso}}':
    'No gap was left in its zone all week, so it was placed {{aviso}}',
  'fuera de horario': 'outside working hours',
  'en la caída': 'in the after-lunch dip',
  'fuera de tu pico': 'outside your peak',
  'te gasta el pico': 'uses up your peak',
  '{{cuando}} · pisa {{n}}′': '{{cuando}} · overlaps {{n}}′',
  Comer: 'Lunch',
  Bajón: 'Dip',
  Ola: 'Wave',
  Aire: 'Buffer',
  'Seguimiento (lo ejecuta otro)': 'Follow-up (somebody else does it)',
  '(propuesta)': '(proposed)',
  'pisa {{n}}′ de lo que ya estaba': 'overlaps {{n}}′ of what was there',
  'Pisa {{n}}′': 'Overlaps {{n}}′',
};
