// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { storeUser } from '../../backend/tokens';
import { normalizarVector, type VoiceFingerprint } from '../../records/voice';

const huellaDeVozLeer = vi.hoisted(() => vi.fn());
const embedVoice = vi.hoisted(() => vi.fn());
const ensureEmbeddingModel = vi.hoisted(() => vi.fn());
vi.mock('../../backend/calls/speakers', () => ({ huellaDeVozLeer }));
vi.mock('./embedding', () => ({ embedVoice, ensureEmbeddingModel }));

const { hasVoiceFingerprint, loadVoiceFingerprints } = await import('./fingerprint');
const { calibrateOwnVoice, classifyOwnVoice, markOwnVoice } = await import('./marking');
const { buildEnrollmentVector } = await import('./enrolment');
const { ownVoice } = await import('./ownVoice');

const own = { modelo: 'wespeaker-r34-uint8', embedding: [2, 0, 0] } as VoiceFingerprint;

beforeEach(async () => {
  localStorage.clear();
  storeUser({ id: 'ana' });
  huellaDeVozLeer.mockReset().mockResolvedValue([own]);
  embedVoice.mockReset();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await loadVoiceFingerprints();
});

test('a fingerprint serves its person alone, also without the server', async () => {
  huellaDeVozLeer.mockRejectedValue(new Error('offline'));
  await loadVoiceFingerprints();
  expect(hasVoiceFingerprint()).toBe(true);
  storeUser({ id: 'beto' });
  expect(hasVoiceFingerprint()).toBe(false);
  storeUser({ id: 'ana' });
  huellaDeVozLeer.mockResolvedValue([{ ...own, modelo: 'another' }]);
  await loadVoiceFingerprints();
  expect(hasVoiceFingerprint()).toBe(false);
});

test('a recording reads the enrolled voice, and the model that tells it from others', async () => {
  storeUser({ id: 'beto' });
  expect(ownVoice.hasVoiceFingerprint()).toBe(false);
  ownVoice.prepareVoiceFingerprint();
  await vi.waitFor(() => expect(ensureEmbeddingModel).toHaveBeenCalled());
  expect(ownVoice.hasVoiceFingerprint()).toBe(true);
});

test.each([
  [0.5, true],
  [0.4999, null],
  [0.3, null],
  [0.2999, false],
  [Number.NaN, null],
])('a likeness of %f means %s', (likeness, yo) => expect(classifyOwnVoice(likeness)).toBe(yo));

test('each piece of a window is measured, but for what is too short', async () => {
  embedVoice.mockResolvedValueOnce([0.8, 0.6, 0]).mockResolvedValueOnce([0, 1, 0]);
  const segments = [
    { start: 0, end: 9, text: 'Voy yo.' },
    { start: 9, end: 9.9, text: 'Sí.' },
    { start: 9.9, end: 10, text: ' ' },
    { start: 10, end: 12, text: 'Gracias.' },
  ];
  expect(await markOwnVoice(new Float32Array(192_000), segments, { desde: 30 })).toEqual([
    { t: 30, yo: true, parecido: 0.8, v: [0.8, 0.6, 0] },
    { t: 39, yo: null },
    { t: 40, yo: false, parecido: 0, v: [0, 1, 0] },
  ]);
  expect(embedVoice.mock.calls.map(([piece]) => piece.length)).toEqual([96_000, 32_000]);
  embedVoice.mockRejectedValue(new Error('tardó demasiado'));
  expect(await markOwnVoice(new Float32Array(192_000), segments)).toBeNull();
});

const mark = (t: number, ...direction: number[]) => {
  const v = normalizarVector(direction);
  const parecido = v[0] ?? 0;
  return { t, v, parecido, yo: classifyOwnVoice(parecido) };
};

test('a meeting tells its own voices apart better than the fingerprint does', () => {
  const others = [mark(1, 0.05, 0, 1), mark(2, 0, 0.1, 1)];
  // In this room the user sounds half like their fingerprint.
  const user = [mark(3, 0.6, 0.8, 0), mark(4, 0.55, 0.8, 0.1), mark(5, 0.45, 0.9, 0)];
  expect(calibrateOwnVoice([...others, ...user])).toEqual(
    new Map([
      [1, false],
      [2, false],
      [3, true],
      [4, true],
      [5, true],
    ]),
  );
  expect(calibrateOwnVoice(others)).toBeNull();
  expect(calibrateOwnVoice([...others, mark(6, 0.2, 1, 0)])).toBeNull();
});

test('a sentence that somebody else read, or that is too short, is named', async () => {
  const sentence = new Float32Array(32_000);
  await expect(buildEnrollmentVector([sentence, sentence.subarray(1), undefined])).rejects.toEqual(
    expect.objectContaining({ motivo: 'frase muy corta', frases: [1, 2] }),
  );
  for (const vector of [
    [1, 0],
    [1, 0.1],
    [0, 1],
    [1, 0],
    [1, 0],
  ])
    embedVoice.mockResolvedValueOnce(vector);
  await expect(buildEnrollmentVector(Array(5).fill(sentence))).rejects.toEqual(
    expect.objectContaining({ motivo: 'frase distinta de las demás', frases: [2] }),
  );
});
