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

const MOST = 60;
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

/** Windows wait here for their words, one after the other, for as long as it takes. */
export function createWindowQueue({ transcribe, onWorking, onDone, say }: QueueOptions) {
  const patience = createPatience(say);
  let windows: RecordingWindow[] = [];
  let working: Promise<void> | null = null;
  let isClosed = false;

  async function drain(): Promise<void> {
    for (let window = windows.shift(); window && !isClosed; window = windows.shift()) {
      onWorking(true);
      const failure = await attempt(window);
      onWorking(false);
      if (!failure) {
        onDone(window);
        continue;
      }
      if (isClosed) return;
      windows = joinedWithin(MOST, [window, ...windows]);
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
    enqueueWindow(blob: Blob, offset: number): void {
      windows = joinedWithin(MOST, [...windows, { blobs: [blob], offset, until: offset }]);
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

/**
 * At most so many windows: where there are more, the shortest neighbours become one. The longest recording
 * fits with some minutes in each, so that nothing is ever dropped for want of room.
 */
function joinedWithin(most: number, windows: RecordingWindow[]): RecordingWindow[] {
  const joined = [...windows];
  while (joined.length > most) {
    const lengths = joined.map(({ blobs }) => blobs.length);
    const pairs = lengths.slice(1).map((length, at) => length + (lengths[at] ?? 0));
    const at = pairs.indexOf(Math.min(...pairs));
    const [first, second] = joined.slice(at, at + 2);
    if (!first || !second) break;
    const blobs = [...first.blobs, ...second.blobs];
    joined.splice(at, 2, { blobs, offset: first.offset, until: second.until });
  }
  return joined;
}
