export default {
  'El servidor no responde. Revisá tu conexión y probá de nuevo.':
    'The server does not answer. Check your connection and try again.',
  Cómodo: 'Comfortable',

  '¿Descartar lo que escribiste?': 'Discard what you wrote?',
  Descartarlo: 'Discard it',
  'Seguir escribiendo': 'Go on writing',

  'esta sección': 'this section',
  'Algo falló en': 'Something went wrong in',
  'Error inesperado': 'Unexpected error',
  Reintentar: 'Try again',

  'Cargando workspace': 'Loading workspace',
  'Actualizando a la versión nueva': 'Updating to the new version',
  'No pudimos cargar la versión nueva': "We couldn't load the new version",
  'Actualizá para seguir. Si vuelve a pasar, cerrá la app y volvé a abrirla.':
    'Update to continue. If it happens again, close the app and open it again.',
  Actualizar: 'Update',

  'Mostrar la contraseña': 'Show password',
  'Ocultar la contraseña': 'Hide password',

  Cerrar: 'Close',
  'Buscar…': 'Search…',
  'Nada con ese nombre': 'Nothing by that name',
  'No hay nada para elegir': 'Nothing to choose from',
  'Elegir…': 'Choose…',
  Nuevo: 'New',
  'Crear nuevo': 'Create new',

  'Sin conexión a internet': 'No internet connection',
  'Quorvanelle necesita internet para sincronizar. Se reconecta sola apenas vuelva la señal.':
    'Quorvanelle needs the internet to sync. It reconnects by itself as soon as the signal is back.',

  'El servidor no responde. Lo que cambiaste se guarda apenas vuelva.':
    'The server isn’t answering. What you changed is saved as soon as it is back.',

  Hora: 'Hours',
  Minutos: 'Minutes',

  Claro: 'Light',
  Oscuro: 'Dark',
  Auto: 'Auto',
  'Variante oscura': 'Dark variant',
  Blue: 'Blue',
  Gray: 'Gray',
  Black: 'Black',
  'Se aplica y se guarda al instante.': 'Applied and saved right away.',
  Navegación: 'Navigation',
  Arriba: 'Top',
  'A la izquierda': 'On the left',
  'Las mismas secciones, en la barra de arriba o en una columna a la izquierda. Queda guardado en este dispositivo.':
    'The same sections, in the bar at the top or in a column on the left. Saved on this device.',
  'Tamaño de la interfaz': 'Interface size',
  'Escala toda la aplicación. Queda guardado en este dispositivo.':
    'Scales the whole application. Saved on this device.',
  ' por ciento, ': ' percent, ',
  'Más espacio': 'More space',
  '(predeterminado)': '(default)',
  'Texto más grande': 'Larger text',
  'Borrar búsqueda': 'Clear search',
  'Hay una grabación en curso. Si actualizás ahora, se corta y el resto de la reunión no se transcribe. ¿Actualizar igual?':
    'A recording is in progress. If you update now, it stops and the rest of the meeting is not transcribed. Update anyway?',
};
