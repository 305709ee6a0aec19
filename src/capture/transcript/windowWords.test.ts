import { beforeEach, expect, test, vi } from 'vitest';
import { transcribirConTiempos, transcribirVentana } from '../../backend/calls/speech';
import { crearEstadoDeIdioma } from './language';
import { createListener, zeroedStats } from './windowWords';

vi.mock('../../backend/calls/speech');
vi.mock('../audio', () => ({
  decodeBlobsTo16k: async () => ({ samples: new Float32Array(16_000).fill(0.5), durationSec: 1 }),
  encodeWavPcm16: () => new Blob(),
}));

const segments = [
  { start: 0, end: 2, text: 'yo les escribo mañana' },
  { start: 2, end: 4, text: 'buenísimo' },
];
const heard = { segments, words: [], language: 'es' };
const text = 'yo les escribo mañana buenísimo';

beforeEach(() => {
  vi.mocked(transcribirVentana).mockResolvedValue({ ...heard, text });
  vi.mocked(transcribirConTiempos).mockResolvedValue({ ...heard, transcript: text });
});

test.each([true, false])(
  'the own voice and the language are found, where speakers are told apart, too: %s',
  async (tellsApart) => {
    const idioma = crearEstadoDeIdioma('');
    const take = vi.fn();
    const marks = [{ t: 10, yo: true }];
    const listen = createListener({
      transcript: { text: '' },
      idioma,
      stats: zeroedStats(),
      detectarVoz: async () => ({ voz: true }),
      voice: {
        prepareVoiceFingerprint() {},
        hasVoiceFingerprint: () => true,
        markOwnVoice: async () => marks,
      },
      speakers: tellsApart ? { take } : null,
      workspaceId: () => 'w',
      token: () => 't',
      onLanguage() {},
      onSpeech() {},
    });
    const window = { blobs: [new Blob()], offset: 10, until: 10 };
    expect(await listen(window)).toEqual([text, 10, segments, marks]);
    await listen(window);
    expect(idioma.paraElRecap).toBe('es');
    expect(take).toHaveBeenCalledTimes(tellsApart ? 2 : 0);
  },
);
