export default {
  'Reportar un bug': 'Report a bug',
  'Contanos qué pasó. La app junta sola todo el contexto técnico —consola, requests, versión, dispositivo— y lo manda con el reporte.':
    'Tell us what happened. The app gathers all the technical context by itself (console, requests, version, device) and sends it with the report.',

  'Tipo de reporte': 'Kind of report',
  'Algo no funciona': "Something doesn't work",
  'Una idea': 'An idea',
  'Una consulta': 'A question',
  'En una línea, ¿qué pasó?': 'In one line, what happened?',
  'Ej: al cerrar el día, las tareas de ayer se duplican':
    "E.g. closing the day duplicates yesterday's tasks",
  'Ej: poder arrastrar una tarea al calendario': 'E.g. dragging a task onto the calendar',

  '¿Cuánto te afecta?': 'How much does it affect you?',
  'Me bloquea': 'It blocks me',
  'No puedo seguir trabajando': "I can't go on working",
  'Molesta mucho': 'Very annoying',
  'Hay que dar mil vueltas': "There's a slow workaround",
  Molesta: 'Annoying',
  'Se puede convivir': 'I can live with it',
  Detalle: 'Detail',
  'Cosmético o menor': 'Cosmetic or minor',

  '¿En qué parte?': 'Where?',
  'No sé / otra': "I don't know / other",
  'Nota del día': 'Daily note',
  'Recaps y reuniones': 'Recaps and meetings',
  'Momentum y reportes': 'Momentum and reports',
  'Chat e IA': 'Chat and AI',
  Búsqueda: 'Search',
  'Integraciones (WhatsApp, MCP…)': 'Integrations (WhatsApp, MCP…)',
  'Mi cuenta': 'My account',
  'App móvil': 'Mobile app',
  'App de escritorio': 'Desktop app',

  'Contalo con tus palabras': 'Tell it in your own words',
  'Todo lo que se te ocurra. No hace falta que sea prolijo.':
    "Anything that comes to mind. It doesn't have to be tidy.",
  '¿Cómo lo volvemos a ver?': 'How can we see it again?',
  'Los pasos que hiciste, aunque sean obvios. Es lo que más ayuda.':
    'The steps you took, even the obvious ones. They help the most.',
  'Esperabas que…': 'You expected…',
  'Pero pasó que…': 'But what happened was…',

  Capturas: 'Screenshots',
  '(opcional — también podés pegarlas con Ctrl+V)':
    '(optional, you can also paste them with Ctrl+V)',
  Subir: 'Upload',
  'Quitar {{nombre}}': 'Remove {{nombre}}',
  'Máximo {n} adjuntos.': 'At most {n} attachments.',
  'Sólo imágenes o archivos de texto.': 'Only images or text files.',
  'No se pudo leer un archivo.': "A file couldn't be read.",

  'Adjuntar el diagnóstico técnico': 'Attach the technical diagnostics',
  'La consola del navegador, los requests que fallaron, por dónde navegaste, qué apretaste, la versión, el dispositivo y los tiempos de esta sesión. Sin esto, casi ningún bug se puede reproducir. Las contraseñas y los tokens se borran antes de salir de tu equipo.':
    'The browser console, the requests that failed, where you went, what you pressed, the version, the device and the timings of this session. Without it, hardly any bug can be reproduced. Passwords and tokens are removed before they leave your computer.',
  'Ver exactamente lo que se envía': 'See exactly what is sent',
  'Ocultar lo que se envía': 'Hide what is sent',
  'Juntando…': 'Gathering…',

  'Enviar reporte': 'Send report',
  'Enviando…': 'Sending…',
  'No se pudo enviar el reporte.': "The report couldn't be sent.",
  'Reporte enviado': 'Report sent',
  'Lo tenemos con todo el contexto técnico de tu sesión. Vamos a mirarlo.':
    'We have it, with all the technical context of your session. We will look into it.',
  'Reporte guardado': 'Report saved',
  'Quedó guardado y lo vamos a ver, aunque no se pudo crear el ticket automáticamente. No hace falta que lo mandes de nuevo.':
    "It is saved and we will see it, although the ticket couldn't be created automatically. There is no need to send it again.",
  'Reportar otra cosa': 'Report something else',
};
