export default {
  Notificaciones: 'Notifications',
  Avisos: 'Notices',
  'Avisos en este dispositivo': 'Notices on this device',
  'Te llegan como notificación de la app si la tenés instalada, y si no por el chat o por mail. Podés apagar los que no quieras.':
    "They come as a notification of the app if you have it installed, otherwise by chat or email. Turn off those you don't want.",
  'El sistema te preguntó si Quorvanelle puede mandarte avisos: contestá ese cartel.':
    'The system asked whether Quorvanelle may send you notices: answer it there.',
  'Recordatorios, reuniones y tareas, aunque no tengas Quorvanelle a la vista.':
    "Reminders, meetings and tasks, even when Quorvanelle isn't in sight.",
  Activados: 'On',
  'Activando…': 'Turning on…',
  'Abrir ajustes': 'Open settings',
  'Volver a probar': 'Try again',
  'Probando…': 'Trying…',
  Activar: 'Turn on',
  'macOS los tiene apagados. Se prenden en Ajustes del Sistema → Notificaciones → Quorvanelle.':
    'macOS has them off. Turn them on in System Settings → Notifications → Quorvanelle.',
  'Windows los tiene apagados. Se prenden en Configuración → Notificaciones → Quorvanelle.':
    'Windows has them off. Turn them on in Settings → Notifications → Quorvanelle.',
  'Están bloqueados. Se prenden desde los ajustes del aparato.':
    "They're blocked. The device's settings turn them on.",
  'El navegador los tiene bloqueados. Se prenden desde el candado de la barra de direcciones.':
    'The browser blocks them. Turn them on from the padlock in the address bar.',

  'Los avisos de macOS están permitidos: te llegan también cuando la app no está a la vista.':
    "macOS lets notices through: you get them also when the app isn't in sight.",
  'macOS tiene apagados los avisos de Quorvanelle: te llegan a la campanita pero no a la pantalla. Prendelos en Ajustes del Sistema → Notificaciones → Quorvanelle.':
    "macOS has Quorvanelle's notices off: they reach the bell but not the screen. Turn them on in System Settings → Notifications → Quorvanelle.",
  'Abrir Ajustes de macOS': 'Open macOS Settings',
  'Permitir avisos de macOS': 'Allow macOS notices',
  'Los avisos de Windows están permitidos: te llegan también cuando la app no está a la vista.':
    "Windows lets notices through: you get them also when the app isn't in sight.",
  'Windows tiene apagados los avisos de Quorvanelle: te llegan a la campanita pero no a la pantalla. Prendelos en Configuración → Notificaciones → Quorvanelle.':
    "Windows has Quorvanelle's notices off: they reach the bell but not the screen. Turn them on in Settings → Notifications → Quorvanelle.",
  'Abrir Configuración de Windows': 'Open Windows Settings',
  'Permitir avisos de Windows': 'Allow Windows notices',
  'El sistema te preguntó si Quorvanelle puede mandarte avisos. Contestá ese cartel y volvé a probar.':
    'The system asked whether Quorvanelle may send you notices. Answer it and try again.',
  'Para que los avisos te lleguen también cuando la app no está a la vista, el sistema tiene que permitirlos.':
    "For notices to reach you also when the app isn't in sight, the system has to allow them.",

  'Este dispositivo tiene las notificaciones apagadas. Se prenden en Ajustes de iOS → Quorvanelle → Notificaciones; desde acá el sistema ya no vuelve a preguntar.':
    "This device has notifications off. Turn them on in iOS Settings → Quorvanelle → Notifications; the system won't ask again from here.",
  'Todavía no diste permiso para notificaciones en este dispositivo. El sistema lo pregunta una sola vez.':
    "You haven't allowed notifications on this device yet. The system asks only once.",
  'Permitir notificaciones': 'Allow notifications',
  'Pidiendo…': 'Asking…',

  Recordatorios: 'Reminders',
  'Cuando llega la hora de algo que pediste que te recuerde':
    'When the time comes for something you asked to be reminded of',
  'Recaps listos': 'Recaps ready',
  'Cuando termina de resumirse un audio que reenviaste':
    'When a recording you sent has been summarized',
  'Tareas nuevas': 'New tasks',
  'Cuando alguien te asigna una tarea': 'When somebody gives you a task',
  'No se pudo guardar.': "It couldn't be saved.",
  Compartidos: 'Shared',
  'Cuando te comparten un documento, un recap o una persona':
    'When a document, a recap or a person is shared with you',
  'Eventos del calendario': 'Calendar events',
  'Diez minutos antes de que empiece cada evento con hora':
    'Ten minutes before each event that has a time',
  'Aviso por defecto': 'Default notice',
  'Sin aviso': 'No notice',
  'Los eventos no te van a avisar nada.': "Events won't tell you anything.",
  'Es el aviso por defecto: cada evento puede pedir otra cosa desde su ficha.':
    'This is the default: each event can ask for something else on its own card.',

  'Informe «Vos» por mail': '“You” report by email',
  'Mejora continua, cada tantos días: cómo sos, qué mejoraste y en qué trabajar. Lo saca de tus reuniones: necesita tu huella de voz y al menos dos con tu voz.':
    'Getting better, every so many days: how you are, what you improved and what to work on. It comes from your meetings: it needs your voice print and at least two with your voice.',
  Cada: 'Every',
  '{{n}} días': '{{n}} days',
  'Mandámelo ahora': 'Send it now',
  'Armando… (tarda un minuto)': 'Writing it… (takes a minute)',
  'Listo, te llegó a {{mail}}.': 'Done: it went to {{mail}}.',
  'tu mail': 'your email',
  'No se pudo armar.': "It couldn't be written.",

  'En esta computadora': 'On this computer',
  'Avisarme cuando empiece una llamada': 'Tell me when a call begins',
  'Cuando detecta que arrancó una llamada te ofrece grabar el recap. Vale sólo para esta computadora.':
    'When it notices that a call has begun, it offers to record the recap. For this computer only.',

  'Código QR para descargar la app': 'QR code to download the app',
  'Llevate Quorvanelle al teléfono': 'Take Quorvanelle with you on your phone',
  'Con la app instalada vas a estar mucho mejor notificado. Escaneá el código o entrá a':
    'With the app you will be told much sooner. Scan the code or go to',

  'Esto se configura desde la web': 'This is set up on the web',
  'WhatsApp y Telegram se vinculan desde la web': 'WhatsApp and Telegram are linked on the web',
  'Las integraciones se configuran desde la web': 'Integrations are set up on the web',
  'Entrá a {{lugar}} desde una computadora para conectarlo. Una vez conectado funciona acá igual.':
    'Go to {{lugar}} on a computer to connect it. Once connected, it works here all the same.',
};
