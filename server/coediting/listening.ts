import { setTimeout as wait } from 'node:timers/promises';
import type { Database } from '../database/database';
import { refuse } from '../refusal';
import { noteNamedFiles } from '../storage/named';
import { type Item, itemOf, ownerOf } from './items';
import { isChange, joinChanges, propertiesIn } from './states';
import { keepChange, stateOf } from './store';

/** What is said within this time is stored at one go. */
const TOGETHER = 100;
/** So many stores later the changes are merged, also where nobody opens the item anew. */
const MERGE_AFTER = 200;

/** Hears what editors tell each other and stores it, so that nothing depends on who stays. */
export interface EditorsHeard {
  /** Settles once a message is stored, at once where there is nothing to store. */
  hear(channel: string, event: string, payload: unknown, userId: string): Promise<void>;
  /** Resolves when everything heard is stored. */
  settled(): Promise<void>;
}

interface Heard {
  changes: Uint8Array[];
  stored: Promise<void>;
}

export function hearEditors(db: Database): EditorsHeard {
  const waiting = new Map<string, Heard>();
  const storing = new Set<Promise<void>>();
  const unmerged = new Map<string, number>();

  async function store(channel: string, item: Item, changes: Uint8Array[]): Promise<void> {
    await wait(TOGETHER);
    waiting.delete(channel);
    await keepChange(db, item, joinChanges(changes));
    const count = (unmerged.get(channel) ?? 0) + 1;
    unmerged.set(channel, count % MERGE_AFTER);
    if (count === MERGE_AFTER) await stateOf(db, item);
  }

  return {
    async hear(channel, event, payload, userId) {
      const item = event === 'update' || event === 'sync-reply' ? itemOf(channel) : null;
      if (!item) return;
      const { u } = payload as { u?: unknown };
      const change = typeof u === 'string' ? Buffer.from(u, 'base64') : null;
      if (!change || !isChange(change)) return refuse(400, 'Eso no es un estado de edición.');
      const noted = noteNamedFiles(db, ownerOf(item), userId, propertiesIn(change));
      // Whoever answers another editor says what was stored before.
      const stored = event === 'update' && storeSoon(channel, item, change);
      await Promise.all([noted, stored]);
    },
    async settled() {
      await Promise.allSettled(storing);
    },
  };

  function storeSoon(channel: string, item: Item, change: Uint8Array): Promise<void> {
    const heard = waiting.get(channel);
    if (heard) {
      heard.changes.push(change);
      return heard.stored;
    }
    const changes = [change];
    const stored = store(channel, item, changes);
    waiting.set(channel, { changes, stored });
    storing.add(stored);
    const done = () => storing.delete(stored);
    stored.then(done, done);
    return stored;
  }
}
