export default {
  'Team nuevo': 'New team',
  'Tus teams': 'Your teams',
  'Todavía no armaste ninguno.': "You haven't made any yet.",
  'Donde estás': 'Where you are in',
  'Nuevo team': 'New team',
  'No se pudieron cargar los teams.': 'The teams could not be loaded.',
  'No se pudo abrir el team.': 'The team could not be opened.',
  '1 persona': '1 person',
  personas: 'people',
  '1 compartido': '1 shared thing',
  compartidos: 'shared things',
  'Compartí con un grupo, no de a una persona': 'Share with a group, not one by one',
  'Un team junta a varias personas. Lo que compartas con el team —un documento con todo su árbol, un recap, un tablero— lo ven todos, y cuando sumás a alguien le llega lo que el team ya tenía. Sacarlo del team le saca todo eso de una vez.':
    'A team brings several people together. What you share with it — a document with its whole tree, a recap, a board — everybody sees, and whoever you add gets what the team had already. Taking them out takes all of that back at once.',
  'Crear un team': 'Create a team',

  'Nombre del team': 'Name of the team',
  'Descripción (opcional): para qué es este team, quiénes están…':
    'Description (optional): what this team is for, who is in it…',
  'Lo armó': 'Made by',
  'Tu permiso:': 'You may:',
  Personas: 'People',
  'Compartido con el team': 'Shared with the team',

  'Ven todo lo que se comparta con el team. El permiso de cada una es un tope: con «Ver» no edita nada de lo que le llegue por acá, aunque se comparta para editar.':
    'They see everything that is shared with the team. What each of them may do is a limit: with “View” they edit nothing that comes this way, even if it is shared for editing.',
  'Quiénes están en este team.': 'Who is in this team.',
  Sumar: 'Add',
  'email de la persona': "the person's email",
  'Todavía no hay nadie. Sumá gente con su email de Quorvanelle.':
    'Nobody here yet. Add people by their Quorvanelle email.',
  vos: 'you',
  'En tu Atlas de': 'In your Atlas of',
  'sumado por': 'added by',
  'Puede editar': 'Can edit',
  'Sacar del team (deja de ver todo lo del team)':
    'Take out of the team (they stop seeing everything of the team)',
  'ya no está en el team': 'is no longer in the team',

  'Se comparte desde el botón Compartir de cada documento, recap o tablero, eligiendo este team. Un documento va con todo su árbol: sub-documentos, canvas, recaps, archivos y clips.':
    'You share from the Share button of each document, recap or board, by choosing this team. A document comes with its whole tree: sub-documents, canvases, recaps, files and clips.',
  'Lo que ves por estar en este team.': 'What you see for being in this team.',
  'Todavía no se compartió nada con este team.': 'Nothing has been shared with this team yet.',
  'Dejar de compartir con el team': 'Stop sharing with the team',
  'ya no está compartido con el team': 'is no longer shared with the team',

  'Eliminar team': 'Delete team',
  '¿Eliminar el team?': 'Delete the team?',
  'La persona del team': 'The person in the team',
  'va a perder el acceso a': 'will lose access to',
  Las: 'The',
  'personas del team': 'people in the team',
  'van a perder el acceso a': 'will lose access to',
  'la cosa compartida con él': 'the thing shared with it',
  las: 'the',
  'cosas compartidas con él': 'things shared with it',
  ': documentos con todo su árbol, recaps y tableros. Se hace de una vez y no se puede deshacer. Lo que les compartiste directo, persona por persona, no se toca. Para confirmar, escribí el nombre del team.':
    ": documents with their whole tree, recaps and boards. It happens at once and can't be undone. What you shared with them directly, person by person, stays. To confirm, type the name of the team.",
  'Salir del team': 'Leave the team',
  '¿Salir del team?': 'Leave the team?',
  'Vas a dejar de ver lo que te llegaba por este team. Para volver, te tiene que invitar de nuevo quien lo armó.':
    'You will stop seeing what reached you through this team. To come back, whoever made it has to invite you again.',
  Salir: 'Leave',
};
