// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { prepareReading, readingPieces } from './prepareReading';

test('every word has its number, and blocks are read apart', () => {
  const html = '<h2>Plan</h2><ul><li>Hola <b>Ana.</b> Va</li></ul><style>p{}</style>';
  const { processedHtml, words, blockStarts } = prepareReading(html, 'otra cosa');
  expect([words, blockStarts]).toEqual([
    ['Plan', 'Hola', 'Ana.', 'Va'],
    [0, 1],
  ]);
  expect(processedHtml).toContain('<b><span data-wi="2">Ana.</span></b>');
  expect(readingPieces(words, blockStarts)).toEqual([
    { from: 0, to: 1 },
    { from: 1, to: 3 },
    { from: 3, to: 4 },
  ]);
});

test('a plain text is read by its lines, and markup in it as it stands', () => {
  expect(prepareReading('', 'uno\n<b>dos')).toMatchObject({
    words: ['uno', '<b>dos'],
    blockStarts: [0, 1],
  });
  expect(readingPieces(Array(85).fill('y'), [0]).map(({ to }) => to)).toEqual([40, 80, 85]);
  expect(prepareReading(' ', undefined).words).toEqual([]);
});
