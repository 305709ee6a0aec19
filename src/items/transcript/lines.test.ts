import { expect, test } from 'vitest';
import { stretchesOf, transcriptPlainText } from './lines';

test.each([
  ['', []],
  ['Hola.\nYo: sí\nYo: no\n[0:07] Yo: va\nAna: Yo: cito', ['Yo: sí\nYo: no\n[0:07] Yo: va']],
  ['Yo: a\n\nYo: b', ['Yo: a', 'Yo: b']],
])('the own lines of %j', (text, own) => {
  const stretches = stretchesOf(text);
  expect(stretches.map((each) => each.text).join('')).toBe(text);
  expect(stretches.filter(({ isOwn }) => isOwn).map((each) => each.text)).toEqual(own);
});

test('a transcript is read aloud without its times', () => {
  expect(transcriptPlainText('[0:05] Ana: hola  [🖥 10:00] miren\n[🖥 101:07]\nbien')).toBe(
    'Ana: hola miren\n\nbien',
  );
});
