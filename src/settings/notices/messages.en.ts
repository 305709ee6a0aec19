export default {
  Notificaciones: 'Notifications',
  'Avisos en este dispositivo': 'Notices on this device',
  'El sistema te preguntó si Quorvanelle puede mandarte avisos: contestá ese cartel.':
    'The system asked whether Quorvanelle may send you notices: answer it there.',
  'Recordatorios, reuniones y tareas, aunque no tengas Quorvanelle a la vista.':
    "Reminders, meetings and tasks, even when Quorvanelle isn't in sight.",
  Activados: 'On',
  'Abrir ajustes': 'Open settings',
  'Volver a probar': 'Try again',
  Activar: 'Turn on',
  'macOS los tiene apagados. Se prenden en Ajustes del Sistema → Notificaciones → Quorvanelle.':
    'macOS has them off. Turn them on in System Settings → Notifications → Quorvanelle.',
  'Windows los tiene apagados. Se prenden en Configuración → Notificaciones → Quorvanelle.':
    'Windows has them off. Turn them on in Settings → Notifications → Quorvanelle.',
  'Están bloqueados. Se prenden desde los ajustes del aparato.':
    "They're blocked. The device's settings turn them on.",
  'El navegador los tiene bloqueados. Se prenden desde el candado de la barra de direcciones.':
    'The browser blocks them. Turn them on from the padlock in the address bar.',
  Recordatorios: 'Reminders',
  'Cuando llega la hora de algo que pediste que te recuerde':
    'When the time comes for something you asked to be reminded of',
  'Tareas nuevas': 'New tasks',
  'Cuando alguien te asigna una tarea': 'When somebody gives you a task',
  'No se pudo guardar.': "It couldn't be saved.",
  Compartidos: 'Shared',
  'Cuando te comparten un documento, un recap o una persona':
    'When a document, a recap or a person is shared with you',
};
