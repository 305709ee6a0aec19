/**
 * English for the texts of an entity's page, keyed by the Spanish sentence exactly as the code
 * hands it to traducir. Key and call must therefore change together, down to accents, quotes and
 * the final ellipsis. Names in double braces have to be the same on both sides, since the caller
 * fills them by name: with n as 'Portal', the entry for removal reads Take off “Portal”. One open
 * task and several are separate entries, because the singular is a sentence of its own without a
 * number to fill in. Several empty sections likewise have two entries, one for people who can
 * write and an impersonal one for those who can't.
 */
export default {
  'Todavía no hay reuniones con esta etiqueta.': 'There are no meetings with this tag yet.',
  'Cuando grabes o subas una reunión donde aparezca esta ficha, la vas a ver acá con su resumen.':
    'When you record or upload a meeting in which this appears, you will see it here with its summary.',
  'Abrir la carpeta en Memoria': 'Open the folder in Memory',
  'Abrir en Memoria': 'Open in Memory',
  'Qué se muestra': 'What is shown',
  'Buscar en el proyecto…': 'Search the project…',
  'Buscar un documento…': 'Search for a document…',
  'Quitar de «{{n}}»': 'Take off “{{n}}”',
  'No se pudo quitar.': 'It couldn’t be taken off.',
  Descripción: 'Description',
  'Lo que conviene saber, en tus palabras…': 'What is good to know, in your own words…',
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
  'Estado de su watchlist «{{n}}»': 'State of its watchlist “{{n}}”',
  'Estado del proyecto': 'State of the project',
  '1 tarea abierta': '1 open task',
  '{{n}} tareas abiertas': '{{n}} open tasks',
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
  'Las reuniones donde aparezca esta ficha se ven acá con su resumen.':
    'Meetings that this entry appears in show here with their summary.',
  'Las tareas y los hitos que salgan de reuniones o notas donde aparezca esta ficha se listan acá.':
    'Tasks and milestones out of meetings or notes that this entry appears in are listed here.',
  'Lo que se etiquete con este proyecto, o se guarde adentro de un documento que se llame igual, aparece acá.':
    'Whatever is tagged with this project, or kept in a document of the same name, appears here.',
  'Los documentos que se etiqueten con esta ficha aparecen acá.':
    'Documents that are tagged with this entry appear here.',
};
