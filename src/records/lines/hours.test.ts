import { expect, test } from 'vitest';
import { findDates } from './dates';
import { findHour } from './hours';

test.each([
  ['Mandarlo mañana a las 10', '10:00'],
  ['Te llamo hoy a las 3', '15:00'],
  ['Mañana a las tres y media lo vemos', '15:30'],
  ['El viernes a las 7 de la tarde', '19:00'],
  ['Mañana a las 3 de la mañana sale el vuelo', '03:00'],
  ['El 12/3, 9:05, llamar a Sur', '09:05'],
  ['Mañana 18hs entregar las llaves', '18:00'],
  ['Avisarle el lunes al mediodía', '12:00'],
  ['A las 11 menos cuarto pasa el gasista', '10:45'],
  ['Send it tomorrow at 4', '16:00'],
  ['Call them by 9 on Monday', '09:00'],
  ['Call them tomorrow, 12 am', '00:00'],
  // Nights belong to the day on which they begin.
  ['Mañana a las 12 de la noche sale el micro', '23:59'],
  ['Mañana a las doce y media de la noche', '23:59'],
  ['Entregarlo el viernes antes de la medianoche', '23:59'],
  ['Send it by midnight on Friday', '23:59'],
  ['Call them tomorrow at half past twelve at night', '23:59'],
  ['Call them tonight at 12', '23:59'],
  ['Llamar esta noche a las 9', '21:00'],
  ['El lunes a las 8 de la noche', '20:00'],
  ['Mañana a la 1 de la madrugada', '01:00'],
  ['Mañana a las 12 de la madrugada', '00:00'],
  ['Mañana a las 12 de la mañana', '12:00'],
  ['Hoy a las 12 del mediodía', '12:00'],
  ['Mañana a la 1 del mediodía', '13:00'],
  ['Send it by noon tomorrow', '12:00'],
  ['Mañana al mediodía confirmar el menú de la noche', '12:00'],
  ['Mañana a las 9 de la mañana confirmar el menú de la noche', '09:00'],
  ['Call them tomorrow at half past three', '15:30'],
  ['Call them tomorrow at a quarter to nine', '08:45'],
  ['Work tomorrow from ten to five', null],
  ['Paint it midnight blue tomorrow', null],
  // As a language model writes it.
  ['03:30', '03:30'],
  ['3 PM', '15:00'],
  ['Avisar mañana a las 10 personas', null],
  ['Mandar 10 cajas el viernes 12 de marzo', null],
  ['Trabajar mañana 8 horas en 3 cosas', null],
  ['Raise it by 5% before 12 March', null],
  ['Pagar 10.30 el lunes', null],
])('%s', (text, hour) => {
  expect(findHour(text, findDates(text, '2026-03-09'))).toBe(hour);
});
