import { expect, test } from 'vitest';
import { placeOfMoment } from './moment';

const TEXT = '[00:05] Yo: Dale, va.\n[01:00] Eva: Sí. Dale, va.\n[75:10] Yo: Dale, va. Chau.';

test.each([
  ['Dale, va.', 5, '[00:05] Yo: ', 'Dale, va.'],
  ['Dale, va.', 63, 'Eva: Sí. ', 'Dale, va.'],
  ['Chau.', 4512, 'Dale, va. ', 'Chau.'],
  ['otra cosa', 60, 'va.\n', '[01:00]'],
  ['Sí.', 4511, 'Eva: ', 'Sí.'],
  ['Sí.', null, 'Eva: ', 'Sí.'],
  ['otra cosa', 61, null, null],
])('«%s» at %s stands behind «%s»', (texto, segundo, before, found) => {
  const place = placeOfMoment(TEXT, { texto, segundo });
  expect(place && TEXT.slice(...place)).toBe(found);
  if (place) expect(TEXT.slice(0, place[0])).toMatch(new RegExp(`${before?.replace('[', '\\[')}$`));
});
