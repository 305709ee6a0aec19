export default {
  'TABLERO COMPARTIDO': 'SHARED BOARD',
  INVITACIÓN: 'INVITATION',
  'Te vincularon como «{{nombre}}»': 'You were linked as “{{nombre}}”',
  persona: 'person',
  'Ponerlo en': 'Put it in',
  'Aceptar en el workspace': 'Accept into the workspace',
  Workspace: 'Workspace',
  'Vas a ver las tareas de ese tablero, y sólo ésas. Sin poder editarlas.':
    "You will see the tasks of that board, and only those. You can't edit them.",
  'Vas a ver y mover las tareas de ese tablero, y sólo ésas.':
    'You will see and move the tasks of that board, and only those.',
  'Al aceptar vas a ver las': 'Once you accept you see the',
  tareas: 'tasks',
  y: 'and',
  documentos: 'documents',
  'asociados a esa persona.': 'of that person.',
  'Este tablero te llega por un team: para dejar de verlo, salí del team (menú de tu usuario → Teams y compartidos).':
    'This board reaches you through a team: to stop seeing it, leave the team (your user menu → Teams and sharing).',
  'No se pudo rechazar. Probá de nuevo.': 'Could not be declined. Please try again.',
  'No se pudo aceptar. Probá de nuevo.': 'Could not be accepted. Please try again.',
};
