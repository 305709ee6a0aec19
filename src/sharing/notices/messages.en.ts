export default {
  'Podés verlo (solo lectura)': 'You can view it (read only)',
  'Podés editarlo con quien te lo compartió': 'You can edit it with whoever shared it',
  'TE COMPARTIERON UN DOCUMENTO': 'A DOCUMENT WAS SHARED WITH YOU',
  'Te compartieron un documento': 'A document was shared with you',
  'TE COMPARTIERON UN RECAP': 'A RECAP WAS SHARED WITH YOU',
  'Te compartieron un recap': 'A recap was shared with you',
  'TE LLEGÓ UN CLIP POR MAIL': 'A CLIP CAME BY EMAIL',
  'Te llegó un clip por mail': 'A clip came by email',
  'No supimos a qué espacio va — elegí uno o lo dejás donde cayó':
    "We couldn't tell which workspace it belongs to: choose one, or leave it where it is",
  'TE COMPARTIERON UN TABLERO': 'A BOARD WAS SHARED WITH YOU',
  'Te compartieron un tablero': 'A board was shared with you',
  'Elegí en qué espacio tuyo lo ponemos: vas a ver las tareas de ese tablero, y sólo ésas':
    "Choose which of your workspaces it goes to: you'll see that board's tasks, and only those",
  'TE VINCULARON A UNA PERSONA': 'YOU WERE LINKED TO A PERSON',
  'Te vincularon a una persona': 'You were linked to a person',
  'Aceptá para ver sus tareas y documentos': 'Accept to see their tasks and documents',
  '«{{name}}» — aceptá para ver sus tareas/documentos':
    '“{{name}}”: accept to see their tasks and documents',
  'Aceptá la invitación': 'Accept the invitation',
  'Nueva tarea para vos': 'New task for you',
  'NUEVA TAREA PARA VOS': 'NEW TASK FOR YOU',
  'asociada a «{{person}}»': 'about “{{person}}”',
  AVISO: 'NOTICE',
  'Guardado en «{{name}}»': 'Saved in “{{name}}”',
  '¿En qué espacio lo guardás?': 'Which workspace does it go to?',
  Espacio: 'Workspace',
};
