export default {
  'alias:': 'alias:',
  'Escribí «yo» en el Diario y queda tu nombre. Tu voz en los recaps también la asocia.':
    'Write “yo” in the Daily and your name takes its place. Your voice in recaps leads to it, too.',
  'Sos vos · el nombre se cambia en tu perfil': 'This is you · the name is changed in your profile',
  'No confirmada · la supuso el Atlas': 'Unconfirmed · the Atlas supposed it',
  'Voz registrada — se reconoce en las grabaciones':
    'Registered voice — it is recognized in recordings',
  'Borrar la huella de voz': 'Delete the voiceprint',
  '¿Borrar la huella de voz de "{{nombre}}"? Se dejará de reconocer su voz en las grabaciones (útil si empezó a asociar mal).':
    'Delete the voiceprint of "{{nombre}}"? Their voice will no longer be recognized in recordings (useful if it began to match the wrong person).',
  'Etiqueta sincronizada con ClickUp — solo lectura. Desconectá la integración para editarla.':
    'Tag synced with ClickUp — read only. Disconnect the integration to edit it.',
  'Sincronizada con Jira — solo lectura: se cambia en Jira. Apagá el proyecto o desconectá Jira para editarla.':
    'Synced with Jira — read only: it is changed in Jira. Turn the project off or disconnect Jira to edit it.',
  'Solo lectura (ClickUp)': 'Read only (ClickUp)',
  'Solo lectura (Jira)': 'Read only (Jira)',
  'Cambiar el tipo': 'Change the type',
  'Renombrar etiqueta (propaga a todos los daily notes)':
    'Rename the tag (in all daily notes, too)',
  'Mergear con otra etiqueta': 'Merge with another tag',
  'Ver la wiki de esta entidad': 'See this entity’s wiki',
  'Generar la wiki de esta entidad': 'Write this entity’s wiki',
  '¿Cuál es «{{n}}»? Elegí la entidad; su nombre le queda como alias':
    'Which one is “{{n}}”? Choose the entity; the name stays as its alias',
  'Mergear «{{n}}» dentro de… — elegí la etiqueta destino':
    'Merge “{{n}}” into… — choose the target tag',
  'Al fundirla pasa a ser de este tipo': 'Merged, it becomes of this type',
  'Mergear etiqueta': 'Merge tag',
  'Mergear en': 'Merge into',
  'se va a': 'will be',
  eliminar: 'deleted',
  'y sus datos, relaciones y menciones se fusionan dentro de':
    'and its data, relations and mentions are merged into',
  'Vincular a un usuario': 'Link to a user',
  '¿Qué es «{{n}}»?': 'What is “{{n}}”?',
  'Sus tareas pasan al grupo del tipo nuevo, y deja de ser responsable de las que tenía.':
    'Their tasks move to the group of the new type, and they are no longer responsible for those they had.',
  'Sus tareas pasan al grupo del tipo nuevo.': 'Its tasks move to the group of the new type.',
  'Esta entidad todavía no es real: nadie la creó ni la confirmó. El Atlas la supuso porque el nombre apareció en':
    'This entity isn’t real yet: nobody created or confirmed it. The Atlas supposed it because the name appeared in',
  'menciones sueltas. ¿Qué es?': 'loose mentions. What is it?',
  'Hacerla real': 'Make it real',
  'Es una que ya existe…': 'It is one that exists already…',
  '¿Es…?': 'Is it…?',
  'se habla de lo mismo': 'they are talked about alike',
  'nombre parecido y se habla de lo mismo': 'similar name, and they are talked about alike',
  'Vincular usuario': 'Link user',
  'No se pudo desvincular': 'Couldn’t unlink them',
  'Desvinculado «{{nombre}}»': '“{{nombre}}” unlinked',
  'Invitación pendiente de aceptación': 'Invitation waiting to be accepted',
  '✓ Aceptado — comparte las tareas y 1 documento asociado':
    '✓ Accepted — shares the tasks and 1 linked document',
  '✓ Aceptado — comparte las tareas y {{n}} documentos asociados':
    '✓ Accepted — shares the tasks and {{n}} linked documents',
  'Vinculá esta persona a un usuario de Quorvanelle. Cuando acepte, las tareas y documentos asociados a esta persona se comparten con esa cuenta.':
    'Link this person to a user of Quorvanelle. Once they accept, the tasks and documents tied to this person are shared with that account.',
  Vincular: 'Link',
  'Sus documentos: solo lectura': 'Their documents: read only',
  'Sus documentos: puede editar': 'Their documents: may edit',
  '— usuario registrado': '— registered user',
  'Ese email no es un usuario registrado.': 'That email isn’t a registered user.',
};
