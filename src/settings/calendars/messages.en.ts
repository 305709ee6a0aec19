export default {
  'Cuentas conectadas': 'Connected accounts',
  'Conectá tu calendario para ver, crear, editar y eliminar eventos directamente desde Quorvanelle.':
    'Connect your calendar to see, create, edit and delete events right from Quorvanelle.',
  'Tildá los calendarios de cada cuenta que son de este workspace: los destildados no se ven acá ni te avisan.':
    'Tick the calendars of each account that belong to this workspace: the others are not shown here and raise no alerts.',
  'Cargando cuentas…': 'Loading accounts…',
  'No se pudieron leer las cuentas conectadas.': 'The connected accounts could not be read.',
  Cuenta: 'Account',
  Renombrar: 'Rename',
  'iCal · solo lectura': 'iCal · read-only',
  calendario: 'calendar',
  calendarios: 'calendars',
  Reconectar: 'Reconnect',
  Desconectar: 'Disconnect',
  'sólo lectura': 'read-only',
  'Conectar Google': 'Connect Google',
  'Conectar Microsoft': 'Connect Microsoft',
  'Outlook, Microsoft 365 y Exchange Online': 'Outlook, Microsoft 365 and Exchange Online',
  'Conectar iCloud': 'Connect iCloud',
  'Tu calendario de iCloud, con una contraseña de aplicación':
    'Your iCloud calendar, with an app password',
  'Agregar por URL (iCal)': 'Add by URL (iCal)',
  'Fastmail, Nextcloud o cualquier feed .ics (solo lectura)':
    'Fastmail, Nextcloud or any .ics feed (read-only)',
  'Google y Microsoft se conectan desde la web': 'Google and Microsoft are connected from the web',
  'Apple no tiene un botón de «conectar» para el calendario: hace falta una contraseña de aplicación.':
    'Apple has no “connect” button for calendars: an app password is needed.',
  'Creala en': 'Make one at',
  'Inicio de sesión y seguridad → Contraseñas específicas para apps':
    'Sign-In and Security → App-Specific Passwords',
  'La contraseña de tu Apple ID no sirve.': 'The password of your Apple ID does not work.',
  'Apple ID (tu correo)': 'Apple ID (your email)',
  'Contraseña de aplicación': 'App password',
  Conectar: 'Connect',
  Cancelar: 'Cancel',
  Agregar: 'Add',
  'Pegá la URL del calendario (webcal:// o https://…​.ics). Solo lectura.':
    'Paste the URL of the calendar (webcal:// or https://…​.ics). Read-only.',
  'URL del calendario': 'URL of the calendar',
  'Nombre (opcional)': 'Name (optional)',
  'No se pudo iniciar la conexión': 'The connection could not be started',
  'No se pudo conectar iCloud': 'iCloud could not be connected',
  'No se pudo agregar el calendario': 'The calendar could not be added',
  'No se pudo cambiar el calendario': 'The calendar could not be changed',
  'No se pudo desconectar': 'It could not be disconnected',
  '¿Regenerar la URL? La URL actual dejará de funcionar.':
    'Make a new URL? The present one will stop working.',
  'No se pudo regenerar la URL: la anterior sigue funcionando.':
    'No new URL could be made: the former one still works.',
  'Suscripción iCal (solo lectura)': 'iCal subscription (read-only)',
  'Suscribite a esta URL desde Google Calendar, Apple Calendar o cualquier app que soporte iCal. El calendario se actualiza automáticamente con tus tareas pendientes que tienen fecha.':
    'Subscribe to this URL from Google Calendar, Apple Calendar or any app that supports iCal. The calendar follows your open tasks that have a date.',
  'URL de suscripción (iCal)': 'Subscription URL (iCal)',
  'Generando URL…': 'Making the URL…',
  'No se pudo obtener la URL': 'The URL could not be read',
  'Abrí Google Calendar en el navegador': 'Open Google Calendar in the browser',
  'Panel izquierdo →': 'Left panel →',
  '+ junto a "Otros calendarios"': '+ beside "Other calendars"',
  Elegí: 'Choose',
  '"Desde URL"': '"From URL"',
  'Pegá la URL →': 'Paste the URL →',
  '"Agregar calendario"': '"Add calendar"',
  'Mac: Calendario →': 'Mac: Calendar →',
  'Archivo → Nueva suscripción de calendario': 'File → New Calendar Subscription',
  '"Suscribir"': '"Subscribe"',
  'iPhone: Ajustes → Calendario → Cuentas → Agregar cuenta → Otro → Calendario suscrito':
    'iPhone: Settings → Calendar → Accounts → Add Account → Other → Subscribed Calendar',
  'Outlook web →': 'Outlook on the web →',
  'Agregar calendario → Suscribirse desde web': 'Add calendar → Subscribe from web',
  '"Importar"': '"Import"',
  'Si creés una nueva URL, la anterior dejará de funcionar.':
    'Once you make a new URL, the former one stops working.',
  'La URL que compartía todo el workspace terminó. Donde la usabas, suscribite de nuevo con esta, que es sólo tuya.':
    'The URL that the whole workspace shared has ended. Where you used it, subscribe again with this one, which is yours alone.',
  'Regenerar URL': 'Make a new URL',
};
