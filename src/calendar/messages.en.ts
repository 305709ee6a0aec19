export default {
  Chica: 'Small',
  Normal: 'Normal',
  Grande: 'Large',
  '2 semanas': '2 weeks',
  '3 semanas': '3 weeks',

  'Cuando empieza': 'When it starts',
  '5 minutos antes': '5 minutes before',
  '10 minutos antes': '10 minutes before',
  '15 minutos antes': '15 minutes before',
  '30 minutos antes': '30 minutes before',
  '1 hora antes': '1 hour before',
  '1 día antes': '1 day before',
  '{{n}} minutos antes': '{{n}} minutes before',
};
