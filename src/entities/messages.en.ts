export default {
  Persona: 'Person',
  Organización: 'Organization',
  Proyecto: 'Project',
  Tema: 'Theme',
  Etiqueta: 'Tag',

  '{{n}} recap': '{{n}} recap',
  '{{n}} recaps': '{{n}} recaps',
  '{{n}} tarea': '{{n}} task',
  '{{n}} tareas': '{{n}} tasks',
  '{{n}} doc': '{{n}} doc',
  '{{n}} docs': '{{n}} docs',

  'Crear ficha': 'Create page',
  'Abrir ficha': 'Open page',
  'Todavía no tiene ficha en el Atlas.': 'It has no page in the Atlas yet.',
  'Sin actividad todavía': 'No activity yet',
  'No se pudo crear la ficha. Probá de nuevo.': 'The page could not be created. Try again.',
  'También se abre con ⌘ + clic en el nombre.': 'It also opens with ⌘ + click on the name.',

  // Choosing one
  'Buscar persona…': 'Search people…',
  'Buscar organización…': 'Search organizations…',
  'Buscar proyecto…': 'Search projects…',
  'Buscar etiqueta…': 'Search tags…',
  'Sin asignar': 'Unassigned',
  'Sin organización': 'No organization',
  'Sin proyecto': 'No project',
  'Sin etiqueta': 'No tag',
  'Nadie con ese nombre': 'Nobody by that name',
  'Ninguna organización con ese nombre': 'No organization by that name',
  'Ningún proyecto con ese nombre': 'No project by that name',
  'Ninguna etiqueta con ese nombre': 'No tag by that name',
  'Todavía no hay ninguna': 'There is none yet',
  Sugeridos: 'Suggested',
  'Pensando…': 'Thinking…',
  'Sin confirmar': 'Unconfirmed',
  'sin confirmar': 'unconfirmed',
  'Confirmando…': 'Confirming…',
  'No se pudo crear. Probá de nuevo.': "Couldn't create it. Try again.",
  'No se pudo confirmar. Probá de nuevo.': "Couldn't confirm it. Try again.",
  'La nombraste en un día. Elegirla la confirma.':
    'You mentioned it on one day. Choosing it confirms it.',
  'La nombraste en {{dias}} días. Elegirla la confirma.':
    'You named it on {{dias}} days. Choosing it confirms it.',
  'Elegirla la confirma.': 'Choosing it confirms it.',
  'Creando…': 'Creating…',
  'Crear «{{n}}»': 'Create “{{n}}”',
  vos: 'you',
  'está en el título': 'it is in the title',
  'relacionado con {{via}}': 'related to {{via}}',
  'por el grafo': 'by its relations',
  'suele ir con {{via}}': 'often goes with {{via}}',
  'suelen ir juntos': 'they often go together',
  'en tareas parecidas': 'in similar tasks',
  'por el tema': 'by its subject',
  'lo que más usás': 'what you use most',

  // Another name for an entity
  'Renombrar persona': 'Rename person',
  'Renombrar proyecto': 'Rename project',
  'Renombrar organización': 'Rename organization',
  'Renombrar etiqueta': 'Rename tag',
  'Es un refactor: el nombre se actualiza en todos los lugares donde aparece (Diario, recaps, accionables, tareas, documentos y wiki). El nombre viejo queda como alias.':
    'It is a refactoring: the name changes everywhere it appears (Daily, recaps, action items, tasks, documents and wiki). The old name stays as an alias.',
  'Sólo cambiar el nombre': 'Only change the name',
  'Lo que ya está vinculado a esta persona —recaps, documentos, tareas— sigue con ella. Lo escrito queda como está.':
    'What is linked to this person already —recaps, documents, tasks— stays with them. What was written stays as it is.',
  'Cambiar el nombre y reescribir el pasado': 'Change the name and rewrite the past',
  'Cada «{{viejo}}» escrito en el Diario, los recaps, los accionables, las tareas, los documentos y la wiki pasa a decir «{{nuevo}}», y «{{viejo}}» queda como alias.':
    'Each “{{viejo}}” written in the Daily, the recaps, the action items, the tasks, the documents and the wiki will say “{{nuevo}}”, and “{{viejo}}” stays as an alias.',
  'Usalo sólo si todos los «{{viejo}}» son esta persona: si hay otro, sus menciones también van a pasar a decir «{{nuevo}}».':
    'Use it only if every “{{viejo}}” is this person: if there is another one, their mentions will say “{{nuevo}}” too.',
  'Se pierden los enlaces de lo escrito: las menciones de «{{viejo}}» en notas y recaps dejan de apuntar a esta persona. Está bien si «{{viejo}}» puede ser más de una persona.':
    "The links of what was written get lost: mentions of “{{viejo}}” in notes and recaps don't point to this person any more. That is fine if “{{viejo}}” may be more than one person.",
  'Se pierden los enlaces de lo escrito: las menciones de «{{viejo}}» en notas, recaps y tareas dejan de apuntar a esta persona. Está bien si «{{viejo}}» puede ser más de una persona.':
    "The links of what was written get lost: mentions of “{{viejo}}” in notes, recaps and tasks don't point to this person any more. That is fine if “{{viejo}}” may be more than one person.",
  'Hoy «{{nuevo}}» es otro nombre de «{{otra}}»: deja de serlo, y lo que diga «{{nuevo}}» pasa a hablar de esta.':
    'Today “{{nuevo}}” is another name of “{{otra}}”: it no longer will be, and whatever says “{{nuevo}}” speaks of this one then.',
  'Ya existe «{{nombre}}»: las dos se juntan en una.':
    '“{{nombre}}” exists already: the two become one.',
  'Por un tablero compartido van a ver las tareas de las dos: {{quienes}}.':
    'On a shared board, these will see the tasks of both: {{quienes}}.',
  '{{email}} va a ver las tareas y los documentos de las dos.':
    '{{email}} will see the tasks and documents of both.',
  '{{email}} deja de ver lo que veía por ser esa persona.':
    '{{email}} no longer sees what they saw as that person.',
  'Renombrar y reescribir': 'Rename and rewrite',
  'Cambiar el nombre': 'Change the name',
  'Renombrar en todo': 'Rename everywhere',
  'Renombrar en todo el workspace': 'Rename in the whole workspace',
  'Enter para seguir · se cambia en las notas y en las relaciones':
    'Enter to go on · it changes in the notes and in the relations',
  'Ese nombre ya existía: se juntaron las dos': 'That name existed already: the two became one',
  Renombrado: 'Renamed',
  'Renombrado · 1 nota actualizada': 'Renamed · 1 note updated',
  'Renombrado · {{n}} notas actualizadas': 'Renamed · {{n}} notes updated',
  'No se pudo renombrar': "Couldn't rename it",

  // How a project is doing
  Objetivo: 'Objective',
  'Lo que dijo el último digest': 'What the last digest said',
  'De sus tareas y reuniones': 'From its tasks and meetings',
  'sin movimiento en los últimos 30 días': 'no movement in the last 30 days',
  Activo: 'Active',
  Tibio: 'Slow',
  Quieto: 'Quiet',
  '¿Por qué {{e}}?': 'Why {{e}}?',
  'reuniones {{t}}': 'meetings {{t}}',
  'Diario {{t}} ({{n}} renglones)': 'daily notes {{t}} ({{n}} lines)',
  'Diario {{t}}': 'daily notes {{t}}',
  'tareas {{t}}': 'tasks {{t}}',
  'En marcha: 2 h o más en el mes, o 45 min o más en la semana.':
    'Under way: 2 h or more in the month, or 45 min or more in the week.',
  'Tibio: entre 45 min y 2 h en el mes, y menos de 45 min esta semana.':
    'Slow: between 45 min and 2 h in the month, and less than 45 min this week.',
  'Nuevo: lo creaste hace poco. Se ve dos semanas aunque todavía no tenga movimiento.':
    'New: you made it a short while ago. It shows for two weeks even without any movement.',
  'Quieto: menos de 45 min en el mes, aunque se lo nombre.':
    'Quiet: less than 45 min in the month, even where it is named.',
  '≈ {{m}} en los últimos 30 días · ≈ {{s}} esta semana':
    '≈ {{m}} in the last 30 days · ≈ {{s}} this week',
  'Sale de: {{d}}': 'Made of: {{d}}',
  'Último movimiento: hoy': 'Last movement: today',
  'Último movimiento: hace {{n}} días': 'Last movement: {{n}} days ago',
  '{{n}}% del mes de todo el equipo fue sin proyecto':
    '{{n}}% of the whole team’s month was without a project',
  'Nada medido esta semana.': 'Nothing measured this week.',
  'Para que cuenten en un proyecto, abrí la reunión y asignalo:':
    'To make them count for a project, open the meeting and assign it:',
  '{{n}}% de tu mes fue sin proyecto': '{{n}}% of your month was without a project',
  '1 reunión': '1 meeting',
  '1 renglón del Diario': '1 line of the Daily',
  '{{n}} renglones del Diario': '{{n}} lines of the Daily',
  '1 tarea': '1 task',
  abierta: 'open',
  abiertas: 'open',
  vencida: 'overdue',
  vencidas: 'overdue',
  'sin avance': 'stalled',
  'del mes': 'of the month',
  'Lo que se le fue en los últimos 30 días, sobre el mismo total que reparten Watchlists, Proyectos y Suelto.':
    'What it took of the last 30 days, out of the same total that Watchlists, Projects and Unfiled share.',
  'Próxima reunión': 'Next meeting',
  'Sin humor medido': 'No mood measured',
  Bien: 'Good',
  Neutro: 'Neutral',
  Mal: 'Bad',
  mejorando: 'improving',
  empeorando: 'getting worse',
  estable: 'steady',
  'energía {{e}}': 'energy {{e}}',
  alta: 'high',
  media: 'average',
  baja: 'low',
  'Las últimas reuniones sin proyecto:': 'The latest meetings without a project:',
  'Nuevo: se creó hace poco. Se ve dos semanas aunque todavía no tenga movimiento.':
    'New: it was made a short while ago. It shows for two weeks even without any movement.',
};
