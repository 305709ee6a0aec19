export default {
  'Compartir documento': 'Share document',
  'Compartir recap': 'Share recap',
  'Compartir tablero': 'Share board',
  'Invitar a otros': 'Invite others',
  'Pedile que cree la suya en {{address}} y después invitala.':
    'Ask them to create theirs at {{address}}, then invite them.',
  Documento: 'Document',
  Recap: 'Recap',
  Listo: 'Done',
  'Propietario:': 'Owner:',
  'Te lo compartieron: podés sumar gente, no publicarlo.':
    'It was shared with you: you can add people, not publish it.',
  'Cargando…': 'Loading…',

  // People
  'Se sumó {{email}}': 'Added {{email}}',
  Colaboradores: 'Collaborators',
  'EN VIVO': 'LIVE',
  'Invitá a usuarios de Quorvanelle a editar este documento con vos, en tiempo real.':
    'Invite Quorvanelle users to edit this document with you, in real time.',
  'Invitá a usuarios de Quorvanelle a editar el resumen y las notas de este recap con vos, en tiempo real.':
    'Invite Quorvanelle users to edit the summary and notes of this recap with you, in real time.',
  'Este documento te llega por un team o sólo para ver: para sumar gente, pedíselo a quien te lo compartió.':
    'This document reaches you through a team or for viewing only: to add people, ask whoever shared it with you.',
  'Este recap te llega por un team o sólo para ver: para sumar gente, pedíselo a quien te lo compartió.':
    'This recap reaches you through a team or for viewing only: to add people, ask whoever shared it with you.',
  'Le sacaste el acceso directo, pero lo sigue viendo por un team. Sacalo del team o sacá el documento del team.':
    'You took their direct access away, but they still see it through a team. Take them out of the team, or the document out of it.',
  'Le sacaste el acceso directo, pero lo sigue viendo por un team. Sacalo del team o sacá el recap del team.':
    'You took their direct access away, but they still see it through a team. Take them out of the team, or the recap out of it.',
  'Email de la persona': "The person's email address",
  Invitar: 'Invite',
  'Cambiar permiso (Editar / Ver)': 'Change what they may do (edit / view)',
  'ana@empresa.com': 'ana@example.com',
  'Ingresá un email válido (ej: {{email}}).': 'Enter a valid email address (such as {{email}}).',
  'Incluir sub-documentos (todo el árbol)': 'Include sub-documents (the whole tree)',
  'También le llega por un team: revocar acá le saca sólo lo directo':
    'It also reaches them through a team: taking it away here only ends the direct share',
  Quitar: 'Remove',
  'Acceso revocado a': 'Access taken back from',
  'No se pudo quitar': 'Could not be removed',
  'No se pudo compartir': 'Could not be shared',
  'No se pudo cambiar el permiso': 'What they may do could not be changed',
  'No se pudo cargar la lista': 'The list could not be loaded',

  // What somebody may do
  Editar: 'Edit',
  Ver: 'View',
  'Sólo lectura': 'Read-only',
  'Puede editar las tareas': 'Can edit the tasks',
  'Sólo lectura — click para que pueda editar': 'Read-only — click to let them edit',
  'Puede editar — click para dejarlo en sólo lectura': 'Can edit — click to make it read-only',

  // The public page
  'Enlace público': 'Public link',
  'Cualquiera con el link puede verlo (solo lectura).':
    'Anybody with the link can see it (read-only).',
  'Generá un link para que cualquiera lo vea en modo solo lectura.':
    'Make a link so that anybody can see it, read-only.',
  'Compartir sub-documentos': 'Share sub-documents',
  'Copiar link': 'Copy link',
  Copiar: 'Copy',
  Copiado: 'Copied',
  'No se pudo cargar el estado de publicación': 'Could not find out whether it is published',
  'No se pudo publicar': 'Could not be published',
  'No se pudo hacer privado': 'Could not be made private',
  'No se pudo actualizar': 'Could not be updated',

  // Teams
  'Con un team': 'With a team',
  'Administrar teams': 'Manage teams',
  'Armar y administrar tus teams': 'Make and manage your teams',
  'Un team es un grupo de personas: compartís una vez y lo ven todos.':
    'A team is a group of people: you share once and everybody sees it.',
  'Crear un team': 'Create a team',
  'Elegí un team…': 'Choose a team…',
  '1 persona': '1 person',
  personas: 'people',
  'El team puede editar': 'The team can edit',
  'El team sólo lo ve': 'The team can only view it',
  Compartir: 'Share',
  'Pueden editar': 'They can edit',
  'Es el team de otra persona: lo podés sacar, no cambiarle el permiso':
    "It is somebody else's team: you can remove it, not change what it may do",
  'Dejar de compartir con este team': 'Stop sharing with this team',
  'Ya no está compartido con': 'No longer shared with',
  'No se pudo preparar para compartir.': 'Could not be made ready for sharing.',
  'Entiendo: compartir igual todas las tareas del espacio con el team':
    'I understand: share all tasks of the workspace with the team anyway',
  'Entiendo: compartir también las tareas de ClickUp/Jira con el team':
    'I understand: share the ClickUp/Jira tasks with the team too',

  // Boards
  'Quien lo reciba va a ver las tareas que cumplan estas condiciones —y sólo ésas— en el espacio suyo que elija. Es una regla, no una foto: lo que entre después también lo va a ver.':
    'Whoever gets it will see the tasks that meet these conditions — and only those — in the workspace of their choice. It is a rule, not a snapshot: they will see what comes in later too.',
  'Este tablero todavía no se puede compartir: sin condiciones mostraría TODAS las tareas del espacio. Agregale al menos una condición desde «Administrar tableros».':
    "This board can't be shared yet: without conditions it would show ALL tasks of the workspace. Add at least one condition in “Manage boards”.",
  'Igual quiero compartirlo así: entiendo que la otra persona va a ver TODAS las tareas del espacio, sin filtro.':
    'I want to share it like this anyway: I understand that the other person will see ALL tasks of the workspace, unfiltered.',
  'email de la persona': "the person's email",
  'Primero confirmá lo de ClickUp/Jira de arriba': 'First confirm the ClickUp/Jira part above',
  'No se pudo cargar.': 'Could not be loaded.',
  'Lo ven': 'Seen by',
  'Ya lo puso en un espacio suyo': 'Has placed it in a workspace of theirs',
  'sin aceptar': 'not accepted',
  'Dejar de compartir con esta persona': 'Stop sharing with this person',

  // What lives in other tools
  'Las tareas de ClickUp y Jira no se incluyen en este tablero.':
    'ClickUp and Jira tasks are not included in this board.',
  Incluirlas: 'Include them',
  'Este tablero trae tareas de {{herramientas}}': 'This board brings tasks from {{herramientas}}',
  'Hoy entran {{cuantas}}.': 'Today that is {{cuantas}}.',
  '{{n}} de ClickUp': '{{n}} from ClickUp',
  '{{n}} de Jira': '{{n}} from Jira',
  'Y sus condiciones usan {{lista}}, así que las tareas nuevas de ahí van a entrar solas.':
    'And its conditions use {{lista}}, so new tasks from there will come in by themselves.',
  'Quienes lo reciban las van a ver. No las pueden editar —aunque sean editores— salvo que conecten su propia cuenta de {{herramientas}} y tengan permiso sobre esa tarea allá. Así nadie cambia nada en tu {{herramientas}} con tu cuenta.':
    "Whoever gets it will see them. They can't edit them — even as editors — unless they connect their own {{herramientas}} account and may change that task there. That way nobody changes anything in your {{herramientas}} with your account.",
  'Este tablero ya está compartido y esto apareció después.':
    'This board is shared already, and this appeared later.',
  Entendido: 'Got it',
  'Entiendo: quiero compartirlas así.': 'I understand: I want to share them like this.',
  'No incluir tareas de ClickUp ni Jira en este tablero':
    "Don't include ClickUp or Jira tasks in this board",
};
