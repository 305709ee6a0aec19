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
