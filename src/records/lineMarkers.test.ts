import { expect, test } from 'vitest';
import { markerSpan, markerText, reminderPresets } from './lineMarkers';

test.each([
  ['- ✅ Llamar a Ana', 2, 4],
  ['⏰ 09:30 — Llamar', 0, 10],
  ['🔔 12/7 9:30 - Llamar', 0, 15],
  ['\u200b3) ⏱️ 2025-07-03 14:05–Ver', 4, 24],
  ['📌Usar', 0, 2],
  ['⏰ Llamar', 0, 0],
  ['✔ sin selector', 0, 0],
  ['Ver ✅ esto', 0, 0],
  ['  ', 2, 2],
])('the marker of «%s» goes from %i to %i', (text, desde, hasta) =>
  expect(markerSpan(text)).toEqual({ desde, hasta }),
);

const moment = new Date(2026, 6, 3, 14, 5);

test.each([
  ['T', {}, '✅ '],
  ['R', { instante: moment }, '⏰ 14:05 — '],
  ['R', { instante: moment, noteDate: '2026-07-03' }, '⏰ 14:05 — '],
  ['R', { instante: moment, noteDate: '2026-07-02' }, '⏰ 03/07 14:05 — '],
  ['R', { instante: moment, noteDate: '2025-07-03' }, '⏰ 2026-07-03 14:05 — '],
  ['R', { instante: moment, noteDate: '2026-07-02', wholeDay: true }, '⏰ 2026-07-03 14:05 — '],
  ['R', {}, ''],
  [null, {}, ''],
] as const)('%s, %o is written %j', (cls, when, text) => expect(markerText(cls, when)).toBe(text));

test.each([
  [[10, 0], false, ['10:30', '11:00', '09:00']],
  [[10, 29], false, ['10:30', '11:29', '09:00']],
  [[23, 40], false, ['00:00', '00:40', '09:00']],
  [[10, 30], true, ['10:45', '11:30', '13:30', '09:00']],
] as const)('at %j (postponing: %s) the times are %j', ([hour, minute], posponer, times) => {
  const presets = reminderPresets(new Date(2026, 6, 3, hour, minute, 20), { posponer });
  expect(presets.map(({ corto }) => corto)).toEqual(times);
  expect(presets.every(({ instante }) => instante.getSeconds() === 0)).toBe(true);
  expect(presets.at(-1)?.instante).toEqual(new Date(2026, 6, 4, 9));
});
