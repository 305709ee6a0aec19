export default {
  'Persona del Atlas': 'Person of the Atlas',
  Documento: 'Document',
  Recap: 'Recap',
  Tablero: 'Board',
  Documentos: 'Documents',
  Recaps: 'Recaps',
  Tableros: 'Boards',
  'Con su árbol, si te lo compartieron así: sub-documentos, canvas, recaps, archivos y clips.':
    'With its tree, if it was shared with you that way: sub-documents, canvases, recaps, files and clips.',
  'Se abren desde Tareas, en el espacio donde los pusiste.':
    'They open from Tasks, in the workspace where you put them.',
  'No se pudo.': "It didn't work.",
  'Cargando…': 'Loading…',

  // The page that anybody with the link may read
  'No se pudo cargar': 'Could not be loaded',
  'Revisá tu conexión y probá de nuevo.': 'Check your connection and try again.',
  Reintentar: 'Try again',
  'Esta página ya no está': 'This page is gone',
  'Quien la publicó la hizo privada o la borró, o el link está incompleto.':
    'Whoever published it made it private or deleted it, or the link is incomplete.',
  'Sin título': 'Untitled',
  'Actualizado el {{fecha}}': 'Updated on {{fecha}}',
  'De otra persona: {{title}}': 'By somebody else: {{title}}',
  'Esta página la hizo otra persona, no Quorvanelle. No escribas en ella ninguna contraseña.':
    'Somebody else made this page, not Quorvanelle. Never type a password into it.',
};
