/**
 * Pairs the Spanish texts of the devices screens with their English wording. The key is the whole
 * Spanish sentence, so rewording a text where it is passed to traducir means changing its key here
 * as well, down to accents, dots and capitals: "Nombre del Dispositivo" and "Nombre del
 * dispositivo" are two entries. Some keys aren't written at a traducir call at all: the sentence
 * about a browser without Bluetooth is thrown as an Error by chooseDevice, and the provisioning
 * hook translates the message it catches. Searching for traducir calls alone would therefore make
 * that entry look unused.
 */
export default {
  '+ Agregar Dispositivo': '+ Add Device',
  'Acceso Requerido': 'Sign-in required',
  'Agregar dispositivo': 'Add device',
  'Aún no tenés ningún dispositivo configurado': "You haven't set up any device yet",
  'Buscar red WiFi...': 'Search WiFi networks...',
  'Buscá y seleccioná tu dispositivo Bluetooth para comenzar la configuración.':
    'Find and select your Bluetooth device to begin the setup.',
  'Cargando dispositivos...': 'Loading devices...',
  'Cargando información del dispositivo...': 'Loading device information...',
  'Cerrando ventana en unos momentos...': 'Closing this window in a moment...',
  'Contraseña WiFi': 'WiFi password',
  'Editar nombre': 'Edit name',
  'Editar nombre del dispositivo': 'Edit device name',
  'Ej: Velmiro Mini': 'E.g. Velmiro Mini',
  'El dispositivo no pudo conectarse a la red con los datos proporcionados.':
    "The device couldn't join the network with those details.",
  'Eliminar dispositivo': 'Delete device',
  'En el dispositivo:': 'On the device:',
  'En tu cuenta:': 'In your account:',
  'Enviando configuración...': 'Sending settings...',
  'Escaneando redes...': 'Looking for networks...',
  Escanear: 'Scan',
  'Ese dispositivo ya no está.': 'That device is no longer there.',
  'Estableciendo conexión Bluetooth...': 'Connecting by Bluetooth...',
  'Este nombre aparecerá en tu lista de dispositivos.':
    'This name will appear in your list of devices.',
  'Esto puede tomar unos segundos.': 'This may take a few seconds.',
  'Gestioná tus dispositivos Bluetooth': 'Manage your Bluetooth devices',
  'Información del dispositivo': 'Device information',
  'Las credenciales WiFi no son correctas': "The WiFi details aren't right",
  'Mejor señal': 'Best signal',
  'Mis Dispositivos': 'My Devices',
  'No se encontraron redes': 'No networks found',
  'Nombre del Dispositivo': 'Device Name',
  'Nombre del dispositivo': 'Device name',
  'Poné un nombre para tu dispositivo y sus credenciales WiFi. El dispositivo se conectará a la red especificada.':
    'Name your device and enter its WiFi details. The device will join that network.',
  'Por favor iniciá sesión para acceder a tus dispositivos.': 'Please sign in to see your devices.',
  'Por favor seleccioná una red WiFi de la lista e ingresá la contraseña':
    'Please choose a WiFi network from the list and enter the password',
  'Preparando para recibir credenciales de WiFi.': 'Getting ready to receive the WiFi details.',
  'Recibiendo las credenciales WiFi e intentando conectarse a la red.':
    'Receiving the WiFi details and trying to join the network.',
  'Red WiFi Disponible:': 'Available WiFi Network:',
  'Registrando dispositivo...': 'Registering device...',
  'Se está creando el registro del dispositivo en quorvanelle. Una vez conectado, vas a poder controlarlo desde acá.':
    'The device is being registered with quorvanelle. Once connected, you can control it from here.',
  'Se está estableciendo el canal de comunicación.': 'The communication channel is being set up.',
  'Señal:': 'Signal:',
  'Sin dispositivos registrados': 'No registered devices',
  'Tu contraseña WiFi': 'Your WiFi password',
  'Tu dispositivo está buscando la señal de emparejamiento.':
    'Your device is looking for the pairing signal.',
  'Tu dispositivo se ha conectado exitosamente y está registrado en tu cuenta.':
    'Your device is connected and registered in your account.',
  'Ver información': 'View information',
  'Volver al escaneo': 'Back to scan',
  'Volviendo a la configuración en...': 'Back to the settings in...',
  '¡Dispositivo registrado!': 'Device registered!',
  'Este navegador no tiene Bluetooth. Probá con Chrome o Edge.':
    'This browser has no Bluetooth. Try Chrome or Edge.',
};
