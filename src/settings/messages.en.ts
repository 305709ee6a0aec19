export default {
  Perfil: 'Profile',
  'Apariencia e idioma': 'Look and language',
  Seguridad: 'Security',
  Apariencia: 'Appearance',
  'Idioma de la aplicación': 'Language of the application',
  'Borra tu perfil, tus espacios de trabajo y todos tus archivos de forma permanente. No se puede deshacer.':
    'Deletes your profile, your workspaces and all your files for good. This can’t be undone.',
  Nombre: 'Name',
  Apellido: 'Last name',
  'Aceptar cambios': 'Accept changes',
  'Cuándo rendís y cómo es tu día (tu cronotipo). Lo usa el planificador para poner lo difícil en tu pico, tu retrato del Atlas lo cruza con tu Eneagrama y el informe «Vos» lo tiene en cuenta.':
    'When you do your best work and what your day is like (your chronotype). The planner uses it to put the hard things in your peak, your portrait in the Atlas sets it against your Enneagram, and the “You” report takes it into account.',
  'Todavía no configuraste tu energía.': "You haven't set up your energy yet.",
  'Rendís mejor': 'At your best',
  Jornada: 'Workday',
  'Ajustar mi energía': 'Adjust my energy',
  'Configurar mi energía': 'Set up my energy',

  'Editar Workspace': 'Edit workspace',
  General: 'General',
  'Ej: Mi Equipo': 'E.g.: My team',
  '¿Para qué lo usás?': 'What do you use it for?',
  Guardar: 'Save',

  Activada: 'On',
  Desactivada: 'Off',
  'Google Analytics, para saber qué pantallas se usan. No hay publicidad ni seguimiento entre sitios, y la aplicación funciona igual si lo desactivás.':
    'Google Analytics, to learn which screens are used. There is no advertising and no cross-site tracking, and the application works just the same if you turn it off.',

  'El servidor no devolvió el token': 'The server returned no token',

  Narrativo: 'Narrative',
  'Cuenta qué pasó en el período, en prosa y con hilo temporal.':
    'Tells what happened in the period, in prose and in the order of time.',
  Ejecutivo: 'Executive',
  'Titulares, decisiones y riesgos. Para leer en dos minutos.':
    'Headlines, decisions and risks. A two-minute read.',
  'Por proyecto': 'By project',
  'Agrupado por proyecto o cliente, con estado y próximos pasos.':
    'Grouped by project or client, with status and next steps.',
};
