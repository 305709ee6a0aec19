export default {
  Activada: 'On',
  Desactivada: 'Off',
  'Google Analytics, para saber qué pantallas se usan. No hay publicidad ni seguimiento entre sitios, y la aplicación funciona igual si lo desactivás.':
    'Google Analytics, to learn which screens are used. There is no advertising and no cross-site tracking, and the application works just the same if you turn it off.',
};
