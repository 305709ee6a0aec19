import { expect, test } from 'vitest';
import { clipsOf, embedSegments } from './embedding';
import { segmentAudio } from './segmentation';

const RATE = 16_000;

/** Hears a class in each hundredth of the sound. */
const model = (classes: string) => ({
  run: async () => ({
    logits: {
      dims: [1, 100, 7],
      data: [...classes.padEnd(100, '0')].flatMap((own) =>
        Array.from({ length: 7 }, (_, at) => (at === Number(own) ? 50 : 0)),
      ),
    },
  }),
});

test.each([
  ['silence is nobody', '', []],
  ['two people', '1111111111222222222', ['0–1: 1', '1–1.9: 2']],
  ['what both say is the first one’s', '1111114441111666222222', ['0–1.3: 1', '1.3–2.2: 2']],
  ['what is too short is left out', '1111110022222', ['0–0.6: 1']],
])('%s', async (_, classes, heard) => {
  const { segments } = await segmentAudio(model(classes), new Float32Array(10 * RATE));
  expect(segments.map(({ start, end, localId }) => `${start}–${end}: ${localId}`)).toEqual(heard);
  expect(segments.every(({ confidence }) => confidence === 1)).toBe(true);
});

test('a model that tells no speakers apart is refused', async () => {
  const other = { run: async () => ({ logits: { dims: [1, 100, 2], data: [] } }) };
  await expect(segmentAudio(other, new Float32Array(RATE))).rejects.toThrow(/separación/);
});

test('a voice is heard in all that it says, up to twenty seconds', async () => {
  const audio = Float32Array.from({ length: 40 * RATE }, (_, at) => Math.floor(at / RATE));
  const long = clipsOf(audio, [
    { start: 2, end: 17 },
    { start: 20, end: 40 },
  ]);
  expect([long.length / RATE, long[0], long.at(-1)]).toEqual([20, 2, 24]);
  const short = clipsOf(audio, [{ start: 1, end: 1.2 }]);
  expect([short.length, short[0], short.at(-1)]).toEqual([6400, 1, 0]);

  let runs = 0;
  const voice = { run: async () => ({ embs: { dims: [1, 2], data: [3 * ++runs, 0] } }) };
  const segments = [1, 2, 1].map((localId, at) => ({ start: at, end: at + 1, chunk: 0, localId }));
  const done: number[] = [];
  const vectors = await embedSegments(voice, audio, segments, (count) => done.push(count));
  expect([vectors, runs, done]).toEqual([
    [
      [1, 0],
      [1, 0],
      [1, 0],
    ],
    2,
    [0, 1, 2],
  ]);
});
