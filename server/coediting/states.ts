import * as Y from 'yjs';
import { PERSIST, SHARED_TEXT } from '../../src/records/coediting';
import { naming } from '../../src/records/insideYjs';
import { uniteStates } from '../../src/records/keepWords';
import { rewrite, withBothChanges } from '../../src/records/sharedTranscript';
import { PIECES } from '../limits';
import { refuse } from '../refusal';
import { keepLostWords } from './lostWords';
import { TooTangled, untangled } from './tangled';

/**
 * One shared state out of parts that may have grown apart, so that everybody's edits survive. Throws
 * where a part can't be opened: once stored, nobody could open the item any more.
 */
export function joinStates(parts: readonly Uint8Array[]): Uint8Array {
  return untangled(() => Y.encodeStateAsUpdate(opened(parts)));
}

export interface Joined {
  state: Uint8Array;
  /** What the stored state didn't have; null where that is nothing. */
  change: Uint8Array | null;
}

/** The same for what is stored and what a client sent. */
export const join = (stored: readonly Uint8Array[], sent: Uint8Array): Joined =>
  untangled(() => joinNow(stored, sent));

function joinNow(stored: readonly Uint8Array[], sent: Uint8Array): Joined {
  const doc = opened(stored);
  const news = missing(Y.encodeStateVector(doc), sent);
  const changes: Uint8Array[] = [];
  // As its writer says it: what it takes out without naming it is for the others to keep.
  doc.on('update', (change, origin) => changes.push(origin === PERSIST ? news : change));
  const kept = uniteStates(doc, sent) ?? keepLostWords(doc, news);
  if (changes.length > 0) changes.push(naming(kept));
  // What it refers to may still be on its way.
  if (isWaiting(doc)) changes.push(sent);
  const last = stored.at(-1);
  if (changes.length === 0 && last) return { state: last, change: null };
  return { state: Y.encodeStateAsUpdate(doc), change: joinChanges(changes) };
}

const isWaiting = ({ store }: Y.Doc) => Boolean(store.pendingStructs ?? store.pendingDs);

/** What a state has and the one with that vector doesn't. */
export const missing = (vector: Uint8Array, state: Uint8Array) => Y.diffUpdate(state, vector);

/** What the second of two states has more than the first. */
export const whatIsNew = (before: Uint8Array | null, state: Uint8Array): Uint8Array =>
  before ? missing(Y.encodeStateVectorFromUpdate(before), state) : state;

/** Bytes of what somebody types within a moment. */
const SMALL = 1000;

/** The same out of changes as they were heard, leaving out what can't be opened. */
export function joinHeard(state: Uint8Array, changes: readonly Uint8Array[]): Uint8Array {
  try {
    return joinStates([state, ...changes]);
  } catch (error) {
    console.error('[co-editing] left out what is damaged, or takes too long to be joined:', error);
    const kept = error instanceof TooTangled ? smallOnes(changes) : soundOnes(state, changes);
    return kept.length < changes.length ? joinHeard(state, kept) : state;
  }
}

const smallOnes = (changes: readonly Uint8Array[]) =>
  changes.filter(({ length }) => length <= SMALL);

/** One text tells which are damaged: to open it anew for each of them would hold up everybody. */
function soundOnes(state: Uint8Array, changes: readonly Uint8Array[]): Uint8Array[] {
  const isSound = (doc: Y.Doc) => (change: Uint8Array) => {
    try {
      Y.applyUpdate(doc, change);
      return true;
    } catch (error) {
      if (error instanceof TooTangled) throw error;
      return false;
    }
  };
  try {
    return untangled(() => changes.filter(isSound(opened([state]))));
  } catch {
    return smallOnes(changes);
  }
}

/** Whether bytes are a change at all. A damaged one would take along what others say at the same moment. */
export function isChange(bytes: Uint8Array): boolean {
  try {
    const { structs, ds } = Y.decodeUpdate(bytes);
    const isAnythingTaken = [...ds.clients.values()].flat().every(({ len }) => len > 0);
    return isAnythingTaken && structs.every(goesOn);
  } catch {
    return false;
  }
}

/** Whoever writes does so beside and within what they have written before. */
function goesOn(struct: Y.Item | Y.GC | Y.Skip): boolean {
  if (!(struct instanceof Y.Item)) return true;
  const { id, origin, rightOrigin, parent } = struct;
  return [origin, rightOrigin, parent].every(
    (place) => !(place instanceof Y.ID) || place.client !== id.client || place.clock < id.clock,
  );
}

/** Whether a change brings words, and not only what an editor does by itself. */
export const hasWords = (change: Uint8Array): boolean =>
  Y.decodeUpdate(change).structs.some(
    (struct) => struct instanceof Y.Item && struct.content instanceof Y.ContentString,
  );

/**
 * The texts that a change gives to the properties of blocks, such as the address of an image. Refuses one
 * that would hold up everybody while it is brought in.
 */
export function propertiesIn(change: Uint8Array): string[] {
  const { structs } = Y.decodeUpdate(change);
  if (structs.length > PIECES) refuse(413, 'El texto es demasiado largo.');
  return structs.flatMap((struct) => {
    const isProperty = struct instanceof Y.Item && !(struct.content instanceof Y.ContentString);
    const values = isProperty ? struct.content.getContent() : [];
    return values.filter((value) => typeof value === 'string');
  });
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
  rewrite(shared, withBothChanges(base, current, content));
  return { state: Y.encodeStateAsUpdate(doc), change: Y.encodeStateAsUpdate(doc, before) };
}

function opened(parts: readonly Uint8Array[]): Y.Doc {
  const doc = new Y.Doc();
  for (const part of parts) Y.applyUpdate(doc, part);
  return doc;
}
