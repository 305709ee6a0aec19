import { messageOf } from '../../platform/messageOf';
import { classifyFailure, type Failure } from './failures';
import { createPatience, type Say } from './patience';

/** A piece of the recording; each of its files can be decoded by itself. */
export interface RecordingWindow {
  blobs: Blob[];
  /** Seconds since the recording started. */
  offset: number;
}

const MOST = 60;
/** A minute of sound at most, so that one answer doesn't keep the next ones waiting. */
const MOST_JOINED_MS = 60_000;
const DROPPED_MS = 8000;

interface QueueOptions {
  windowMs: number;
  /** Turns one window into words. What it throws decides whether the window is tried again. */
  transcribe(window: RecordingWindow): Promise<void>;
  /** A window is being transcribed. */
  onWorking(isWorking: boolean): void;
  onDropped(reason: Failure | 'full', error?: unknown): void;
  say: Say;
}

/** Windows wait here for their words, one after the other, for as long as it takes. */
export function createWindowQueue({ windowMs, ...options }: QueueOptions) {
  const { transcribe, onWorking, onDropped, say } = options;
  const patience = createPatience(say);
  const mostJoined = Math.max(1, Math.floor(MOST_JOINED_MS / windowMs));
  let windows: RecordingWindow[] = [];
  let working: Promise<void> | null = null;
  let isClosed = false;

  async function drain(): Promise<void> {
    for (let window = windows.shift(); window && !isClosed; window = windows.shift()) {
      onWorking(true);
      const failure = await attempt(window);
      onWorking(false);
      if (!failure) continue;
      windows.unshift(window);
      keepWithinLimit();
      await patience.wait(failure.kind, failure.error);
    }
  }

  /** Answers the failure after which the window is to be tried again. */
  async function attempt(window: RecordingWindow) {
    try {
      await transcribe(window);
      patience.recovered();
    } catch (error) {
      const kind = classifyFailure(error);
      if (kind !== 'final') return { kind, error };
      onDropped(kind, error);
      say(`Error de transcripción: ${messageOf(error)}`, DROPPED_MS);
    }
    return null;
  }

  /** Neighbours become one before anything is lost. */
  function keepWithinLimit(): void {
    while (windows.length > MOST) {
      const at = windows.findIndex(
        ({ blobs }, index) =>
          blobs.length + (windows[index + 1]?.blobs.length ?? mostJoined) <= mostJoined,
      );
      const [first, second] = at < 0 ? [] : windows.slice(at, at + 2);
      if (first && second) {
        const blobs = [...first.blobs, ...second.blobs];
        windows.splice(at, 2, { blobs, offset: first.offset });
      } else {
        windows.shift();
        onDropped('full');
      }
    }
  }

  function drainTranscriptionQueue(): Promise<void> {
    patience.hurry();
    working ??= drain().finally(() => {
      working = null;
    });
    return working;
  }

  return {
    enqueueWindow(blob: Blob, offset: number): void {
      windows.push({ blobs: [blob], offset });
      keepWithinLimit();
      void drainTranscriptionQueue();
    },
    drainTranscriptionQueue,
    /** Resolves when every window has been transcribed or dropped. */
    async waitForQueue(): Promise<void> {
      while (working || windows.length > 0) await drainTranscriptionQueue();
    },
    get size() {
      return windows.length;
    },
    /** Nobody may transcribe the rest any more. */
    close(): void {
      isClosed = true;
      windows = [];
      patience.hurry();
    },
  };
}

export type WindowQueue = ReturnType<typeof createWindowQueue>;
