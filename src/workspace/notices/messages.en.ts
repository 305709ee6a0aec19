export default {
  'La grabación se cortó a las {{h}}: está todo lo que se dijo hasta ahí':
    'The recording broke off at {{h}}: everything said until then is there',
  'Registrá tu voz y el recap analiza tu parte': 'Enroll your voice to review your part',
  'Con tu voz registrada, los próximos recaps marcan lo que decís vos, te dejan a tu nombre lo que te comprometés y suman la pestaña «Vos»: cómo te fue y en qué mejorar.':
    'With your voice enrolled, your next recaps mark what you say, put what you commit to under your name, and add the “You” tab: how you did and what to improve.',
  'Ver cómo': 'See how',
  Expandir: 'Expand',
  'Grabando…': 'Recording…',
  'Finalizando…': 'Finishing…',

  Reunión: 'Meeting',
  'Generando resumen…': 'Writing summary…',
  'Completando la transcripción…': 'Completing the transcript…',
  'Transcripción completa': 'Transcript complete',
  'Falta una parte de la transcripción: se completa sola más tarde':
    'Part of the transcript is missing: it will be completed later by itself',
  'Resumen listo': 'Summary ready',
  'No se pudo generar el resumen': "The summary couldn't be written",
  'Generando contenido…': 'Writing content…',
  'Contenido listo': 'Content ready',
  'No se pudo generar el contenido': "The content couldn't be written",
  'Generando reporte…': 'Writing report…',
  'Digest listo': 'Digest ready',
  'No se pudo generar el reporte': "The report couldn't be written",
  'Procesando imagen…': 'Processing image…',
  'Documento listo': 'Document ready',
  'Documento listo, sin el texto de la foto': 'Document ready, without the words of the photo',
  'No se pudo procesar la imagen': "The image couldn't be processed",

  '¿Tenés la app de escritorio?': 'Do you have the desktop app?',
  'Abrir en la app': 'Open in the app',

  'Sin crédito en OpenRouter — las funciones de IA no están disponibles. Recargá saldo en':
    'No credit left at OpenRouter — the AI features are unavailable. Top up at',

  Descargando: 'Downloading',
  lista: 'is ready',
  Reiniciar: 'Restart',
  'Nueva versión': 'New version',
  Descargar: 'Download',
  'Queda en el menú de tu usuario': 'It stays in your user menu',
  'Bajando la actualización': 'Downloading the update',
  'Actualizar y reiniciar': 'Update and restart',
  'Hay una versión nueva': 'There is a new version',
  'Se instala y la app se abre de nuevo sola': 'It installs itself and the app opens again',
  'Hay una grabación en curso. Si reiniciás ahora, se corta y el resto de la reunión no se transcribe. ¿Reiniciar igual?':
    'A recording is running. If you restart now, it is cut off and the rest of the meeting is not transcribed. Restart anyway?',
  'Para que se actualice sola, mové Quorvanelle a Aplicaciones':
    'Move Quorvanelle to Applications so that it can update itself',
  'No se pudo instalar sola: bajala e instalala a mano':
    "It couldn't install itself: download it and install it by hand",
  'No se instaló: la descarga no venía firmada por Quorvanelle':
    "It wasn't installed: the download wasn't signed by Quorvanelle",
  'La descarga llegó incompleta: bajala de nuevo': 'The download arrived incomplete: get it again',
  'No hay lugar en el disco para la actualización': 'There is no room on the disk for the update',
  'Se baja del sitio y se instala a mano': 'Downloaded from the site and installed by hand',

  'Captura de pantalla': 'Screenshot',
  '¿Dónde la guardo?': 'Where shall I keep it?',
  Título: 'Title',
  'Guardar en': 'Save in',
  Clip: 'Clip',
  'Lo que dice y la captura': 'What it says and the screenshot',
  Archivo: 'File',
  'La imagen, en Archivos': 'The image, in Files',
  Documento: 'Document',
  'La imagen y el texto, para editar': 'The image and the text, to edit',
  'Leyendo el texto de la captura…': 'Reading the text of the screenshot…',
  'Guardada como {{que}}.': 'Saved as a {{que}}.',
  Ver: 'View',
  Listo: 'Done',
  'No se pudo guardar': "It couldn't be saved",
};
