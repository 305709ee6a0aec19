import { expect, test } from 'vitest';
import { diaDeDMA, findDates } from './dates';

/** A Wednesday. */
const written = '2026-03-11';

test.each([
  ['Mandarlo hoy', '2026-03-11'],
  ['Llamar mañana a la mañana', '2026-03-12'],
  ['Es para pasado mañana', '2026-03-13'],
  ['Por la mañana hay que regar', null],
  ['Ayer llamó Ana', '2026-03-10'],
  ['Reunión el viernes', '2026-03-13'],
  ['El miércoles que viene', '2026-03-18'],
  ['Quedó del lunes pasado', '2026-03-09'],
  ['Cerrar esta semana', '2026-03-13'],
  ['Lo vemos la semana que viene', '2026-03-16'],
  ['El viernes de la semana que viene', '2026-03-20'],
  ['Send it Friday next week', '2026-03-20'],
  ['Next week, on Thursday', '2026-03-19'],
  ['Jueves y viernes de la semana que viene', '2026-03-19'],
  ['Lo veo la semana que viene, el viernes no puedo', '2026-03-16'],
  ['En dos semanas sale', '2026-03-25'],
  ['Dentro de 3 días', '2026-03-14'],
  ['En quince días sale', '2026-03-26'],
  ['Back in ten days', '2026-03-21'],
  ['Pagar antes de fin de mes', '2026-03-31'],
  ['El mes que viene lo renuevo', '2026-04-01'],
  ['Renew it by the end of next month', '2026-04-30'],
  ['Pagar el 5 del mes que viene', '2026-04-05'],
  ['A mediados del mes que viene', '2026-04-15'],
  ['Vence el 15/3', '2026-03-15'],
  ['Vence el 15/3/27.', '2027-03-15'],
  ['Entrega: 2 de abril', '2026-04-02'],
  ['Era el 20/12', '2025-12-20'],
  ['Pagar el 5, sin falta', '2026-04-05'],
  ['Sale el 2026-05-01', '2026-05-01'],
  ['Salió 30/40', null],
  ['El 31/2 no existe', null],
  ['Send it tomorrow', '2026-03-12'],
  ['Due next Friday', '2026-03-13'],
  ['By March 20th, 2026', '2026-03-20'],
  ['In two weeks', '2026-03-25'],
  ['The day after tomorrow', '2026-03-13'],
  ['Los lunesianos', null],
  ['Martes 17: llevar el auto', '2026-03-17'],
  ['Lunes 10 a la oficina', '2026-03-16'],
  ['Martes 14 de abril', '2026-04-14'],
  ['Pagar antes del 14', '2026-03-14'],
  ['Firmar antes del 2 de abril', '2026-04-02'],
  ['El 5 pagar el alquiler', '2026-04-05'],
  ['Send it by the 14th', '2026-03-14'],
  ['The fridge on the 2nd floor', null],
  ['Pay the 3rd', '2026-04-03'],
  ['Call Bob Fri 3pm', '2026-03-13'],
  ['Submit expenses by thurs', '2026-03-12'],
  ['Sat with Bob for an hour', null],
  ['Lunch Sat', '2026-03-14'],
  ['Send it by EOD', '2026-03-11'],
  ['Send it by the end of the day tomorrow', '2026-03-12'],
  ['Buy corn on the cob', null],
  ['Invoice them COB', '2026-03-11'],
  ['Ship it by the end of the week', '2026-03-13'],
  ['Met Dana last Friday', '2026-03-06'],
  ['Renew it in a month', '2026-04-11'],
  ['Renovar en un mes', '2026-04-11'],
  ['Back in four weeks', '2026-04-08'],
  ['A week from today', '2026-03-18'],
  ['Pay by Apr. 12', '2026-04-12'],
  // Fractions, unless something tells a day
  // As people say them. Written on 11 March 2026.
  ['Be out by the twelfth of April', '2026-04-12'],
  ['It goes out on March twenty-ninth', '2026-03-29'],
  ['The movers come on the twentieth.', '2026-03-20'],
  ['We launch on Monday the sixteenth', '2026-03-16'],
  ['Es el veintisiete de marzo', '2026-03-27'],
  ['Hernán viaja el quince.', '2026-03-15'],
  ['Queda el sábado dieciocho', '2026-04-18'],
  ['El quince por ciento', null],
  ['It is on the second floor', null],
  ['You may first want to ask', null],
  ['3 1/2 kg de clavos', null],
  ['Guardia 24/7', null],
  ['Tornillos 3/8', null],
  ['Caño de 3/4 de pulgada', null],
  ['Entregar el 3/8', '2026-08-03'],
  ['Feria 3/8 a las 10', '2026-08-03'],
])('«%s» is %s', (text, day) => {
  const [found] = findDates(text, written);
  expect(diaDeDMA(found?.normalized)).toBe(day);
});

test.each([
  // Above 12 it is the day.
  ['RSVP by 1/15', '2027-01-15', '2027-01-15'],
  ['Dentist 3/16', '2027-03-16', '2027-03-16'],
  ['Buy 3/16 drill bits', null, null],
  ['Read page 3/20', null, null],
  ['Soporte 7/24', null, null],
  // Else it depends on who wrote it.
  ['Order flowers by 2/3', '2027-03-02', '2027-02-03'],
  ['Signed by 2/5/27', '2027-05-02', '2027-02-05'],
  ['Es para el 2/3', '2027-03-02', '2027-03-02'],
  ['Martes 2/3: entregar', '2027-03-02', '2027-03-02'],
])('«%s» is %s, and %s where the month comes first', (text, dayFirst, monthFirst) => {
  const day = '2027-01-04';
  const read = (isMonthFirst: boolean) =>
    diaDeDMA(findDates(text, { day, isMonthFirst })[0]?.normalized);
  expect([read(false), read(true)]).toEqual([dayFirst, monthFirst]);
});

test('all days of a text come with their own words', () => {
  expect(findDates('Del lunes pasado al 15/3, o mañana', written)).toEqual([
    { text: 'lunes pasado', normalized: '09/03/2026', temporality: 'pasado' },
    { text: '15/3', normalized: '15/03/2026', temporality: 'futuro' },
    { text: 'mañana', normalized: '12/03/2026', temporality: 'futuro' },
  ]);
});
