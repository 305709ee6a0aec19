export default {
  'Compartidos (documentos y recaps)': 'Shared (documents and recaps)',
  'Documentos y recaps compartidos de este workspace':
    'Shared documents and recaps of this workspace',
  'Documentos y recaps que otros compartieron con vos':
    'Documents and recaps that others shared with you',
  'Tableros de Tareas: los que compartís y los que te comparten':
    'Boards of Tasks: those you share and those shared with you',
  Publicados: 'Published',
  Conmigo: 'With me',
  Vinculados: 'Linked',
  'Filtrar…': 'Filter…',
  Limpiar: 'Clear',
  'Nada coincide con el filtro': 'Nothing matches the filter',

  'No hay documentos ni recaps publicados': 'No documents or recaps are published',
  Despublicar: 'Unpublish',
  'No se pudo despublicar.': "It couldn't be unpublished.",

  'No compartiste documentos ni recaps con nadie':
    "You haven't shared documents or recaps with anybody",
  'Le sacaste el acceso directo, pero lo sigue viendo por un team.':
    'You took their direct access away, but they still see it through a team.',
  'Revocar acceso': 'Take the access away',
  'No se pudo revocar.': "The access couldn't be taken away.",
  Team: 'Team',
  'Ver el team': 'See the team',
  'Es el team de otra persona del espacio': "It is somebody else's team in this workspace",

  'Nadie te compartió documentos ni recaps': 'Nobody has shared documents or recaps with you',
  'compartido con vos': 'shared with you',
  'está en otro workspace': 'it is in another workspace',
  'Traer a este workspace': 'Bring to this workspace',
  'Traer acá': 'Bring here',
  'No se pudo traer.': "It couldn't be brought here.",

  'Ningún tablero compartido todavía. Se comparte desde Tareas → Administrar tableros.':
    'No shared boards yet. You share them in Tasks → Manage boards.',
  'lo comparto con': 'I share it with',
  'el team': 'the team',
  'Dejar de compartir con': 'Stop sharing with',
  'Salir de este tablero': 'Leave this board',
  'No se pudo salir del tablero.': "You couldn't leave the board.",

  Desvinculado: 'Unlinked',
  'No se pudo desvincular.': "The person couldn't be unlinked.",
  'No hay personas vinculadas a usuarios': 'No people are linked to users',
  aceptado: 'accepted',
  pendiente: 'pending',
};
