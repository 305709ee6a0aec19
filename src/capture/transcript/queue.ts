import { messageOf } from '../../platform/messageOf';
import { classifyFailure } from './failures';
import { createPatience, type Say } from './patience';

/** A piece of the recording; each of its files can be decoded by itself. */
export interface RecordingWindow {
  blobs: Blob[];
  /** Seconds since the recording started. */
  offset: number;
  /** The second at which the last of its files begins. */
  until: number;
}

/** With more than this many waiting, several are heard at once. */
const MANY = 60;
/** One answer may not keep the next ones waiting for long, nor outlast the patience of a service. */
const LONGEST_SECONDS = 60;
const DROPPED_MS = 8000;

interface QueueOptions {
  /** Turns one window into words. What it throws decides whether the window is tried again. */
  transcribe(window: RecordingWindow): Promise<void>;
  /** A window is being transcribed. */
  onWorking(isWorking: boolean): void;
  /** There is nothing more to hear in a window. */
  onDone(window: RecordingWindow): void;
  say: Say;
}

/** Windows wait here for their words, one after the other, for as long as it takes: none is ever dropped for room. */
export function createWindowQueue({ transcribe, onWorking, onDone, say }: QueueOptions) {
  const patience = createPatience(say);
  const waiting: { sound: Blob; offset: number }[] = [];
  let working: Promise<void> | null = null;

  function next(): RecordingWindow | null {
    const [first] = waiting;
    if (!first) return null;
    const taken = waiting
      .slice(0, Math.ceil(waiting.length / MANY))
      .filter(({ offset }) => offset < first.offset + LONGEST_SECONDS);
    return {
      blobs: taken.map(({ sound }) => sound),
      offset: first.offset,
      until: taken.at(-1)?.offset ?? first.offset,
    };
  }

  async function drain(): Promise<void> {
    for (let window = next(); window; window = next()) {
      onWorking(true);
      const failure = await attempt(window);
      onWorking(false);
      if (failure) {
        await patience.wait(failure.kind, failure.error);
        continue;
      }
      // Nothing is left where the queue was closed meanwhile.
      if (waiting.splice(0, window.blobs.length).length > 0) onDone(window);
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
      say(`Error de transcripción: ${messageOf(error)}`, DROPPED_MS);
    }
    return null;
  }

  function drainTranscriptionQueue(): Promise<void> {
    patience.hurry();
    working ??= drain().finally(() => {
      working = null;
    });
    return working;
  }

  return {
    enqueueWindow(sound: Blob, offset: number): void {
      waiting.push({ sound, offset });
      void drainTranscriptionQueue();
    },
    drainTranscriptionQueue,
    /** Resolves when every window has been transcribed or dropped. */
    async waitForQueue(): Promise<void> {
      while (working || waiting.length > 0) await drainTranscriptionQueue();
    },
    /** Nobody may transcribe the rest any more. */
    close(): void {
      waiting.length = 0;
      patience.hurry();
    },
  };
}
