export default {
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
  'Grabar acá con el micrófono': 'Record here with the microphone',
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
  'Pegá acá la conversación (⌘V) y creo el recap con eso.':
    "Paste the conversation here (⌘V) and I'll make the recap from it.",
  'Procesando audio...': 'Processing audio...',
  'Silenciar mic': 'Mute mic',
  'Sin traducir': "Don't translate",
  Resumen: 'Summary',
  Minimizar: 'Minimise',
  Sistema: 'System',
  'Traducir al inglés': 'Translate to English',
  'Transcribiendo fragmento...': 'Transcribing a piece...',
  Transcripción: 'Transcript',
};
