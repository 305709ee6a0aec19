import { messageOf } from '../../platform/messageOf';
import { startWorker, tell } from './batchRun';
import type {
  DiarizationAnswer,
  DiarizationRequest,
  DiarizationResult,
  LiveMessage,
} from './messages';
import type { DiarizationOptions } from './options';
import { cerrarWorkerDeDiarizacion } from './worker';

const LONGEST_FINISH_MS = 20_000;

interface LiveRunOptions {
  opts?: DiarizationOptions;
  onLive(message: LiveMessage): void;
  onReady?(): void;
  onError(message: string): void;
}

export interface LiveRun {
  /** Samples at 16 kHz, and the second of the recording at which they begin. They are gone afterwards. */
  feed(audio: Float32Array, offset: number): void;
  /** Who spoke when, or null where that doesn't come. */
  finish(): Promise<DiarizationResult | null>;
  dispose(): void;
}

/** Finds out who speaks while a recording goes on. */
export function abrirDiarizacionEnVivo({
  opts = {},
  onLive,
  onReady,
  onError,
}: LiveRunOptions): LiveRun {
  const worker = startWorker((error) => onError(`No se pudo iniciar el worker en vivo: ${error}`));
  if (!worker) return { feed() {}, finish: async () => null, dispose() {} };
  let finished: ((result: DiarizationResult | null) => void) | null = null;

  function hear({ data }: MessageEvent<DiarizationAnswer>): void {
    if (data.type === 'ready') onReady?.();
    if (data.type === 'live') onLive(data);
    if (data.type === 'error') onError(data.message);
    if (data.type === 'result') finished?.(data);
    if (data.type === 'error') finished?.(null);
  }
  worker.onmessage = hear;
  worker.onerror = ({ message }) => {
    cerrarWorkerDeDiarizacion();
    onError(message || 'worker error');
    finished?.(null);
  };

  function ask(request: DiarizationRequest, samples?: Float32Array): boolean {
    try {
      tell(worker as Worker, request, samples);
      return true;
    } catch (error) {
      onError(messageOf(error));
      return false;
    }
  }

  ask({ type: 'live-init', payload: { opts } });
  return {
    feed: (audio, offset) => void ask({ type: 'live-chunk', payload: { audio, offset } }, audio),
    async finish() {
      let timer: ReturnType<typeof setTimeout> | undefined;
      const result = await new Promise<DiarizationResult | null>((resolve) => {
        finished = resolve;
        timer = setTimeout(() => resolve(null), LONGEST_FINISH_MS);
        if (!ask({ type: 'live-finish' })) resolve(null);
      });
      clearTimeout(timer);
      finished = null;
      // Whoever asks the worker next would take the late answer for its own.
      if (!result) cerrarWorkerDeDiarizacion();
      return result;
    },
    dispose() {
      if (worker.onmessage === hear) worker.onmessage = null;
    },
  };
}
