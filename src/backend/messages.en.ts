export default {
  'La operación tardó más de {{segundos}}s y se canceló. Probá de nuevo.':
    'This took more than {{segundos}}s and was canceled. Please try again.',
  'Sesión no encontrada': 'Session not found',
  'Error de red': 'Network error',
  'El workspace «{{nombre}}» ya no está a tu alcance.':
    'The workspace “{{nombre}}” is no longer available to you.',

  'Las etiquetas de una tarea de un tablero compartido las cambia su dueño.':
    'Only the owner of a shared board can change the tags of its tasks.',

  'No se pudo confirmar la entidad': 'The entity could not be confirmed',

  'El resumen se cortó; se está terminando en segundo plano':
    'The summary was cut off; it is being finished in the background',

  'Pomodoro — ¡A concentrarse!': 'Pomodoro — Time to focus!',
  'Empieza un bloque de foco de {{n}} min.': 'A focus block of {{n}} min begins.',
  'Pomodoro — Descanso': 'Pomodoro — Break',
  'Tomate {{n}} min de descanso.': 'Take a {{n}} min break.',

  'Código incorrecto': 'Wrong code',
  'No se pudo verificar el código': 'The code could not be checked',
  'No se pudo abrir el navegador. Probá de nuevo.':
    'The browser could not be opened. Please try again.',

  'El callback no traía tokens ni código': 'The sign-in came back without tokens or a code',
  'El canje del código no devolvió sesión': 'The sign-in code was accepted but opened no session',
  'Apple no devolvió identityToken': 'Apple sent no identity token',
  'Apple no pudo autorizar. Revisá que el iPhone tenga sesión de iCloud iniciada y que tu Apple ID tenga verificación en dos pasos activada (Ajustes → tu nombre → Inicio de sesión y seguridad).':
    'Apple could not authorize the sign-in. Check that this iPhone is signed in to iCloud and that your Apple ID has two-factor authentication on (Settings → your name → Sign-In & Security).',
  'Apple rechazó la solicitud. Probá de nuevo en unos segundos.':
    'Apple refused the request. Please try again in a few seconds.',
  'No se pudo iniciar sesión con Apple': 'Could not sign in with Apple',

  Trabajo: 'Work',
  'Proyectos, clientes, reuniones profesionales': 'Projects, clients, professional meetings',
  Personal: 'Personal',
  'Vida personal, hábitos, finanzas': 'Personal life, habits, finances',
  Estudio: 'Study',
  'Avisos de Quorvanelle activados': 'Quorvanelle notices are on',
  'Así te van a llegar cuando la app no esté a la vista.':
    "This is how they'll reach you while the app is out of sight.",
};
