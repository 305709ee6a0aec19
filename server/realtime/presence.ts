import { randomUUID } from 'node:crypto';
import type { Channels } from './channels';

/** Who is there, by the key that each page chose for itself. */
export type PresenceState = Record<string, { metas: [object] }>;

export interface PresenceDiff {
  joins: PresenceState;
  leaves: PresenceState;
}

export interface Presence {
  /** Shows a participant, or changes what it shows; null takes it away. */
  show(participant: Participant, shown: object | null): void;
  state(channel: string): PresenceState;
  /** Hears who comes, changes and leaves, until the returned function is called. */
  follow(listener: (channel: string, diff: PresenceDiff) => void): () => void;
  close(): void;
}

/** One join of a channel. */
export interface Participant {
  id: string;
  channel: string;
  presenceKey: string;
  right: { userId: string };
}

interface Appearance {
  /** Changes with what is shown. */
  id: string;
  key: string;
  userId: string;
  since: number;
  shown: object;
}

/** On one channel, by participant. */
type Appearances = Record<string, Appearance>;
type Told = { process: string; there: Record<string, Appearances> };

/** Between server processes presence travels on a channel of its own, which nobody may join. */
const CHANNEL = 'presence';
const BEAT = 20_000;
const SILENT_AFTER = 3 * BEAT;

/**
 * Each process tells the others who is with it: all of it from time to time and when a new process
 * asks, one channel whenever that changes. Who was with a process that fell silent has left.
 */
export function createPresence(channels: Channels): Presence {
  const self: string = randomUUID();
  const followers = new Set<Parameters<Presence['follow']>[0]>();
  const here = new Map<string, Appearances>();
  const processes = new Map([[self, { there: here, heardAt: Number.POSITIVE_INFINITY }]]);

  /**
   * One appearance a key: a page that lost its connection may be back before the old one is given up. The key is
   * the person's who showed it first; whoever else takes it stands beside them.
   */
  function seen(channel: string): Map<string, Appearance> {
    const all = [...processes.values()].flatMap(({ there }) =>
      Object.values(there.get(channel) ?? {}),
    );
    const byKey = new Map<string, Appearance>();
    for (const one of all.sort((a, b) => a.since - b.since)) {
      const holder = byKey.get(one.key)?.userId ?? one.userId;
      const key = holder === one.userId ? one.key : `${one.key} ${one.userId}`;
      byKey.set(key, { ...one, key });
    }
    return byKey;
  }

  /** Takes over who is on a channel with one process, and passes on the difference. */
  function take(there: Map<string, Appearances>, channel: string, now: Appearances): void {
    const before = seen(channel);
    if (Object.keys(now).length > 0) there.set(channel, now);
    else there.delete(channel);
    const after = seen(channel);
    const joins = [...after.values()].filter(({ key, id }) => before.get(key)?.id !== id);
    const leaves = [...before.values()].filter(({ key }) => !after.has(key));
    if (joins.length + leaves.length === 0) return;
    const diff = { joins: asState(joins), leaves: asState(leaves) };
    for (const follower of followers) follower(channel, diff);
  }

  function hear(event: string, told: Told): void {
    const { there } = processes.get(told.process) ?? { there: new Map<string, Appearances>() };
    processes.set(told.process, { there, heardAt: Date.now() });
    for (const [channel, now] of Object.entries(told.there)) take(there, channel, now);
    if (event !== 'all') return;
    for (const channel of there.keys()) if (!told.there[channel]) take(there, channel, {});
  }

  function tellAll(): void {
    channels.broadcast(CHANNEL, 'all', { process: self, there: Object.fromEntries(here) });
  }

  const stopListening = channels.listen((channel, event, payload) => {
    if (channel !== CHANNEL) return;
    const told = payload as Told;
    if (told.process === self) return;
    if (event === 'hello') tellAll();
    else hear(event, told);
  });
  channels.broadcast(CHANNEL, 'hello', { process: self });

  const beat = setInterval(() => {
    tellAll();
    for (const [process, { heardAt, there }] of processes) {
      if (Date.now() - heardAt < SILENT_AFTER) continue;
      for (const channel of there.keys()) take(there, channel, {});
      processes.delete(process);
    }
  }, BEAT);
  beat.unref();

  return {
    show({ id, channel, presenceKey: key, right: { userId } }, shown) {
      const { [id]: before, ...others } = here.get(channel) ?? {};
      // Showing the same again is no news: a page may well do so whenever somebody appears.
      if (JSON.stringify(before?.shown ?? null) === JSON.stringify(shown)) return;
      const since = before?.since ?? Date.now();
      const now = shown && { id: randomUUID(), key, userId, since, shown };
      take(here, channel, now ? { ...others, [id]: now } : others);
      const there = { [channel]: here.get(channel) ?? {} };
      channels.broadcast(CHANNEL, 'some', { process: self, there });
    },
    state: (channel) => asState([...seen(channel).values()]),
    follow(listener) {
      followers.add(listener);
      return () => followers.delete(listener);
    },
    close() {
      clearInterval(beat);
      stopListening();
    },
  };
}

/**
 * The client library replaces a record only by one with the same reference. One with another
 * reference it puts beside the old one, which then stays for good.
 */
function asState(appearances: Appearance[]): PresenceState {
  return Object.fromEntries(
    appearances.map(({ key, shown }) => [key, { metas: [{ ...shown, phx_ref: key }] }]),
  );
}

const DEEPEST = 10;
const LONGEST = 50_000;

/** Everybody who comes gets what the others show, and a page that can't read it sees nobody. */
export function isShowable(shown: object): boolean {
  let inside: object[] = [shown];
  for (let depth = 0; depth < DEEPEST && inside.length > 0; depth += 1) {
    inside = inside.flatMap((each) =>
      Object.values(each).filter((value) => typeof value === 'object' && value !== null),
    );
  }
  return inside.length === 0 && JSON.stringify(shown).length <= LONGEST;
}
