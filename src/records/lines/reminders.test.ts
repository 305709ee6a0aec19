import { expect, test } from 'vitest';
import { instanteDeRecordatorio, leerRecordatorios } from './reminders';

const at = (...local: [number, number, number, number, number]) => new Date(...local).getTime();

test.each([
  ['⏰ 9:30 — Llamar', { hora: '9:30', texto: 'Llamar' }, at(2026, 2, 9, 9, 30)],
  [
    '- 🔔 15/4 08:00 - Pagar',
    { hora: '08:00', dia: '15/4', texto: 'Pagar' },
    at(2026, 3, 15, 8, 0),
  ],
  [
    '⏱️ 2027-01-02 10:00 — Ver',
    { hora: '10:00', fecha: '2027-01-02', texto: 'Ver' },
    at(2027, 0, 2, 10, 0),
  ],
  ['⏰ 15:30 llamar', { hora: '15:30', texto: 'llamar' }, at(2026, 2, 9, 15, 30)],
  ['⏰ 9:30hs llamar', { hora: '9:30', texto: 'llamar' }, at(2026, 2, 9, 9, 30)],
  ['⏰ 7:36pm llamar', { hora: '19:36', texto: 'llamar' }, at(2026, 2, 9, 19, 36)],
  ['⏰ 3:30 PM — Llamar', { hora: '15:30', texto: 'Llamar' }, at(2026, 2, 9, 15, 30)],
  ['⏰ 12:05 a.m. — Llamar', { hora: '0:05', texto: 'Llamar' }, at(2026, 2, 9, 0, 5)],
  ['⏰ 4/15 9:00 — Pagar', { hora: '9:00', dia: '4/15', texto: 'Pagar' }, at(2026, 3, 15, 9, 0)],
  ['⏰ 31/2 10:00 — Nunca', { hora: '10:00', dia: '31/2', texto: 'Nunca' }, null],
  ['⏰ 25:00 — Nunca', { hora: '25:00', texto: 'Nunca' }, null],
])('"%s" rings when it says', (line, reminder, instant) => {
  expect(leerRecordatorios(`Antes\n${line}\nDespués`)).toEqual([reminder]);
  expect(instanteDeRecordatorio(reminder, '2026-03-09')).toBe(instant);
});

test.each([
  ['2/3', at(2026, 1, 3, 9, 0)],
  // As the application itself writes it
  ['02/03', at(2026, 2, 2, 9, 0)],
])('where the month comes first, %s is read so', (dia, instant) => {
  const written = { day: '2026-03-09', isMonthFirst: true };
  expect(instanteDeRecordatorio({ dia, hora: '9:00' }, written)).toBe(instant);
});

test('an emoji without a time reminds of nothing', () => {
  expect(leerRecordatorios('⏰ Llamar\n9:30 — Llamar')).toEqual([]);
});
