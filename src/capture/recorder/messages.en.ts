export default {
  'Revisá la grabación': 'Check the recording',
  'Sin conexión — la grabación continúa, y las palabras llegan cuando vuelva.':
    'Offline — the recording goes on, and the words follow once the connection is back.',
  '¿Terminar la grabación?': 'End the recording?',
  'El recap se escribe con lo que se dijo hasta acá.':
    'The recap is written from what was said so far.',
  'Terminar y guardar': 'End it and save',
  'Seguir grabando': 'Go on recording',
  'Abrir Ajustes del sistema': 'Open System Settings',
  'Analizando pantalla': 'Analyzing the screen',
  'Avisá a los demás que grabás.': 'Tell the others that you are recording.',
  'Avisá que estás grabando': 'Say that you are recording',
  Cambiar: 'Change',
  '↓ transcribiendo': '↓ transcribing',
  'Buscando ventanas…': 'Looking for windows…',
  'Cada ~30 segundos toma una captura de pantalla y la analiza con IA. Genera descripciones de lo que se está mostrando, que quedan sincronizadas con la transcripción de audio.':
    'Every ~30 seconds it takes a screenshot and has AI analyze it. The descriptions of what is shown are kept in step with the transcript.',
  'Después de darlo hay que cerrar y volver a abrir Quorvanelle.':
    'Once it is granted, close Quorvanelle and open it again.',
  'En muchos lugares todas las personas de una reunión tienen que saber que se graba, y estar de acuerdo. Avisarles te toca a vos.':
    'In many places everybody in a meeting has to know that it is recorded, and agree. It is up to you to tell them.',
  'en llamada': 'in a call',
  'En vivo': 'Live',
  'Las de otro escritorio se capturan igual, sin que tengas que ir hasta allá.':
    'Those on another desktop are captured as well, without your going there.',
  'macOS no nos deja ver las ventanas: falta el permiso de Grabación de pantalla. La pantalla completa sigue funcionando.':
    "macOS doesn't let us see the windows: the Screen Recording permission is missing. The whole screen still works.",
  'No aparece ninguna ventana abierta para elegir.': 'There is no open window to choose.',
  'No se ve esa ventana · mirando la pantalla': "That window isn't visible · looking at the screen",
  'otro escritorio': 'another desktop',
  'Pantalla compartida': 'Shared screen',
  'Pantalla completa': 'Whole screen',
  'Qué se mira': 'What is looked at',
  'Screen Comprensión': 'Screen comprehension',
  'Se arma al grabar compartiendo pantalla.':
    'It fills up when you record with your screen shared.',
  Términos: 'Terms',
  'Una ventana minimizada no se puede capturar: mientras esté así se graba la pantalla.':
    "A minimized window can't be captured: as long as it is, the screen is recorded.",
  'Ver los términos': 'See the terms',
  'Audio del sistema': 'System audio',
  'Capturá lo que suena en tu compu —Zoom, Meet, un video, una llamada— no solo tu micrófono. El browser solo puede grabar tu voz; la app graba la reunión entera.':
    'Capture what your computer plays —Zoom, Meet, a video, a call— and not just your microphone. The browser can only record your voice; the app records the whole meeting.',
  'Comprensión de pantalla': 'Screen understanding',
  'La app mira tu pantalla y entiende lo que estás viendo —slides, documentos, código, un dashboard— y lo suma al recap. Así el resumen tiene el contexto visual, no solo el audio.':
    'The app looks at your screen and understands what you see —slides, documents, code, a dashboard— and adds it to the recap. So the summary has what was shown, not just what was said.',
  'Pill flotante que te acompaña': 'A floating pill that stays with you',
  'Solo en la app de escritorio': 'Only in the desktop app',
  'Un compañero que flota sobre cualquier app: grabá, tomá notas y preguntale sin cambiar de ventana. Te sigue en todos lados mientras trabajás.':
    'A companion that floats over any app: record, take notes and ask it without leaving your window. It follows you everywhere while you work.',
  '¿Ya la tenés instalada? Abrí Quorvanelle desde la app y grabá desde ahí.':
    'Already installed? Open Quorvanelle from the app and record there.',
  'Ahora no · seguir en el navegador': 'Not now · stay in the browser',
  Audio: 'Audio',
  'Chat del portapapeles': 'Chat from the clipboard',
  'Configurar mi voz': 'Set up my voice',
  'Registrá tu voz y tus recaps van a marcar lo que decís vos, con las tareas que te llevás a tu nombre.':
    'Enroll your voice, and your recaps will mark what you say, with the tasks you take on in your name.',
  'Crear recap': 'Create recap',
  Detener: 'Stop',
  'El navegador no puede escuchar el audio de tu sistema ni ver tu pantalla. La app de Quorvanelle sí — y convierte tus reuniones en recaps con todo el contexto.':
    "The browser can't hear your system's audio or see your screen. The Quorvanelle app can — and it turns your meetings into recaps with all their context.",
  'El texto es muy corto para un recap. Copiá unas cuantas líneas más.':
    'The text is too short for a recap. Copy a few more lines.',
  Escuchando: 'Listening',
  'Estilo del resumen automático': 'Style of the automatic summary',
  'Extensión del resumen automático': 'Length of the automatic summary',
  'Finalizando transcripción...': 'Finishing the transcript...',
  'Grabar recaps vive en la app': 'Recording recaps lives in the app',
  'Guardado automáticamente': 'Saved automatically',
  Idioma: 'Language',
  'Iniciando…': 'Starting…',
  'Iniciá la grabación para transcribir.': 'Start recording to transcribe.',
  'Listo para grabar': 'Ready to record',
  'Mic silenciado': 'Mic muted',
  Micrófono: 'Microphone',
  '¿Grabar de nuevo?': 'Record again?',
  'La transcripción que está acá no se pudo guardar, y se pierde.':
    'The transcript that is here could not be saved, and will be lost.',
  'No se pudo copiar.': 'It could not be copied.',
  'No se pudo crear el recap desde el chat': 'The recap could not be created from the chat',
  Notas: 'Notes',
  'Nueva Reunión': 'New meeting',
  'Pegar una conversación copiada (WhatsApp, Teams, Meet) y convertirla en recap':
    'Paste a copied conversation (WhatsApp, Teams, Meet) and turn it into a recap',
  '¿Mandamos la propuesta hoy?': 'Do we send the proposal today?',
  'Sí, la reviso y sale a la tarde.': "Yes, I'll go over it and it leaves this afternoon.",
  'Pegá acá la conversación (⌘V) y creo el recap con eso.':
    "Paste the conversation here (⌘V) and I'll make the recap from it.",
  'Procesando audio...': 'Processing audio...',
  'Silenciar mic': 'Mute mic',
  'Sin traducir': "Don't translate",
  Resumen: 'Summary',
  Minimizar: 'Minimize',
  Sistema: 'System',
  'Traducir al inglés': 'Translate to English',
  'Transcribiendo fragmento...': 'Transcribing a piece...',
  Transcripción: 'Transcript',
};
