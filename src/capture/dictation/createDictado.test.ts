import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ServerFunctionError } from '../../backend/caller';
import { transcribirVentana } from '../../backend/calls/speech';
import { setRecordingActive } from '../../platform/recordingGuard';
import { createDictado } from './createDictado';

const microphone = vi.hoisted(() => ({ isOpen: false, loudness: 0.1 }));
vi.mock('../../backend/calls/speech');
vi.mock('../transcript/voiceActivity', () => ({
  prepararDeteccionDeVoz: () => () => {},
  detectarVoz: async () => ({ voz: true }),
}));
vi.mock('../voice/enrolment', () => ({
  async openEnrollmentRecorder() {
    microphone.isOpen = true;
    return {
      analizador: null,
      empezar() {},
      terminar: async () => new Float32Array(16_000).fill(microphone.loudness),
      cerrar() {
        microphone.isOpen = false;
      },
    };
  },
}));

const onWords = vi.fn();
let dictado: ReturnType<typeof createDictado>;
let close: () => void;
beforeEach(async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  microphone.loudness = 0.1;
  onWords.mockReset();
  vi.mocked(transcribirVentana)
    .mockReset()
    .mockResolvedValue({ text: ' Hola ', segments: [], words: [], language: 'es' });
  dictado = createDictado({ workspaceId: 'w', getToken: () => 't', onWords });
  close = dictado.open();
  dictado.escuchar();
  expect(dictado.getState().paso).toBe('abriendo');
  await vi.advanceTimersByTimeAsync(0);
  expect([microphone.isOpen, dictado.getState().paso]).toEqual([true, 'escuchando']);
});
afterEach(() => {
  close();
  vi.useRealTimers();
});

test('a long speech ends by itself, and nobody is recorded meanwhile', async () => {
  await vi.advanceTimersByTimeAsync(60_000);
  expect(onWords.mock.calls).toEqual([['Hola']]);
  expect([microphone.isOpen, dictado.getState().paso]).toEqual([false, 'quieto']);
});

test('a recording takes the microphone, and nobody gets it before the end', async () => {
  setRecordingActive(true);
  await vi.advanceTimersByTimeAsync(0);
  expect(onWords).toHaveBeenCalledWith('Hola');
  dictado.escuchar();
  expect(dictado.getState().aviso).toBe('Hay una grabación en curso');
  expect(microphone.isOpen).toBe(false);
  setRecordingActive(false);
});

test('who types before the microphone is open is neither heard nor asked to wait', async () => {
  dictado.escuchar();
  dictado.terminar();
  expect(dictado.getState().paso).toBe('quieto');
  await vi.advanceTimersByTimeAsync(0);
  expect([microphone.isOpen, dictado.getState().paso]).toEqual([false, 'quieto']);
});

test('silence isn’t sent anywhere', async () => {
  microphone.loudness = 0;
  dictado.terminar();
  await vi.advanceTimersByTimeAsync(0);
  expect(dictado.getState().nada).toBe(true);
  expect(transcribirVentana).not.toHaveBeenCalled();
});

const refusal = (status: number, code?: string) =>
  new ServerFunctionError('No se puede.', status, { code, percent: 40 } as object);

test('what was said waits for the model, and for another attempt where something failed', async () => {
  vi.mocked(transcribirVentana)
    .mockRejectedValueOnce(refusal(503, 'modelo_en_camino'))
    .mockRejectedValueOnce(refusal(501));
  dictado.terminar();
  await vi.advanceTimersByTimeAsync(0);
  expect(dictado.getState().aviso).toContain('40 %');
  await vi.advanceTimersByTimeAsync(3000);
  expect(dictado.getState()).toMatchObject({ aviso: 'No se puede.', puedeReintentar: true });
  dictado.reintentar();
  await vi.advanceTimersByTimeAsync(0);
  expect(onWords).toHaveBeenCalledWith('Hola');
});

test('words that come after the person has left go nowhere', async () => {
  dictado.terminar();
  close();
  await vi.advanceTimersByTimeAsync(0);
  expect(onWords).not.toHaveBeenCalled();
});
