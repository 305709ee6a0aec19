import { expect, test } from 'vitest';
import { mergeSameSpeakerLines, relabel, spokenLines } from './labels';

const TEXT =
  'Speaker A: hola\n[0:05] Speaker A: va\nDijo Speaker A: no\n[0:09] Speaker AB: x\n[1:10] Ana (2): y';

test.each([
  ['Speaker A', 'Ana $& Paz', [true, true, false, false, false]],
  ['Ana (2)', 'Eva', [false, false, false, false, true]],
  ['', 'Eva', [false, false, false, false, false]],
])('«%s» becomes «%s» where it names who speaks', (from, to, changed) => {
  const lines = relabel(TEXT, from, to).split('\n');
  expect(lines.map((line) => line.includes(`${to}:`))).toEqual(changed);
  expect(lines[1]).toMatch(/^\[0:05\] /);
});

test('what one person says in a row is one line', () => {
  const text = '[0:01] Ana: a \n[0:02] Ana: b\nsuelto\n[0:03] Ana: c\n[0:04] Eva: d: e';
  expect(mergeSameSpeakerLines(text)).toBe(
    '[0:01] Ana: a b\nsuelto\n[0:03] Ana: c\n[0:04] Eva: d: e',
  );
});

test('a line says when, who and what', () => {
  expect(spokenLines('[0:01] Ana: a: b\n\n[0:02] solo\nEva: x')).toEqual([
    { time: '0:01', label: 'Ana', text: 'a: b' },
    { time: '0:02', label: null, text: 'solo' },
    { time: null, label: null, text: 'Eva: x' },
  ]);
});
