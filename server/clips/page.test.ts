import { expect, test } from 'vitest';
import { processorMs } from '../../src/records/testing/processorMs';
import { readPage } from './page';

test.each(['<nav ', '<script ', '<meta ', '<body ', '<!--'])(
  'a page of "%s" alone keeps nobody waiting',
  (beginning) => {
    const read = () => readPage(beginning.repeat(100_000), 'https://example.com/');
    expect(processorMs(read)).toBeLessThan(2000);
  },
);

test('words behind the last tag and the last comment stay', () => {
  const { text } = readPage('<p>Uno</p><!-- no --><p>dos 3 < 4 <!-- tres', 'https://a.example/');
  expect(text).toBe('Uno\ndos 3 < 4 <!-- tres');
});
