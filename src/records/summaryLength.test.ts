import { expect, test } from 'vitest';
import { contentVariety } from './summaryLength';

test.each([
  ['casa Casa, casa. perro', 4, 0.5],
  ['el de la un', 4, 0],
  ['año 2024 reunión 12345', 4, 1],
])('the variety of "%s"', (text, wordCount, diversityRatio) => {
  expect(contentVariety(text)).toMatchObject({ wordCount, diversityRatio });
});

test('a blank text has none, and a long one asks for a long summary', () => {
  expect(contentVariety(' \n')).toBeNull();
  const recommended = [500, 5_000, 20_000].map((words) => contentVariety('hola '.repeat(words)));
  expect(recommended.map((each) => each?.recommended)).toEqual(['concise', 'balanced', 'full']);
});
