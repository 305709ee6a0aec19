// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { updateMeeting } from '../../backend/calls/recaps';
import { manageVoiceprintsList } from '../../backend/calls/speakers';
import { transcribirConTiempos } from '../../backend/calls/speech';
import { createDiarizacion } from './diarizacion';
import type { DiarizationAnswer, DiarizationRequest } from './messages';
import { diarizarGrabacion } from './pipeline';
import { cerrarWorkerDeDiarizacion } from './worker';

vi.mock('../../backend/calls/recaps');
vi.mock('../../backend/calls/speakers');
vi.mock('../../backend/calls/speech');
/** Each window is as many seconds long as it has bytes; every second ten of them are silent. */
vi.mock('../audio', () => {
  const read = async (blob: Blob) => ({
    samples: new Float32Array(blob.size * 16_000).map((_, at) =>
      at % 320_000 < 160_000 ? 0.5 : 0,
    ),
  });
  return {
    decodeAudioTo16k: read,
    decodeBlobsTo16k: (blobs: Blob[]) => read(new Blob(blobs)),
    encodeWavPcm16: () => new Blob(),
  };
});

const ANA = [1, 0];
const NOBODY = [0, 1];
const result = {
  type: 'result' as const,
  numSpeakers: 2,
  centroids: [ANA, NOBODY],
  durationSec: 25,
  segments: [
    { start: 0, end: 10, speaker: 0 },
    { start: 20, end: 25, speaker: 1 },
  ],
};

let asked: DiarizationRequest[];
let started: number;
/** What the worker answers. */
let answers: (request: DiarizationRequest) => DiarizationAnswer | null;

beforeEach(() => {
  asked = [];
  started = 0;
  answers = ({ type }) => (type === 'live-finish' || type === 'run' ? result : null);
  vi.stubGlobal(
    'Worker',
    class {
      onmessage: ((event: { data: DiarizationAnswer }) => void) | null = null;
      constructor() {
        started += 1;
      }
      postMessage(request: DiarizationRequest) {
        asked.push(request);
        const data = answers(request);
        if (data) queueMicrotask(() => this.onmessage?.({ data }));
      }
      terminate() {
        this.onmessage = null;
      }
    },
  );
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.mocked(manageVoiceprintsList).mockResolvedValue([
    { id: 3, workspace_id: 'w', knowledge_entity_id: 7, label: 'Ana', embedding: ANA, weight: 3 },
  ]);
});
afterEach(() => {
  cerrarWorkerDeDiarizacion();
  vi.useRealTimers();
  vi.resetAllMocks();
});

const recorded = async () => {
  const diarizacion = createDiarizacion({ workspaceId: () => 'w', token: () => 't' });
  diarizacion.feedDiarWindow(new Blob(['x'.repeat(25)]), 100);
  const said = (start: number, end: number, text: string) => ({ start, end, text });
  const segments = [said(0, 3, 'Hola.'), said(21, 24, 'Qué tal.')];
  diarizacion.take(0, { transcript: 'Hola. Qué tal.', segments, words: [] });
  await vi.waitFor(() => expect(asked).toHaveLength(3));
  return diarizacion;
};

test('a recording is heard in pieces, and its recap says who said what', async () => {
  const diarizacion = await recorded();
  expect(asked.flatMap((one) => (one.type === 'live-chunk' ? one.payload.offset : []))).toEqual([
    100, 120,
  ]);

  await diarizacion.cerrarDiarizacion(5, 'Hola. Qué tal.');
  const match = { name: 'Ana', id: 3, knowledge_entity_id: 7, score: 1 };
  expect(vi.mocked(updateMeeting).mock.calls).toEqual([
    [5, { transcription_diarized: '[0:00] Speaker A: Hola.\n[0:21] Speaker B: Qué tal.' }, 't'],
    [
      5,
      {
        speaker_centroids: [
          { speaker: 0, centroid: ANA, match },
          { speaker: 1, centroid: NOBODY, match: null },
        ],
      },
      't',
    ],
  ]);
  expect([started, vi.mocked(transcribirConTiempos).mock.calls]).toEqual([1, []]);
});

test.each([
  // Ana is the user, as the sound of most of her words told.
  [[true, false], 'Yo', 'Speaker B'],
  [[false, true], 'Speaker A', 'Yo'],
  [[false, false], 'Speaker A', 'Speaker B'],
])('whoever recorded stays "Yo": %j', async ([first = false, second = false], one, other) => {
  const diarizacion = await recorded();
  await diarizacion.cerrarDiarizacion(5, '', [
    { start: 0, end: 3, yo: first },
    { start: 21, end: 22, yo: !second },
    { start: 22, end: 24, yo: second },
  ]);
  const [[, text], [, voices]] = vi.mocked(updateMeeting).mock.calls as [Call, Call];
  expect(text.transcription_diarized).toBe(`[0:00] ${one}: Hola.\n[0:21] ${other}: Qué tal.`);
  expect(voices.speaker_centroids?.map(({ yo = false }) => yo)).toEqual([first, second]);
});
type Call = Parameters<typeof updateMeeting>;

test('a text without speakers never hides the user’s own lines', async () => {
  const nobody = { ...result, numSpeakers: 0, centroids: [], segments: [] };
  answers = ({ type }) => (type === 'live-finish' ? nobody : null);
  const diarizacion = await recorded();
  await diarizacion.cerrarDiarizacion(5, '', [{ start: 0, end: 3, yo: true }]);
  expect(updateMeeting).not.toHaveBeenCalled();
});

test('what is said is labelled as far as it is known who speaks', async () => {
  answers = ({ type }) =>
    type === 'live-chunk'
      ? { ...result, type: 'live', turns: [{ start: 0, end: 10, speaker: 1 }] }
      : null;
  const diarizacion = await recorded();
  await vi.waitFor(() =>
    expect(diarizacion.live.text).toBe('[0:00] Speaker A: Hola.\n[0:21] Qué tal.'),
  );
});

test('a worker that never finishes is replaced, and another one hears the whole', async () => {
  const diarizacion = await recorded();
  answers = ({ type }) => (type === 'run' ? result : null);
  vi.useFakeTimers();
  const closed = diarizacion.cerrarDiarizacion(5, '');
  await vi.advanceTimersByTimeAsync(20_000);
  await closed;
  expect([started, asked.at(-1)?.type]).toEqual([2, 'run']);
  expect(updateMeeting).toHaveBeenCalledTimes(2);
});

test('without its models nothing of a recap changes', async () => {
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => {});
  answers = ({ type }) =>
    type === 'live-chunk' ? null : { type: 'error', message: 'No se pueden leer los modelos' };
  const diarizacion = await recorded();
  await diarizacion.cerrarDiarizacion(5, 'Hola.');
  expect(updateMeeting).not.toHaveBeenCalled();
  expect(warned).toHaveBeenLastCalledWith(
    '[diarization] finalize:',
    'No se pueden leer los modelos',
  );
});

test.each([
  [69, false],
  [70, true],
])('%i of a hundred words heard again are enough: %s', async (count, isEnough) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const words = Array.from({ length: count }, (_, at) => ({ start: 1, end: 2, word: `w${at}` }));
  vi.mocked(transcribirConTiempos).mockResolvedValue({
    transcript: '',
    segments: [],
    words,
    language: 'es',
  });
  const found = await diarizarGrabacion({
    audioBlobs: [new Blob(['x'])],
    workspaceId: 'w',
    token: 't',
    plainTranscript: 'una '.repeat(100),
  });
  expect(found !== null).toBe(isEnough);
});
