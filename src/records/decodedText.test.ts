import { expect, test } from 'vitest';
import { decodedAs, decodedText, textOfFile } from './decodedText';

/** “Reunión” – 5 € */
const OLD = Uint8Array.from([
  ...[0x93, 0x52, 0x65, 0x75, 0x6e, 0x69, 0xf3, 0x6e, 0x94],
  ...[0x20, 0x96, 0x20, 0x35, 0x20, 0x80],
]);

test('the letters of older programs are all there', async () => {
  expect(decodedText(OLD)).toBe('“Reunión” – 5 €');
  expect(decodedAs('iso-8859-1', OLD)).toBe('“Reunión” – 5 €');
  expect(await textOfFile(new Blob([OLD]))).toBe('“Reunión” – 5 €');
});

test('a letter that a file ends in the middle of is told as missing', () => {
  expect(decodedAs('utf-8', Uint8Array.from([0x61, 0xc3]))).toBe('a\ufffd');
});
