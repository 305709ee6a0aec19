export default {
  // The tabs
  Teams: 'Teams',
  'Grupos de personas: lo que compartís con el team, lo ven todos.':
    'Groups of people: what you share with the team, everybody sees.',
  'Compartido por vos': 'Shared by you',
  'Cada persona con la que compartís algo, en todos tus espacios.':
    'Every person you share something with, in all your workspaces.',
  'Compartido con vos': 'Shared with you',
  'Lo que otros compartieron con vos, en todos tus espacios.':
    'What others shared with you, in all your workspaces.',
  Pendientes: 'Pending',
  'Invitaciones sin aceptar, en los dos sentidos y en todos tus espacios.':
    'Invitations not yet accepted, both ways and in all your workspaces.',
  Atlas: 'Atlas',
  'Personas de un Atlas vinculadas a una cuenta de Quorvanelle.':
    'People of an Atlas that are linked to a Quorvanelle account.',
  Cerrar: 'Close',

  // Pieces
  'Mostrar más': 'Show more',
  'Sin título': 'Untitled',
  'con sub-documentos': 'with sub-documents',
  Aceptado: 'Accepted',
  'Sin aceptar': 'Not accepted',
  'En qué espacio tuyo aparece': 'In which workspace of yours it appears',
  'por el team': 'through the team',
  '1 cosa': '1 thing',
  cosas: 'things',
  'su espacio': 'their workspace',
  '→ tu espacio': '→ your workspace',
  'otra persona': 'somebody else',
  'No se pudo.': "It didn't work.",

  // Shared by you
  'No se pudo cargar a las personas.': 'The people could not be loaded.',
  'Buscar persona, archivo o team…': 'Search for a person, file or team…',
  'Nadie coincide con la búsqueda.': 'Nobody matches the search.',
  'Todavía no compartiste nada con nadie.': "You haven't shared anything with anybody yet.",
  'Acá aparece cada persona con la que compartís': 'Everybody you share with appears here',
  'Todo lo que le compartiste a alguien —directo o por un team—, en todos tus espacios. Desde acá le cambiás el permiso o le sacás el acceso.':
    'Everything you shared with somebody — directly or through a team — in all your workspaces. From here you change what they may do, or take it back.',
  espacios: 'workspaces',
  '1 directa': '1 direct',
  directas: 'direct',
  '1 team': '1 team',
  teams: 'teams',
  'Compartido directo': 'Shared directly',
  'Le llega por un team': 'Through a team',
  'En tu Atlas': 'In your Atlas',
  'Sus teams': 'Their teams',
  'Lo que le compartiste a esta persona sola. Se revoca acá mismo.':
    'What you shared with this person alone. You take it back right here.',
  'Nada compartido directo.': 'Nothing shared directly.',
  'Esto no se revoca de a uno: se saca del team, o se saca a la persona del team.':
    "This isn't taken back one by one: take it out of the team, or the person out of the team.",
  'No le llega nada por un team.': 'Nothing reaches them through a team.',
  'La misma cuenta puede ser una persona distinta en el Atlas de cada espacio.':
    'The same account can be a different person in the Atlas of each workspace.',
  'No está vinculada a ninguna persona de tu Atlas.': 'Not linked to anybody of your Atlas.',
  'En ninguno.': 'In none.',
  'Tiene 1 cosa tuya': 'Has 1 thing of yours',
  Tiene: 'Has',
  'cosas tuyas': 'things of yours',
  'Ir al team': 'Go to the team',
  'El permiso lo da el team (y el tope de la persona en el team)':
    'The team decides what they may do (and the limit that the person has in it)',
  'También le llega por un team': 'It also reaches them through a team',
  'Sacarle el acceso': 'Take it back',
  'vínculo aceptado': 'link accepted',
  'vínculo sin aceptar': 'link not accepted',
  'Sacaste el acceso directo, pero lo sigue viendo por':
    'You took the direct access back, but they still see it through',
  'Revocar todo': 'Take everything back',
  '¿Revocarle todo?': 'Take everything back?',
  'Le sacás todo lo que le compartiste directo y la sacás de todos tus teams. Si le llega algo tuyo por otro lado —el team de otra persona, un vínculo del Atlas— eso sigue.':
    "You take back everything you shared directly, and take them out of all your teams. What reaches them another way — somebody else's team, a link of the Atlas — stays.",

  // Shared with you
  'No se pudo cargar lo que te compartieron.': 'What was shared with you could not be loaded.',
  'Buscar archivo, persona o team…': 'Search for a file, person or team…',
  Todo: 'Everything',
  De: 'From',
  de: 'from',
  'Otra persona': 'Somebody else',
  'Nadie te compartió nada todavía': 'Nobody has shared anything with you yet',
  'Cuando alguien te comparta un documento, un recap o un tablero —directo o por un team—, aparece acá, en todos tus espacios.':
    'When somebody shares a document, a recap or a board with you — directly or through a team — it appears here, whatever the workspace.',
  'Nada coincide con la búsqueda.': 'Nothing matches the search.',
  'Nada de este tipo.': 'Nothing of this kind.',
  'sin ubicar todavía': 'not placed yet',
  'Te llega por este team': 'It reaches you through this team',
  Abrir: 'Open',
  'Dejar de tenerlo (no lo borra: sólo deja de estar compartido con vos)':
    "Give it back (it isn't deleted: it only stops being shared with you)",

  // Pending
  'No se pudieron cargar las invitaciones.': 'The invitations could not be loaded.',
  'Te invitaron': 'You are invited',
  'por aceptar': 'to accept',
  'Esperando que acepten': 'Waiting for others',
  'No tenés nada por aceptar': 'You have nothing to accept',
  'Cuando alguien te comparta algo o te vincule en su Atlas, aparece acá hasta que elijas en qué espacio tuyo ponerlo.':
    'When somebody shares something with you or links you in their Atlas, it appears here until you choose in which workspace to put it.',
  Aceptar: 'Accept',
  'Aceptar en': 'Accept into',
  Rechazar: 'Decline',
  'Nadie tiene nada tuyo por aceptar': 'Nobody has anything of yours to accept',
  'Lo que compartís —o las personas que vinculás en tu Atlas— aparece acá mientras la otra persona no lo acepte, con la opción de reenviarle el aviso.':
    "What you share — or the people you link in your Atlas — appears here while the other person hasn't accepted it, with the option to notify them again.",
  'En tu espacio': 'In your workspace',
  'Tus tableros': 'Your boards',
  a: 'to',
  Reenviar: 'Send again',
  Reenviado: 'Sent again',
  'Le llega de nuevo el aviso y el mail': 'They get the notice and the email again',
  'Cancelar la invitación': 'Cancel the invitation',

  // People of the atlas
  'No se pudieron cargar los vínculos del Atlas.': 'The links of the Atlas could not be loaded.',
  'Personas de tu Atlas': 'People of your Atlas',
  '1 vinculada': '1 linked',
  vinculadas: 'linked',
  'Te vincularon': 'Linked to you',
  '1 vínculo': '1 link',
  vínculos: 'links',
  'Ninguna persona de tu Atlas está vinculada': 'Nobody of your Atlas is linked',
  'Vincular una persona del Atlas a su cuenta de Quorvanelle le deja ver las tareas y documentos asociados a esa persona. Se hace desde la ficha de la persona en el Atlas.':
    'Linking a person of the Atlas to their Quorvanelle account lets them see the tasks and documents that belong to that person. You do it from the person in the Atlas.',
  'Nadie te vinculó en su Atlas': 'Nobody linked you in their Atlas',
  'Si alguien te vincula a una persona de su Atlas, ves acá de quién es, desde qué espacio, y lo aceptás o lo rechazás.':
    'If somebody links you to a person of their Atlas, you see here whose it is and from which workspace, and accept or decline.',
  'Te vinculó como': 'Linked you as',
  Desvincular: 'Unlink',
  Desvincularme: 'Unlink me',
};
