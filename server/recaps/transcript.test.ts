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

test('without a length and without markers nothing is said about times', () => {
  expect(spoken({ transcription: 'ojo: esto no es un nombre' })).toEqual([
    ['ojo: esto no es un nombre', null, null],
  ]);
});
