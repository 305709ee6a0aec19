import { sessionText, writeSessionText } from '../../platform/storage';
import { newUuid } from '../../platform/uuid';

/** Keeps the newest entries, at most `capacity` of them. */
export class RingBuffer<Entry> {
  #entries: Entry[] = [];

  constructor(private readonly capacity: number) {}

  push(entry: Entry): void {
    this.#entries.push(entry);
    while (this.#entries.length > this.capacity) this.#entries.shift();
  }

  /** A copy, oldest first. */
  all(): Entry[] {
    return [...this.#entries];
  }
}

export type ConsoleLevel = 'log' | 'info' | 'warn' | 'error' | 'debug';

type Timed<Fields> = { t: number } & Fields;

export type ConsoleEntry = Timed<{ level: ConsoleLevel; text: string }>;
export type NetworkEntry = Timed<{
  method: string;
  url: string;
  status: number;
  ms: number;
  slow?: boolean;
  error?: string;
}>;
export type RouteEntry = Timed<{ kind: 'push' | 'replace' | 'pop' | 'load'; path: string }>;
export type ActionEntry = Timed<{ tag: string; label: string }>;
export type EventEntry = Timed<{
  kind: 'online' | 'offline' | 'visibility' | 'pagehide';
  detail?: string;
}>;
export type CrashEntry = Timed<{ source: string; message: string; stack?: string }>;

/** What happened lately in this page. Only redacted texts enter. */
export const breadcrumbs = {
  console: new RingBuffer<ConsoleEntry>(300),
  network: new RingBuffer<NetworkEntry>(80),
  routes: new RingBuffer<RouteEntry>(40),
  actions: new RingBuffer<ActionEntry>(60),
  events: new RingBuffer<EventEntry>(40),
  crashes: new RingBuffer<CrashEntry>(10),
};

const VISIT_KEY = 'qv_diag_session_id';

/** The tab's visit: its id survives reloads, its start doesn't. */
export const visit = { id: visitId(), startedAt: Date.now() };

function visitId(): string {
  const stored = sessionText(VISIT_KEY);
  if (stored) return stored;
  const id = newUuid();
  return writeSessionText(VISIT_KEY, id) ? id : `s-${Date.now()}`;
}
