/**
 * Pairs the Spanish texts of the settings screens with their English, keyed by the Spanish text
 * itself, so rewording a source text means changing its key here too. Names in double braces, such
 * as `{{nombre}}` and `{{metodo}}`, are places to fill in and must be spelled alike on both sides.
 * TypeScript refuses the same key twice in one object literal, so a text needed in two places
 * shares one entry. "El servidor no devolvió el token" is the error that `useTokens` throws when
 * creating a token returns nothing, although it stands here and not with the connection texts.
 */
export default {
  'Borrando…': 'Deleting…',
  'Borrar mi voz': 'Delete my voice',
  'La grabaste desde el teléfono. La compu usa esa misma voz: no hace falta grabarla de nuevo.':
    'You recorded it on your phone. The computer uses the same voice: there is no need to record it again.',
  'Leé cinco frases en voz alta y la app aprende a reconocer tu voz. En tus recaps, lo que digas vos queda marcado como «Yo», y lo que te comprometés a hacer queda a tu nombre; lo que le pedís a otro, no.':
    'Read five sentences aloud and the app learns to recognize your voice. In your recaps, what you say is marked “Yo”, and what you commit to is put down in your name; what you ask of others is not.',
  'Registrar mi voz': 'Enroll my voice',
  'Todavía no registraste tu voz.': "You haven't enrolled your voice yet.",
  'Tu voz': 'Your voice',
  'Tu voz está registrada': 'Your voice is enrolled',
  'Volver a grabar mi voz': 'Record my voice again',
  '¿Borrar tu voz? Tus próximos recaps dejan de marcar lo que decís vos. Los que ya están no cambian.':
    'Delete your voice? Your next recaps will no longer mark what you say. Those that exist stay as they are.',
  'Exportar todos mis datos': 'Export all my data',
  'Un ZIP con todo: documentos en Markdown y JSON, tareas, reuniones, conocimiento y los enlaces a tus archivos. Sin pedirlo por correo.':
    'A ZIP with everything: documents as Markdown and JSON, tasks, meetings, knowledge and the links to your files. No need to ask for it by mail.',
  'Descargar ZIP': 'Download ZIP',
  'Preparando…': 'Preparing…',
  'No se pudo exportar': 'The export failed',
  'Ya exportaste hace poco. Probá más tarde.': 'You exported a short while ago. Try again later.',
  'Quién puede entrar a tu cuenta, cómo llevarte tus datos y cómo irte del todo.':
    'Who can get into your account, how to take your data along, and how to leave for good.',
  Perfil: 'Profile',
  'Apariencia e idioma': 'Look and language',
  Storage: 'Storage',
  Admin: 'Admin',
  'Beta tester': 'Beta tester',
  Seguridad: 'Security',
  Apariencia: 'Appearance',
  'Idioma de la aplicación': 'Language of the application',
  'Borra tu perfil, tus espacios de trabajo y todos tus archivos de forma permanente. No se puede deshacer.':
    'Deletes your profile, your workspaces and all your files for good. This can’t be undone.',
  Nombre: 'Name',
  'Nombre y apellido': 'First and last name',
  'Sin completar': 'Not filled in',
  Editar: 'Edit',
  Apellido: 'Last name',
  'Aceptar cambios': 'Accept changes',
  Guardado: 'Saved',
  'Cuándo rendís y cómo es tu día (tu cronotipo). Lo usa el planificador para poner lo difícil en tu pico, tu retrato del Atlas lo cruza con tu Eneagrama y el informe «Vos» lo tiene en cuenta.':
    'When you do your best work and what your day is like (your chronotype). The planner uses it to put the hard things in your peak, your portrait in the Atlas sets it against your Enneagram, and the “You” report takes it into account.',
  'Todavía no configuraste tu energía.': "You haven't set up your energy yet.",
  'Rendís mejor': 'At your best',
  Jornada: 'Workday',
  'Ajustar mi energía': 'Adjust my energy',
  'Configurar mi energía': 'Set up my energy',

  'Editar Workspace': 'Edit workspace',
  General: 'General',
  'Lo cambia quien administra el workspace.': 'Whoever administers the workspace changes this.',
  'Ej: Mi Equipo': 'E.g.: My team',
  '¿Para qué lo usás?': 'What do you use it for?',
  Guardar: 'Save',
  'Define qué estilos de resumen se ofrecen al generar un recap.':
    'It decides which styles are offered when a recap is summarized.',
  'Daily Notes': 'Daily Notes',
  'Ocultar los fines de semana': 'Hide weekends',
  'Los sábados y domingos no aparecen en la lista de días (el de hoy siempre se muestra, aunque caiga fin de semana).':
    'Saturdays and Sundays are left out of the list of days (today is always shown, even at a weekend).',

  Activada: 'On',
  Desactivada: 'Off',
  'Google Analytics, para saber qué pantallas se usan. No hay publicidad ni seguimiento entre sitios, y la aplicación funciona igual si lo desactivás.':
    'Google Analytics, to learn which screens are used. There is no advertising and no cross-site tracking, and the application works just the same if you turn it off.',

  'El servidor no devolvió el token': 'The server returned no token',

  'Pomodoro (menu bar)': 'Pomodoro (menu bar)',
  'Duración del foco y del descanso, en minutos. Los mismos valen en la app del teléfono.':
    'How long focus and break last, in minutes. The same hold in the phone app.',
  'Check-in en el descanso': 'Check-in during breaks',
  'Sonido del Pomodoro': 'Pomodoro sound',
  'Al terminar cada bloque y cada descanso, en este dispositivo.':
    'At the end of each block and each break, on this device.',
  'Una consigna corta de diez segundos para sacar la vista de la pantalla. No mide nada ni lleva racha.':
    'A short prompt of ten seconds to take your eyes off the screen. It measures nothing and keeps no streak.',

  Mensajería: 'Messaging',
  'Tus chats': 'Your chats',
  'Mandale un mensaje al bot y queda en tu nota del día. También podés crear tasks, ver lo que vence hoy, buscar en tu workspace y preguntarle al asistente.':
    'Send the bot a message and it lands in your daily note. You can also create tasks, see what is due today, search your workspace and ask the assistant.',
  'No se pudo cargar el estado de tus chats.': 'The state of your chats could not be loaded.',
  'Algo salió mal.': 'Something went wrong.',
  'Escribile al bot': 'Write to the bot',
  'Cualquier texto → se guarda en tu nota de hoy': 'Any text → is saved in today’s note',
  'tarea mandar la propuesta a Acme viernes': 'task send the proposal to Acme Friday',
  'hoy · pendientes · buscar contrato Acme · recap':
    'today · pending · search Acme contract · recap',
  '? ¿en qué quedamos con Acme? → le pregunta al asistente':
    '? what did we agree with Acme? → asks the assistant',
  'Este canal todavía no está configurado en el servidor. Volvé cuando esté listo.':
    'This channel isn’t set up on the server yet. Come back when it is ready.',
  Vinculado: 'Linked',
  Desvincular: 'Unlink',
  'Dónde escribe': 'Where it writes',
  'Las notas, las tasks y lo que haga el asistente van acá.':
    'Notes, tasks and whatever the assistant makes go here.',
  'Dónde puede consultar': 'Where it can look',
  'Todos mis workspaces': 'All my workspaces',
  '(donde escribe)': '(where it writes)',
  'Alcance de hoy, pendientes, buscar y recap.':
    'What today, pending, search and recap look through.',
  'Escribile al bot cualquier cosa. Te contesta con un código de 6 números.':
    'Write anything to the bot. It answers with a 6-digit code.',
  Abrir: 'Open',
  'O abrilo a mano:': 'Or open it by hand:',
  'Pegá acá el código que te contestó.': 'Paste the code it answered with here.',
  '¿Es tu chat «{{nombre}}»?': 'Is “{{nombre}}” your chat?',
  'Quien escribe en ese chat va a poder leer y cambiar lo de tu workspace. Vinculalo sólo si el código te lo dio el bot a vos.':
    'Whoever writes in that chat will be able to read and change what is in your workspace. Link it only if the bot gave the code to you.',
  'Es mío: vincular': 'It is mine: link it',
  'Pedir {{metodo}} al abrir': 'Ask for {{metodo}} when opening',
  'Bloquea la app al volver de segundo plano. Sirve para que alguien que agarra el aparato desbloqueado no entre a tus notas.':
    'Locks the app when it comes back from the background, so that whoever picks up the unlocked device cannot get to your notes.',
};
