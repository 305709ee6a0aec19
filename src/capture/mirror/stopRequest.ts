import type { RecordingPresence } from './RecordingMirrorContext';

const LOOK_EVERY_MS = 5000;
const AGAIN_AFTER_MS = 4000;
const NO_ANSWER_MS = 8000;
const GIVE_UP_MS = 10 * 60 * 1000;

export interface StopRequest {
  /** The page that records. */
  session: string;
  estado: 'enviado' | 'sin_respuesta';
}

interface StopRequestOptions {
  send(session: string): void;
  onChange(request: StopRequest | null): void;
}

/**
 * Asks a recording to stop until it does. A computer that sleeps is asked again when it wakes up, but
 * never for another recording than the one that was meant.
 */
export function createStopRequest({ send, onChange }: StopRequestOptions) {
  let pending: { session: string; startedAt?: number; at: number; last: number } | null = null;
  let looking: ReturnType<typeof setInterval> | undefined;
  let unanswered: ReturnType<typeof setTimeout> | undefined;
  let present: readonly RecordingPresence[] = [];

  function drop(): void {
    if (!pending) return;
    pending = null;
    clearInterval(looking);
    clearTimeout(unanswered);
    onChange(null);
  }

  function look() {
    if (!pending) return;
    const now = Date.now();
    const there = present.find(({ session }) => session === pending?.session);
    const hasStopped = there && (!there.recording || there.started_at !== pending.startedAt);
    if (hasStopped || now - pending.at > GIVE_UP_MS) return drop();
    if (now - pending.last < AGAIN_AFTER_MS) return;
    pending.last = now;
    send(pending.session);
  }

  return {
    drop,
    /** With everybody who is there. */
    look(records: readonly RecordingPresence[]): void {
      present = records;
      look();
    },
    stop({ session, started_at }: RecordingPresence): void {
      const now = Date.now();
      pending = { session, at: now, last: now, ...(started_at ? { startedAt: started_at } : {}) };
      clearInterval(looking);
      clearTimeout(unanswered);
      looking = setInterval(look, LOOK_EVERY_MS);
      unanswered = setTimeout(() => onChange({ session, estado: 'sin_respuesta' }), NO_ANSWER_MS);
      onChange({ session, estado: 'enviado' });
      send(session);
    },
  };
}
