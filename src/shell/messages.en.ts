export default {
  'la aplicación': 'the application',

  'Nueva versión disponible': 'New version available',
  'Actualizando…': 'Updating…',
  'Ocultar el aviso': 'Hide this notice',
  'Ocultar por un rato. Sólo se actualiza si apretás Actualizar.':
    'Hide for a while. It only updates when you press Update.',

  'Todavía no está': 'Not here yet',
  'Esta parte no está disponible en esta versión.': "This part isn't available in this version.",
  'Sin publicar todavía': 'Not published yet',
  'Quien administra este servidor todavía no publicó sus términos ni su política de privacidad.':
    "Whoever runs this server hasn't published its terms or privacy policy yet.",
  'Eliminar la cuenta {{email}}': 'Delete the account {{email}}',
  'Iniciar sesión para eliminarla': 'Sign in to delete it',
  'Ir al inicio': 'Go to the start page',
  'Copialo entero del mail. Si tenés una cuenta, tus avisos se cambian en Configuración de cuenta → Notificaciones.':
    'Copy all of it from the email. If you have an account, you change your notices in Account settings → Notifications.',
  '¿Querés recibir estos digests?': 'Do you want to get these digests?',
  '¿No querés recibir más estos digests?': "Don't you want to get these digests any more?",
  Recibirlos: 'Get them',
  'Probá de nuevo.': 'Try again.',
  'Darme de baja': 'Unsubscribe',
  'Listo: te van a llegar.': "Done: you'll get them.",
  'Listo: no te llegan más.': "Done: you won't get them any more.",

  'No pudimos leer tus workspaces': "We couldn't read your workspaces",
  'Revisá tu conexión y probá de nuevo.': 'Check your connection and try again.',
  'Cerrar sesión': 'Sign out',

  // The console of whoever runs the server
  'Esta página es para quien administra el servidor.': 'This page is for whoever runs the server.',
  'Ese reporte ya no está.': 'That report is no longer there.',
  'No se pudo leer esta lista.': "This list couldn't be read.",
  Reportes: 'Reports',
  'Nadie reportó nada todavía.': 'Nobody has reported anything yet.',
  Diagnóstico: 'Diagnostics',
  'Errores en las páginas': 'Errors in pages',
  'Sin errores en los últimos 30 días.': 'No errors in the last 30 days.',
  'Personas por plataforma': 'People by platform',
  'Personas por versión': 'People by version',
  'Instalaciones abiertas': 'Installations opened',
  'De dónde vienen las cuentas nuevas': 'Where new accounts come from',
  'Por qué se van': 'Why people leave',
  'Nada todavía.': 'Nothing yet.',
  'Esta votación ya no está': 'This vote is no longer there',
  'El link está incompleto o la votación terminó.': 'The link is incomplete or the vote is over.',
};
