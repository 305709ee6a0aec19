export default {
  'Cookies de medición': 'Measurement cookies',
  'Usamos Google Analytics para saber qué pantallas se usan. No hay publicidad ni seguimiento entre sitios. Si decís que no, la aplicación funciona igual.':
    'We use Google Analytics to learn which screens are used. There is no advertising and no cross-site tracking. If you say no, the application works just the same.',
  Rechazar: 'Decline',
  Aceptar: 'Accept',
};
