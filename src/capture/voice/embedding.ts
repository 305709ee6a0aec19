import { messageOf } from '../../platform/messageOf';
import type { HuellaAnswer, HuellaQuestion } from './embeddingWorker';

const MODEL = '/models/huella/wespeaker-r34-uint8.onnx';
const LONGEST_LOAD_MS = 30_000;
const LONGEST_ANSWER_MS = 10_000;

interface Request {
  resolve(vector: number[]): void;
  reject(error: Error): void;
}

let worker: Worker | null = null;
let preparing: Promise<boolean> | null = null;
let isReady = false;
let requests = 0;
const waiting = new Map<number, Request>();

/** Whether a voice can be measured this instant. */
export const isEmbeddingModelReady = (): boolean => isReady;

let looked: Promise<boolean> | null = null;

/** Whether this server has the model at all. */
export function hayModeloDeHuella(): Promise<boolean> {
  looked ??= fetch(MODEL, { method: 'HEAD' }).then(
    ({ ok }) => ok,
    () => {
      looked = null;
      return false;
    },
  );
  return looked;
}

/** Resolves to whether the model is there. All who ask meanwhile share one attempt. */
export function ensureEmbeddingModel(): Promise<boolean> {
  preparing ??= prepare().then(
    () => true,
    (error) => {
      console.warn('[huella] no se pudo preparar el modelo:', messageOf(error));
      stopEmbeddingWorker();
      return false;
    },
  );
  return preparing;
}

async function prepare(): Promise<void> {
  const limit = AbortSignal.timeout(LONGEST_LOAD_MS);
  const tooLong = new Promise<never>((_, reject) => {
    limit.onabort = () => reject(new Error('el modelo de huella tardó demasiado en cargar'));
  });
  await Promise.race([load(limit), tooLong]);
}

async function load(signal: AbortSignal): Promise<void> {
  const response = await fetch(MODEL, { signal });
  if (!response.ok) throw new Error(`modelo de huella: ${response.status}`);
  const modelo = await response.arrayBuffer();
  signal.throwIfAborted();
  const own = new Worker(new URL('./embeddingWorker.ts', import.meta.url), { type: 'module' });
  worker = own;
  await new Promise<void>((resolve, reject) => {
    own.onmessage = ({ data }: MessageEvent<HuellaAnswer>) => {
      if (data.tipo === 'listo') resolve();
      else if (data.tipo === 'error' && data.id === undefined) reject(new Error(data.motivo));
      else settle(data);
    };
    own.onerror = ({ message }) => {
      reject(new Error(message));
      if (worker === own) stopEmbeddingWorker();
    };
    ask(own, { tipo: 'cargar', modelo }, [modelo]);
  });
  isReady = true;
}

const ask = (to: Worker, question: HuellaQuestion, handedOver: Transferable[]) =>
  to.postMessage(question, handedOver);

function settle(answer: Exclude<HuellaAnswer, { tipo: 'listo' }>): void {
  const request = waiting.get(answer.id ?? 0);
  waiting.delete(answer.id ?? 0);
  if (answer.tipo === 'respuesta') request?.resolve(answer.vector);
  else request?.reject(new Error(answer.motivo));
}

/** The voice in mono samples at 16 kHz, as a direction of length one. */
export async function embedVoice(samples: Float32Array): Promise<number[]> {
  const isThere = await ensureEmbeddingModel();
  const asked = worker;
  if (!isThere || !asked) throw new Error('el modelo de huella no está disponible');
  const id = ++requests;
  const muestras = samples.slice();
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => {
      waiting.delete(id);
      reject(new Error('tardó demasiado'));
    }, LONGEST_ANSWER_MS);
    const done = <Value>(settle: (value: Value) => void) => {
      return (value: Value) => {
        clearTimeout(timer);
        settle(value);
      };
    };
    waiting.set(id, { resolve: done(resolve), reject: done(reject) });
    ask(asked, { tipo: 'vector', id, muestras }, [muestras.buffer]);
  });
}

/** The next who needs it starts another one. */
export function stopEmbeddingWorker(): void {
  worker?.terminate();
  worker = null;
  preparing = null;
  isReady = false;
  for (const request of waiting.values()) request.reject(new Error('worker apagado'));
  waiting.clear();
}
