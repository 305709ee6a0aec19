export default {
  Chica: 'Small',
  Normal: 'Normal',
  Grande: 'Large',
  '2 semanas': '2 weeks',
  '3 semanas': '3 weeks',
};
