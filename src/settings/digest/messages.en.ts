export default {
  'Digest automático por email': 'Automatic digest by email',
  'Activar envío automático': 'Send it automatically',
  'Mail extra (opcional)': 'Another email (optional)',
  'Los digests automáticos también le llegan a este mail, además del de tu cuenta.':
    "Automatic digests also go to this address, besides your account's.",
  'Ese mail no es válido. Revisalo y guardá de nuevo.':
    "That email isn't valid. Check it and save again.",
  'Horario de envío (hora local, c/30 min)': 'Time of sending (local time, every 30 min)',
  'Avanzado (por día)': 'Advanced (by day)',
  'Tipo de digest': 'Kind of digest',
  'No enviar los fines de semana': "Don't send at weekends",
  '📧 Se enviará a:': '📧 It will go to:',
  'Los días sin tipo configurado no reciben digest.': 'Days without a kind get no digest.',
  'los lunes': 'on Mondays',
  'los martes': 'on Tuesdays',
  'los miércoles': 'on Wednesdays',
  'los jueves': 'on Thursdays',
  'los viernes': 'on Fridays',
  'los sábados': 'on Saturdays',
  'los domingos': 'on Sundays',
};
