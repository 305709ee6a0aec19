export default {
  // A row
  '¿De quién es?': 'Whose is it?',
  'Decir de quién es': 'Say whose it is',
  'Cambiar de quién es': 'Change whose it is',
  '¿De qué organización?': 'Which organization?',
  'Decir de qué organización es': 'Say which organization it belongs to',
  'Cambiar de organización': 'Change the organization',
  '¿De qué proyecto?': 'Which project?',
  'Decir de qué proyecto es': 'Say which project it belongs to',
  'Cambiar de proyecto': 'Change the project',
  'Sumar otro proyecto': 'Add another project',
  'Sumar otra persona': 'Add another person',
  'Sacar a {{nombre}}': 'Remove {{nombre}}',
  'Abrir la tarea': 'Open the task',
  'Clave: mueve el asunto principal de la reunión': 'Key: it moves the main subject of the meeting',
  'Ya existe: «{{t}}»': 'It exists already: “{{t}}”',
  'Ya existe una tarea parecida': 'There is a similar task already',
  'Crear tarea': 'Create task',
  'Crear igual': 'Create anyway',
  'Confirmarla: se crea la tarea y aparece en Tasks':
    'Confirm it: the task is created and shows in Tasks',
  'Crear otra tarea aunque ya exista una parecida':
    'Create another task although there is a similar one',
  'Ya está hecho': 'Already done',
  'Ya está hecho: se guarda como hito en la historia del proyecto':
    'Already done: it is kept as a milestone in the history of the project',
  'Descartar: no es una tarea': 'Discard: it isn’t a task',
  'Descartaste «{{n}}».': 'You discarded “{{n}}”.',
  'Acciones de la propuesta': 'Actions of the proposal',

  // Of a recap
  'Cargando accionables…': 'Loading action items…',
  'Lo que esta reunión dejó pendiente. Son propuestas: «Crear tarea», o arrastrarla a «Ya son tareas», la suma a Tasks; la ✕ la descarta.':
    'What this meeting left to do. These are proposals: “Create task”, or dragging one to “Already tasks”, adds it to Tasks; the ✕ discards it.',
  'No se pudo guardar el cambio: {{motivo}}': 'The change could not be saved: {{motivo}}',
  'No se pudieron leer los accionables de este recap.':
    'The action items of this recap could not be read.',
  'Cuando el recap tenga contenido van a aparecer acá los accionables.':
    'Once the recap has content, its action items will show here.',
  'Por confirmar': 'To confirm',
  'Buscando…': 'Searching…',
  'No quedó ningún pendiente nuevo de esta reunión.': 'This meeting left nothing new to do.',
  'Todavía no se buscaron.': 'Nobody has searched for them yet.',
  'Ya son tareas': 'Already tasks',
  'Ninguna todavía. Confirmá una y aparece acá.': 'None yet. Confirm one and it shows here.',
  'Nueva tarea de esta reunión…': 'New task of this meeting…',
  Decisiones: 'Decisions',
  'Esta reunión no cerró ninguna decisión.': 'This meeting settled no decision.',
  Hitos: 'Milestones',
  'Esta reunión no contó ningún hito terminado.': 'This meeting told of no milestone reached.',
  'Las decisiones y los hitos ya quedaron guardados y asociados a sus personas y proyectos: no hay nada que confirmar. Lo que ya existía se muestra apuntando a lo viejo, no se repite.':
    'Decisions and milestones are already saved and linked to their people and projects: there is nothing to confirm. What existed before points to it and isn’t repeated.',
  'Volver a buscar': 'Search again',
  'Volver a buscar accionables en el recap': 'Search the recap for action items again',
  'Arrastrala a «Ya son tareas» para crearla': 'Drag it to “Already tasks” to create it',
  'Soltá acá para crear la tarea': 'Drop it here to create the task',
  'Ya estaba: «{{que}}»': 'It was there already: “{{que}}”',
  'Cambia lo de antes: «{{que}}»': 'It changes what was there: “{{que}}”',
  'Esa tarea sigue abierta: darla por hecha': 'That task is still open: mark it done',
  'Sacar este hito': 'Remove this milestone',
  'Sacar esta decisión': 'Remove this decision',
  '¿De quién?': 'Whose?',
  '{{n}} renglones': '{{n}} lines',
  'En este recap aparecen {{a}} ({{na}}) y {{b}} ({{nb}}). ¿Son la misma persona? Si el recap los confundió, corregí todo de una vez.':
    'This recap has {{a}} ({{na}}) and {{b}} ({{nb}}). Are they the same person? If the recap mixed them up, put all of it right at once.',
  'Todo es {{nombre}}': 'Both are {{nombre}}',
  'Son distintas': 'Two different people',

  // Of a day
  'Por reunión': 'By meeting',
  'Por persona': 'By person',
  'Por proyecto': 'By project',
  'Por organización': 'By organization',
  'Por tema': 'By theme',
  'Sin persona': 'Nobody',
  'Sin proyecto': 'No project',
  'Sin organización': 'No organization',
  'Sin tema': 'No theme',
  'Pasar todas estas a otra persona': 'Give all of these to somebody else',
  'Pasar todas estas a otro proyecto': 'Move all of these to another project',
  'Pasar todas estas a otra organización': 'Move all of these to another organization',
  'Volver al listado de recaps': 'Back to the list of recaps',
  'Accionables del día': 'Action items of the day',
  '{{n}} reuniones': '{{n}} meetings',
  'Volver a leer los accionables del día': 'Read the action items of the day again',
  '{{n}} por confirmar': '{{n}} to confirm',
  '{{n}} ya son tareas': '{{n}} already tasks',
  Agrupar: 'Group',
  'No se pudieron leer los accionables de algunas reuniones.':
    'The action items of some meetings could not be read.',
  'Juntando los accionables del día…': 'Gathering the action items of the day…',
  'Las reuniones de este día no dejaron pendientes.':
    'The meetings of this day left nothing to do.',
  'Si alguna todavía se está resumiendo, sus accionables aparecen acá cuando termine.':
    'If one of them is still being summarized, its action items will show here when that is done.',
  'Día cerrado: no queda nada por confirmar.': 'The day is settled: nothing is left to confirm.',
  'Cada fila es una propuesta de la reunión: «Crear tarea» la suma a Tasks, igual que desde adentro del recap, y la ✕ la descarta. Si te arrepentís, el «⋯» de la tarea la vuelve a por confirmar.':
    'Each row is a proposal of the meeting: “Create task” adds it to Tasks, as it does inside the recap, and the ✕ discards it. If you change your mind, the “⋯” of the task puts it back among those to confirm.',
  Reasignar: 'Reassign',
  'Abrir este recap': 'Open this recap',
  Abrir: 'Open',
  'Crear las tareas de todo este grupo': 'Create the tasks of this whole group',
  'Confirmar las {{n}}': 'Confirm all {{n}}',

  // Without a project
  Suelto: 'Unfiled',
  'Arrastrá cada una a la izquierda y soltala sobre la watchlist o el proyecto donde va. El panel se corre mientras arrastrás.':
    'Drag each one to the left and drop it on the watchlist or project where it belongs. The panel moves out of the way while you drag.',
  'Elegí el destino en su fila.': 'Choose where it goes in its row.',
  'De reuniones · por confirmar': 'From meetings · to confirm',
  'Nada suelto: todo tiene dónde ir.': 'Nothing unfiled: everything has its place.',
  'Arrastralo sobre un proyecto o watchlist para mandarlo ahí':
    'Drag it onto a project or watchlist to send it there',
  'Ninguna todavía.': 'None yet.',
};
