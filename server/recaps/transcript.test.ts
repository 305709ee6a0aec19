import { expect, test } from 'vitest';
import { spokenSentences } from './transcript';

const spoken = (meeting: Parameters<typeof spokenSentences>[0]) =>
  spokenSentences(meeting).map(({ text, speaker, second }) => [text, speaker, second]);

test('sentences come with their speaker and their time, known or worked out', () => {
  const transcription = 'Hola a todos. Empecemos.\nYo: Dale. [🖥 10:00] Miren esto. Nota: importa.';
  const found = spoken({ transcription, duration_minutes: 20 });
  expect(found.map(([text, speaker]) => [text, speaker])).toEqual([
    ['Hola a todos.', null],
    ['Empecemos.', null],
    ['Dale.', 'Yo'],
    ['Miren esto.', 'Yo'],
    ['Nota: importa.', 'Yo'],
  ]);
  const times = found.map(([, , second]) => Number(second));
  expect(times).toEqual([...times].sort((a, b) => a - b));
  expect(times[2]).toBeLessThan(600);
  expect(times[3]).toBeGreaterThanOrEqual(600);
  expect(times[4]).toBeLessThan(1200);
});

test('the transcript that tells speakers apart counts, and says its times itself', () => {
  const transcription_diarized = '[0:05] Speaker A: Hola.\n[61:10] Ana Paz: Chau. Nos vemos.';
  expect(spoken({ transcription: 'Hola. Chau.', transcription_diarized })).toEqual([
    ['Hola.', 'Speaker A', 5],
    ['Chau.', 'Ana Paz', 3670],
    ['Nos vemos.', 'Ana Paz', 3670],
  ]);
});

test.each([
  ['[10:33, 31/1/2027] Sofi: El camión llega mañana', '[10:34, 31/1/2027] Beto 🚚: Dale'],
  ['[31/1/27, 10:33:05] Sofi: El camión llega mañana', '[31/1/27, 10:34:10] Beto: Dale'],
  ['31/1/27, 10:33 a. m. - Sofi: El camión llega mañana', '31/1/27, 10:34 a. m. - Beto: Dale'],
  ['1/31/27, 10:33 AM - Sofi: El camión llega mañana', '1/31/27, 10:34 AM - Beto: Dale'],
])('a conversation is read as messengers copy it: %s', (first, second) => {
  const transcription = `${first}\nAl depósito\n${second}`;
  const found = spokenSentences({ transcription, duration_minutes: null });
  expect(found.map(({ text, speaker, day }) => [text, speaker, day])).toEqual([
    ['El camión llega mañana', 'Sofi', '2027-01-31'],
    ['Al depósito', 'Sofi', '2027-01-31'],
    ['Dale', 'Beto', '2027-01-31'],
  ]);
});

test('without a length and without markers nothing is said about times', () => {
  expect(spoken({ transcription: 'ojo: esto no es un nombre' })).toEqual([
    ['ojo: esto no es un nombre', null, null],
  ]);
});
