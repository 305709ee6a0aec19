import { messageOf } from '../../platform/messageOf';
import type { DiarizationAnswer, DiarizationRequest, DiarizationResult } from './messages';
import type { DiarizationOptions } from './options';
import { cerrarWorkerDeDiarizacion, obtenerWorkerDeDiarizacion } from './worker';

/** How far the work is: a step, and a text on it. */
export type OnStage = (stage: string, detail: string) => void;

/** Finds who speaks when in a finished recording at 16 kHz. The samples are gone afterwards. */
export function diarizarEnWorker(
  audio: Float32Array,
  { opts = {}, onStage }: { opts?: DiarizationOptions; onStage?: OnStage | undefined } = {},
): Promise<DiarizationResult> {
  return new Promise((resolve, reject) => {
    const worker = startWorker((error) =>
      reject(new Error(`No se pudo iniciar el worker: ${error}`)),
    );
    if (!worker) return;
    worker.onerror = ({ message }) => {
      cerrarWorkerDeDiarizacion();
      reject(new Error(message || 'worker error'));
    };
    worker.onmessage = ({ data }: MessageEvent<DiarizationAnswer>) => {
      if (data.type === 'stage') onStage?.(data.stage, data.detail);
      if (data.type !== 'result' && data.type !== 'error') return;
      worker.onmessage = null;
      if (data.type === 'result') resolve(data);
      else reject(new Error(data.message));
    };
    tell(worker, { type: 'run', payload: { audio, opts } }, audio);
  });
}

/** The page's worker, or null after telling why there is none. */
export function startWorker(onError: (message: string) => void): Worker | null {
  try {
    return obtenerWorkerDeDiarizacion();
  } catch (error) {
    onError(messageOf(error));
    return null;
  }
}

/** Samples are handed over, not copied. */
export const tell = (worker: Worker, request: DiarizationRequest, samples?: Float32Array) =>
  worker.postMessage(request, samples ? [samples.buffer] : []);
