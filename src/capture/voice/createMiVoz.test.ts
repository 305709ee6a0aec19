import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FrasesPorRepetir } from './enrolment';

const microphone = vi.hoisted(() => ({ isOpen: false }));
const seconds = vi.hoisted(() => ({ read: 3 }));
const buildEnrollmentVector = vi.hoisted(() => vi.fn());
const saveVoiceFingerprint = vi.hoisted(() => vi.fn());
const ensureEmbeddingModel = vi.hoisted(() => vi.fn());
vi.mock('./embedding', () => ({ ensureEmbeddingModel, hayModeloDeHuella: async () => true }));
vi.mock('./fingerprint', () => ({
  getVoiceFingerprints: () => [],
  loadVoiceFingerprints: async () => [],
  saveVoiceFingerprint,
}));
vi.mock('./enrolment', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  buildEnrollmentVector,
  async openEnrollmentRecorder() {
    await new Promise((resolve) => setTimeout(resolve, OPENS_AFTER_MS));
    microphone.isOpen = true;
    return {
      analizador: null,
      empezar() {},
      terminar: async () => new Float32Array(seconds.read * 16_000),
      cerrar() {
        microphone.isOpen = false;
      },
    };
  },
}));

const OPENS_AFTER_MS = 1000;
const { createMiVoz } = await import('./createMiVoz');

beforeEach(() => {
  vi.useFakeTimers();
  microphone.isOpen = false;
  seconds.read = 3;
  ensureEmbeddingModel.mockResolvedValue(true);
  buildEnrollmentVector.mockReset().mockResolvedValue({ vector: [1], coherencia: [] });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => void vi.useRealTimers());

async function reading() {
  const miVoz = createMiVoz(() => 'token');
  miVoz.open();
  const opening = miVoz.empezar();
  await vi.advanceTimersByTimeAsync(OPENS_AFTER_MS);
  await opening;
  const read = async () => {
    miVoz.alternar();
    miVoz.alternar();
    // Pressed again while the sentence is still being read.
    miVoz.alternar();
    await vi.advanceTimersByTimeAsync(0);
  };
  return { miVoz, read };
}

test('the microphone of a dialog that was closed meanwhile is closed, too', async () => {
  const miVoz = createMiVoz(() => 'token');
  const close = miVoz.open();
  const opening = miVoz.empezar();
  close();
  await vi.advanceTimersByTimeAsync(OPENS_AFTER_MS);
  await opening;
  expect(microphone.isOpen).toBe(false);
  expect(miVoz.getState().paso).toBe('inicio');
});

test('a short sentence is read again, one that never ends is cut', async () => {
  const { miVoz, read } = await reading();
  seconds.read = 1.9;
  await read();
  expect(miVoz.getState()).toMatchObject({ frase: 0, grabando: false });
  expect(miVoz.getState().error).toMatch(/muy corta/);
  seconds.read = 25;
  miVoz.alternar();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(miVoz.getState()).toMatchObject({ frase: 1, grabando: false, error: null });
});

test('the sentence that sounds unlike the others is read again, and no other', async () => {
  buildEnrollmentVector.mockRejectedValueOnce(
    new FrasesPorRepetir('frase distinta de las demás', [2, 4]),
  );
  const { miVoz, read } = await reading();
  for (let sentence = 0; sentence < 5; sentence++) await read();
  expect(miVoz.getState()).toMatchObject({ paso: 'leyendo', frase: 2 });
  expect(microphone.isOpen).toBe(true);
  await read();
  expect(miVoz.getState().paso).toBe('hecho');
  expect(microphone.isOpen).toBe(false);
  expect(saveVoiceFingerprint).toHaveBeenCalledWith(
    { vector: [1], idioma: 'es', frases: 5 },
    'token',
  );
});

test('nobody waits with an open microphone for a server that is away', async () => {
  let answer = () => {};
  saveVoiceFingerprint.mockReturnValueOnce(new Promise<void>((resolve) => (answer = resolve)));
  const { miVoz, read } = await reading();
  for (let sentence = 0; sentence < 5; sentence++) await read();
  expect(miVoz.getState()).toMatchObject({ paso: 'calculando', guardando: true });
  expect(microphone.isOpen).toBe(false);
  answer();
  await vi.advanceTimersByTimeAsync(0);
  expect(miVoz.getState()).toMatchObject({ paso: 'hecho', guardando: false });
});

test('nobody reads on once the model turns out to be missing', async () => {
  ensureEmbeddingModel.mockResolvedValue(false);
  const { miVoz } = await reading();
  expect(miVoz.getState().paso).toBe('inicio');
  expect(miVoz.getState().error).toMatch(/No se pudo guardar tu voz/);
  expect(microphone.isOpen).toBe(false);
});
