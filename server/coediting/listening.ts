import { setTimeout as wait } from 'node:timers/promises';
import type { Database } from '../database/database';
import { noteWriter } from '../documents/writers';
import type { Channels } from '../realtime/channels';
import { refuse } from '../refusal';
import type { Settings } from '../settings';
import { noteNamedFiles } from '../storage/named';
import { channelOf, type Item, itemOf, ownerOf, tellEditors } from './items';
import { hasWords, isChange, joinChanges, propertiesIn } from './states';
import { keepChange, LOOKED_AFTER_MS, requireRoom, settle } from './store';

/** What is said within this time is stored at one go. */
const TOGETHER = 100;
/** Letters come by the dozen: who writes them is noted anew after a while. */
const NOTED_FOR = 10_000;
const MOST_WRITERS = 1000;

/** Hears what editors tell each other and stores it, so that nothing depends on who stays. */
export interface EditorsHeard {
  /** Settles once a message is stored, at once where there is nothing to store. */
  hear(channel: string, event: string, payload: unknown, by: Sayer): Promise<void>;
  /** What was stored in another way may have taken words along, too. */
  settleLater(item: Item): void;
  /** Resolves when everything heard is stored. */
  settled(): Promise<void>;
}

/** A page on a channel, and its person. */
interface Sayer {
  id: string;
  userId: string;
}

interface Heard {
  changes: Uint8Array[];
  by: Set<string>;
  stored: Promise<void>;
}

export function hearEditors(db: Database, channels: Channels, settings: Settings): EditorsHeard {
  const waiting = new Map<string, Heard>();
  const storing = new Set<Promise<void>>();
  /** Of items in which somebody wrote a moment ago. */
  const settling = new Map<string, NodeJS.Timeout>();
  /** Who was noted, and when. */
  const writers = new Map<string, number>();
  let isOver = false;

  async function store(
    channel: string,
    item: Item,
    { changes, by }: Pick<Heard, 'changes' | 'by'>,
  ): Promise<void> {
    await wait(TOGETHER);
    waiting.delete(channel);
    const change = joinChanges(changes);
    await requireRoom(db, settings, item, change);
    await keepChange(db, item, change, [...by].join());
    settleLater(item);
  }

  function settleLater(item: Item) {
    const channel = channelOf(item);
    if (isOver || settling.has(channel)) return;
    const act = async () => {
      settling.delete(channel);
      const { change, isAnyLeft } = await settle(db, item);
      if (change) tellEditors(channels, item, change);
      if (isAnyLeft) settleLater(item);
    };
    const timer = setTimeout(() => {
      const settled = act().catch((error) => console.error('[co-editing]', error));
      storing.add(settled);
      void settled.then(() => storing.delete(settled));
    }, LOOKED_AFTER_MS + TOGETHER);
    timer.unref();
    settling.set(channel, timer);
  }

  return {
    settleLater,
    async hear(channel, event, payload, { id, userId }) {
      const item = event === 'update' || event === 'sync-reply' ? itemOf(channel) : null;
      if (!item) return;
      const { u } = payload as { u?: unknown };
      const change = typeof u === 'string' ? Buffer.from(u, 'base64') : null;
      if (!change || !isChange(change)) return refuse(400, 'Eso no es un estado de edición.');
      const noted = noteNamedFiles(db, ownerOf(item), userId, propertiesIn(change));
      // Whoever answers another editor says what was stored before.
      const stored = event === 'update' && storeSoon(channel, item, change, id);
      const isWritten = event === 'update' && item.type === 'document' && hasWords(change);
      await Promise.all([noted, stored, isWritten && noteWriting(item.id, userId)]);
    },
    async settled() {
      isOver = true;
      for (const timer of settling.values()) clearTimeout(timer);
      await Promise.allSettled(storing);
    },
  };

  async function noteWriting(documentId: number, userId: string) {
    const name = `${documentId} ${userId}`;
    if (Date.now() - (writers.get(name) ?? 0) < NOTED_FOR) return;
    if (writers.size > MOST_WRITERS) writers.clear();
    writers.set(name, Date.now());
    await noteWriter(db, documentId, userId);
  }

  function storeSoon(
    channel: string,
    item: Item,
    change: Uint8Array,
    sayer: string,
  ): Promise<void> {
    const heard = waiting.get(channel);
    if (heard) {
      heard.changes.push(change);
      heard.by.add(sayer);
      return heard.stored;
    }
    const said = { changes: [change], by: new Set([sayer]) };
    const stored = store(channel, item, said);
    waiting.set(channel, { ...said, stored });
    storing.add(stored);
    const done = () => storing.delete(stored);
    stored.then(done, done);
    return stored;
  }
}
