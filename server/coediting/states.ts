import * as Y from 'yjs';
import { SHARED_TEXT } from '../../src/records/coediting';
import { changeOfText } from '../../src/records/textChange';

/**
 * One shared state out of parts that may have grown apart, so that everybody's edits survive. Throws
 * where a part can't be opened: once stored, nobody could open the item any more.
 */
export function joinStates(parts: readonly Uint8Array[]): Uint8Array {
  return Y.encodeStateAsUpdate(opened(parts));
}

export interface Joined {
  state: Uint8Array;
  /** What the stored state didn't have; null where that is nothing. */
  change: Uint8Array | null;
}

/** The same for a stored state and one that a client sent. */
export function join(stored: Uint8Array | null, sent: Uint8Array): Joined {
  if (!stored) return { state: joinStates([sent]), change: sent };
  const doc = opened([stored]);
  let change: Uint8Array | null = null;
  doc.on('update', (news) => {
    change = news;
  });
  Y.applyUpdate(doc, sent);
  return { state: change ? Y.encodeStateAsUpdate(doc) : stored, change };
}

/** What a state has and the one with that vector doesn't. */
export const missing = (vector: Uint8Array, state: Uint8Array) => Y.diffUpdate(state, vector);

/** The same out of changes as they were heard, leaving out what can't be opened. */
export function joinHeard(state: Uint8Array, changes: readonly Uint8Array[]): Uint8Array {
  try {
    return joinStates([state, ...changes]);
  } catch {
    return changes.reduce((whole, change) => {
      try {
        return joinStates([whole, change]);
      } catch (error) {
        console.error('[co-editing] left out a damaged change:', error);
        return whole;
      }
    }, state);
  }
}

/** Whether bytes look like a change at all. */
export function isChange(bytes: Uint8Array): boolean {
  try {
    Y.decodeUpdate(bytes);
    return true;
  } catch {
    return false;
  }
}

/** Several changes as one. */
export const joinChanges = (changes: Uint8Array[]) => Y.mergeUpdates(changes);

/**
 * Brings into a shared transcript what was changed outside of it, from `base` to `content`. What
 * editors changed meanwhile stays. `change` is what the open ones still have to hear.
 */
export function followText(
  state: Uint8Array,
  { base, content }: { base: string; content: string },
): { state: Uint8Array; change: Uint8Array } {
  const doc = opened([state]);
  const before = Y.encodeStateVector(doc);
  const shared = doc.getText(SHARED_TEXT);
  const current = shared.toString();
  rewrite(shared, current === base ? content : withBothChanges(base, current, content));
  return { state: Y.encodeStateAsUpdate(doc), change: Y.encodeStateAsUpdate(doc, before) };
}

function opened(parts: readonly Uint8Array[]): Y.Doc {
  const doc = new Y.Doc();
  for (const part of parts) Y.applyUpdate(doc, part);
  return doc;
}

/** Two people rewrite the same text, each in a copy of it; the shared text knows how to join the copies. */
function withBothChanges(base: string, one: string, other: string): string {
  const doc = new Y.Doc();
  doc.getText(SHARED_TEXT).insert(0, base);
  const start = Y.encodeStateAsUpdate(doc);
  const copies = [one, other].map((text, index) => {
    const copy = opened([start]);
    // Where both wrote at the same place, the first one's words come first.
    copy.clientID = index + 1;
    rewrite(copy.getText(SHARED_TEXT), text);
    return Y.encodeStateAsUpdate(copy);
  });
  return opened(copies).getText(SHARED_TEXT).toString();
}

/** Touches only what differs: line by line where there are as many, as when a speaker gets a name. */
function rewrite(shared: Y.Text, text: string): void {
  const before = shared.toString().split('\n');
  const after = text.split('\n');
  const pairs =
    before.length === after.length
      ? before.map((line, index) => [line, after[index] ?? ''] as const)
      : [[before.join('\n'), text] as const];
  shared.doc?.transact(() => {
    let start = 0;
    for (const [line, next] of pairs) {
      const { at, removed, inserted } = changeOfText(line, next);
      // In this order the new words keep the place of the old ones, whatever else is written there.
      if (inserted) shared.insert(start + at, inserted);
      if (removed) shared.delete(start + at + inserted.length, removed);
      start += next.length + 1;
    }
  });
}
