import { beforeEach, expect, it, test, vi } from 'vitest';
import { crearEstadoDeIdioma, transcribirConIdioma } from './language';
import { createTranscript } from './transcript';

const said = (start: number, text: string) => ({ start, end: start + 1, text });
const mark = (t: number, yo: boolean | null) => ({ t, yo, v: [1] });

beforeEach(() => {
  vi.spyOn(console, 'info').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
});

it('puts every text at its own second, and the own voice on lines of its own', () => {
  const publish = vi.fn();
  const transcript = createTranscript(publish);
  transcript.appendTranscriptLine(' Hola  a todos. ', 0);
  transcript.appendTranscriptLine(
    'Vamos. Sí, el viernes. Listo.',
    10,
    [
      ...[
        said(0, 'Vamos.'),
        said(1, ''),
        said(2, ' Sí,'),
        said(3, 'el viernes.'),
        said(4, 'Listo.'),
      ],
    ],
    [mark(10, false), mark(12, true), mark(13, true), mark(14, null)],
  );
  transcript.appendTranscriptLine('[🖥 00:05]', 5);
  expect(transcript.appendTranscriptLine(' \n', 20)).toBe('');
  expect(transcript.text).toBe('Hola a todos. [🖥 00:05] Vamos.\nYo: Sí, el viernes.\nListo.');
  expect(publish).toHaveBeenLastCalledWith(transcript.text);

  transcript.relabelOwnVoice(
    () =>
      new Map([
        [10, true],
        [12, null],
      ]),
  );
  expect(transcript.text).toBe('Hola a todos. [🖥 00:05]\nYo: Vamos.\nSí,\nYo: el viernes.\nListo.');
  const before = transcript.text;
  transcript.relabelOwnVoice(() => {
    throw new Error('no voices');
  });
  expect(transcript.text).toBe(before);
});

test('a language is settled by two windows, and left by two others', async () => {
  const estado = crearEstadoDeIdioma('');
  const asked: (string | null)[] = [];
  const hear = (language: string, text = 'una frase de cinco palabras') =>
    transcribirConIdioma(estado, async ({ idioma }) => {
      asked.push(idioma);
      return { text, language, segments: [], words: [] };
    });
  expect(await hear('pt', 'Sí.')).not.toHaveProperty('nuevo');
  expect(await hear('es')).not.toHaveProperty('nuevo');
  expect(await hear('es')).toMatchObject({ nuevo: 'es' });
  for (let window = 0; window < 9; window++) await hear('en');
  expect(asked.slice(3, 11)).toEqual(Array(8).fill('es'));
  expect(await hear('en')).toMatchObject({ cambio: 'en' });
});
