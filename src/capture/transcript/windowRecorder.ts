import { traducir } from '../../i18n';

const TYPES = ['audio/webm;codecs=opus', 'audio/webm', 'audio/ogg;codecs=opus', 'audio/mp4'];
/** Less than this is no sound but the frame of a file. */
const SMALLEST = 3000;
/** A cut falls into a pause around its time: a word in two halves is heard wrong twice. */
const EARLY = 0.8;
const LATE_MS = 3000;

interface WindowRecorderOptions {
  windowMs: number;
  /** Calls back whenever nobody speaks; null where that isn't known. */
  inEachPause: ((listener: () => void) => void) | null;
  /** What is to be recorded now; null while nothing can be heard. */
  sound(): MediaStream | null;
  /** Seconds since the recording started. */
  clock(): number;
  onWindow(blob: Blob, offset: number): void;
  /** Nothing more can be recorded. */
  onLost(message: string): void;
}

export interface WindowRecorder {
  /** Resolves once the last window has been handed over. */
  stop(): Promise<void>;
}

/** Cuts what is heard into files of their own. The last ends once the next one hears, so no word falls between. */
export function startWindowRecorder({
  windowMs,
  inEachPause,
  sound,
  clock,
  onWindow,
  onLost,
}: WindowRecorderOptions): WindowRecorder {
  const mimeType = TYPES.find((type) => MediaRecorder.isTypeSupported(type));
  let isActive = true;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isLongEnough = false;
  let current: MediaRecorder | null = null;
  const running = new Set<MediaRecorder>();
  /** Those that haven't handed over their window yet. */
  const ending = new Set<Promise<void>>();

  function lose(message: string): void {
    if (!isActive) return;
    isActive = false;
    clearTimeout(timer);
    // Whoever is told stops this recorder, which may not have begun yet.
    setTimeout(() => onLost(message));
  }

  function next(): void {
    clearTimeout(timer);
    const before = [...running];
    const finishBefore = () => before.forEach(finish);
    const stream = sound();
    current = stream && begin(stream, finishBefore);
    if (!current) finishBefore();
    isLongEnough = false;
    if (!isActive) return;
    timer = inEachPause ? setTimeout(waitForPause, windowMs * EARLY) : setTimeout(next, windowMs);
  }

  function waitForPause(): void {
    isLongEnough = true;
    timer = setTimeout(next, windowMs * (1 - EARLY) + LATE_MS);
  }

  /** `onBegun` is told once it hears, or never will. */
  function begin(stream: MediaStream, onBegun: () => void): MediaRecorder | null {
    const offset = clock();
    const chunks: Blob[] = [];
    try {
      const recorder = new MediaRecorder(stream, mimeType ? { mimeType } : {});
      recorder.ondataavailable = ({ data }) => {
        if (data.size > 0) chunks.push(data);
      };
      const ended = new Promise<void>((resolve) => {
        recorder.onstop = () => {
          const blob = new Blob(chunks, { type: recorder.mimeType || mimeType || 'audio/webm' });
          if (blob.size >= SMALLEST) onWindow(blob, offset);
          running.delete(recorder);
          ending.delete(ended);
          resolve();
          onBegun();
          // It stops by itself when its tracks end.
          if (recorder === current && isActive) next();
        };
      });
      recorder.onerror = () => {
        onBegun();
        lose(
          traducir('No se pudo continuar la captura de audio. Finalizando y guardando el recap…'),
        );
      };
      recorder.onstart = onBegun;
      recorder.start();
      running.add(recorder);
      ending.add(ended);
      return recorder;
    } catch (error) {
      console.warn('[rec]', error);
      lose(traducir('La captura de audio se interrumpió. Finalizando y guardando el recap…'));
      return null;
    }
  }

  function finish(recorder: MediaRecorder): void {
    if (recorder.state !== 'inactive') recorder.stop();
  }

  next();
  inEachPause?.(() => {
    if (isActive && isLongEnough) next();
  });
  return {
    async stop() {
      isActive = false;
      clearTimeout(timer);
      [...running].forEach(finish);
      await Promise.all(ending);
    },
  };
}
