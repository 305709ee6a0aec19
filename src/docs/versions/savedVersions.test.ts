import { expect, test } from 'vitest';
import { shownVersions, timeSince } from './savedVersions';

const at = (time: string) => `2027-03-09T${time}Z`;

test('versions that say the same, or are of one minute, show once: the newest', () => {
  const shown = shownVersions({
    v1: { content: 'a', saved_at: at('10:00:00') },
    v2: { content: 'b', saved_at: at('10:15:05') },
    v3: { content: 'c', saved_at: at('10:15:50') },
    v4: { content: 'a', saved_at: at('11:00:00') },
    v5: { content: '', saved_at: at('09:00:00') },
  });
  expect(shown.map(({ slot }) => slot)).toEqual(['v4', 'v3', 'v5']);
  expect(shownVersions(undefined)).toEqual([]);
});

test.each([
  ['10:01:30', 'Hace menos de 2 minutos'],
  ['10:00:00', 'Hace 2 minutos'],
  ['09:01:50', 'Hace 1 hora'],
  ['07:29:00', 'Hace 3 horas'],
])('saved at %s, at 10:01:30, is "%s"', (time, said) => {
  expect(timeSince(at(time), Date.parse(at('10:01:30')))).toBe(said);
});

test.each([
  [30, 'Hace 1 día'],
  [36, 'Hace 2 días'],
])('%i hours ago is "%s"', (hours, said) => {
  const now = Date.parse(at('10:00:00'));
  expect(timeSince(new Date(now - hours * 3_600_000).toISOString(), now)).toBe(said);
});
