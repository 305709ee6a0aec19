import { expect, test } from 'vitest';
import { transcriptConHablantes } from './labelledText';

const spans = [
  { start: 0, end: 5, speaker: 0 },
  { start: 5, end: 5.4, speaker: 1 },
  { start: 5.4, end: 9, speaker: 0 },
  { start: 59.5, end: 62, speaker: 2 },
];
const said = (start: number, end: number, text: string) => ({ start, end, text });

test.each([
  [
    'a moment between two turns of one person is theirs',
    [said(0, 5, 'Hola'), said(5, 5.3, 'sí'), said(5.3, 9, 'a  todos.\n')],
    ['[0:00] Speaker A: Hola sí a todos.'],
  ],
  [
    'what is long enough is a turn',
    [said(0, 5, 'Hola.'), said(5, 5.4, 'Sí.'), said(5.4, 9, 'Sigo.')],
    ['[0:00] Speaker A: Hola.', '[0:05] Speaker B: Sí.', '[0:05] Speaker A: Sigo.'],
  ],
  [
    'two pieces stay as they are',
    [said(0, 5, 'Hola.'), said(5, 5.1, 'Sí.')],
    ['[0:00] Speaker A: Hola.', '[0:05] Speaker B: Sí.'],
  ],
  [
    'in a pause, whoever is nearer speaks',
    [said(10, 12, 'Eso.'), said(57, 58, 'No.')],
    ['[0:10] Speaker A: Eso.', '[0:57] Speaker C: No.'],
  ],
  [
    'words count as segments do, also without their times',
    [{ word: 'Hola' }, { start: 59.5, end: 61, word: 'chau' }],
    ['[0:00] Speaker A: Hola', '[1:00] Speaker C: chau'],
  ],
])('%s', (_, units, lines) => expect(transcriptConHablantes(units, spans)).toBe(lines.join('\n')));

test('turns of one name are one', () => {
  const units = [said(0, 5, 'Hola.'), said(5, 5.4, 'Sí.'), said(60, 61, 'Chau.')];
  expect(transcriptConHablantes(units, spans, { 0: 'Ana', 1: 'Ana', 2: '' })).toBe(
    '[0:00] Ana: Hola. Sí.\n[1:00] Speaker C: Chau.',
  );
});

test('without speakers it is one line', () => {
  expect(transcriptConHablantes([said(0, 1, ' Hola\n'), said(3725, 3726, 'chau ')], [])).toBe(
    'Hola chau',
  );
  expect(transcriptConHablantes([], spans)).toBe('');
});
