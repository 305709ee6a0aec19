import * as Y from 'yjs';
import { FIRST_BLOCKS, NO_TEXT, PERSIST, SHARED_BLOCKS } from './coediting';
import {
  type FormerLine,
  formerLines,
  lettersAsTaken,
  removeLetter,
  type Taken,
  takenBy,
} from './insideYjs';
import { samePlace } from './textChange';

/** Whether a letter is one of somebody's. */
export type IsTheirs = (letter: Y.ID) => boolean;

interface Writers {
  /** Whose words are to be kept. */
  isOwn: IsTheirs;
  /** Which of their letters whoever made the change can't have heard of. */
  isUnheard: IsTheirs;
  /** Of a line that is looked after elsewhere. */
  except?: unknown;
}

/** Words that a change takes along without naming them: with their line, or into another one. */
export interface UnheardWords extends Pick<FormerLine, 'id' | 'idAbove'> {
  /** Names them for everybody who may put them somewhere. */
  name: string;
  /** Their line without them. */
  heard: string;
  /** Each stretch, with its place among what was heard. */
  words: { at: number; text: string }[];
  /** Those that stand in another line now. */
  strayed: Y.ID[];
  /** Those that are gone. */
  lost: Y.ID[];
}

/**
 * Finds the words of lines that a colleague takes out, moves or makes something else of without having heard of them.
 * Called before a change comes in; what it returns is called after it.
 */
export function unheardWords(doc: Y.Doc, change: Uint8Array, writers: Writers) {
  const taken = takenBy(change);
  let found: UnheardWords[] = [];
  const look = (transaction: Y.Transaction) => {
    found = formerLines(transaction)
      .filter(({ id }) => id === undefined || id !== writers.except)
      .flatMap((line) => unheardIn(line, taken, writers));
  };
  doc.once('beforeObserverCalls', look);
  return () => {
    doc.off('beforeObserverCalls', look);
    return found;
  };
}

/** Those of one line. `taken` is what whoever took it out knew of. */
export function unheardIn(
  { id: idOfLine, idAbove, isRenamed, letters }: FormerLine,
  taken: Taken,
  writers: Writers,
): UnheardWords[] {
  const strayed: Y.ID[] = [];
  const lost: Y.ID[] = [];
  let name = '';
  const words: UnheardWords['words'] = [];
  let heard = '';
  for (const { sign, id, isGone } of letters) {
    const isLost = isGone && !Y.isDeleted(taken, id);
    const isStray = isRenamed && !isGone && writers.isUnheard(id);
    if (isStray) strayed.push(id);
    if (!isLost && !isStray) heard += sign;
    else if (isStray || writers.isOwn(id)) {
      if (isLost) lost.push(id);
      name ||= `${id.client}-${id.clock}`;
      const last = words.at(-1);
      if (last?.at === heard.length) last.text += sign;
      else words.push({ at: heard.length, text: sign });
    }
  }
  const isAny = words.some(({ text }) => text.trim());
  return isAny ? [{ id: idOfLine, idAbove, name, heard, words, strayed, lost }] : [];
}

/**
 * Joins two states that went on without each other; words that each side wrote in a line which the other one took
 * out or moved find a place. `take` brings `other` in where somebody has the text in front of them, and looks after
 * their own words. Answers the letters that stand elsewhere now, to be named, so that nobody puts them back again; null
 * where `other` is no whole text, and can't tell in which lines it wrote.
 */
export function uniteStates(
  doc: Y.Doc,
  other: Uint8Array,
  { take }: { take?: (change: Uint8Array) => void } = {},
): Taken | null {
  const copy = textWith(other);
  const bring = take ?? ((change) => Y.applyUpdate(doc, change, PERSIST));
  if (copy.store.pendingStructs) {
    bring(other);
    return null;
  }
  const [toDoc, toCopy] = [unknownTo(doc), unknownTo(copy)];
  const mine = Y.encodeStateAsUpdate(doc);
  const findTheirs = unheardWords(copy, mine, { isOwn: toDoc, isUnheard: toDoc });
  Y.applyUpdate(copy, mine);
  const findOwn = take ? () => [] : unheardWords(doc, other, { isOwn: toCopy, isUnheard: toCopy });
  bring(other);
  const found = [...findTheirs(), ...findOwn()];
  putBack(doc, found);
  return lettersAsTaken(found.flatMap(({ lost }) => lost));
}

function textWith(state: Uint8Array): Y.Doc {
  const doc = new Y.Doc();
  const first = Uint8Array.from(atob(FIRST_BLOCKS), (sign) => sign.charCodeAt(0));
  for (const change of [first, state]) Y.applyUpdate(doc, change);
  return doc;
}

function unknownTo(doc: Y.Doc): IsTheirs {
  const known = Y.decodeStateVector(Y.encodeStateVector(doc));
  return ({ client, clock }) => clock >= (known.get(client) ?? 0);
}

export const blocksOf = (doc: Y.Doc) => doc.getXmlFragment(SHARED_BLOCKS);

/** Puts words back into their lines, or where these are gone into lines beside. */
export function putBack(doc: Y.Doc, found: readonly UnheardWords[]): void {
  if (found.length === 0) return;
  const blocks = new Map(
    [...blocksIn(blocksOf(doc))].map((block) => [block.getAttribute('id'), block]),
  );
  /** Answers whether their line is there. */
  const place = ({ id, idAbove, heard, words, strayed }: UnheardWords): boolean => {
    const own = blocks.get(id);
    if (!own && strayed.length > 0) return true;
    for (const letter of strayed) removeLetter(doc, letter);
    const line = own ? lineOf(own) : joined(blocks.get(idAbove), heard);
    if (!line) return false;
    insertInto(line, heard, words);
    return true;
  };
  doc.transact(() => {
    // What some were written behind may have to be put back as well.
    const others = found.filter((words) => !place(words));
    /** By the line that is left above. */
    const added = new Map<string | undefined, Y.XmlElement>();
    for (const lost of others.filter((words) => !place(words))) {
      const { idAbove, name, words } = lost;
      if (blocks.has(name)) continue;
      const above = added.get(idAbove) ?? blocks.get(idAbove);
      const line = addBelow(doc, above, { name, text: textOf(words) });
      if (line) added.set(idAbove, line);
    }
  });
}

export function* blocksIn(parent: Y.XmlFragment): Iterable<Y.XmlElement> {
  for (const child of parent.toArray()) {
    if (!(child instanceof Y.XmlElement)) continue;
    if (child.nodeName === 'blockContainer') yield child;
    yield* blocksIn(child);
  }
}

/** What holds the words of a block; undefined where it is none that has any. */
const lineOf = (block: Y.XmlElement | undefined): Y.XmlElement | undefined =>
  block?.toArray().find((child) => child instanceof Y.XmlElement && textsOf(child).length > 0) as
    | Y.XmlElement
    | undefined;

const textsOf = (line: Y.XmlElement) =>
  line.toArray().filter((child) => child instanceof Y.XmlText);

/** The line above, if the one that is gone was joined to it. */
function joined(above: Y.XmlElement | undefined, heard: string): Y.XmlElement | undefined {
  const line = lineOf(above);
  return line && heard.trim() && textIn(line).includes(heard) ? line : undefined;
}

const textIn = (line: Y.XmlElement): string =>
  line
    .toArray()
    .map((piece) => (piece instanceof Y.XmlText ? lettersOf(piece) : NO_TEXT))
    .join('');

/** Without the marks that lie on them. */
const lettersOf = (piece: Y.XmlText): string =>
  piece
    .toDelta()
    .map(({ insert }: { insert: unknown }) => (typeof insert === 'string' ? insert : NO_TEXT))
    .join('');

function insertInto(line: Y.XmlElement, heard: string, words: UnheardWords['words']) {
  const now = textIn(line);
  const whole = words.reduceRight(
    (text, { at, text: word }) => text.slice(0, at) + word + text.slice(at),
    heard,
  );
  // Somebody was quicker, or has copied them.
  if (now.includes(whole)) return;
  // The same, before they were complete.
  const isBegun = now && now.length >= heard.length && whole.startsWith(now);
  if (isBegun) return insertAt(line, now.length, whole.slice(now.length));
  const begin = now.indexOf(heard);
  for (const { at, text } of words.toReversed()) {
    insertAt(line, begin < 0 ? samePlace(heard, now, at) : begin + at, text);
  }
}

function insertAt(line: Y.XmlElement, place: number, text: string) {
  let start = 0;
  for (const piece of line.toArray()) {
    const { length } = piece instanceof Y.XmlText ? piece : { length: 1 };
    if (piece instanceof Y.XmlText && place <= start + length) {
      piece.insert(Math.max(0, place - start), text);
      return;
    }
    start += length;
  }
  textsOf(line).at(-1)?.insert(0, text);
}

const textOf = (words: UnheardWords['words']) =>
  words
    .map(({ text }) => text)
    .join('')
    .trim();

function addBelow(
  doc: Y.Doc,
  above: Y.XmlElement | undefined,
  { name, text }: { name: string; text: string },
): Y.XmlElement | undefined {
  const root = blocksOf(doc).firstChild;
  const list = above?.parent ?? root;
  if (!(list instanceof Y.XmlElement)) return undefined;
  const [block, line] = [new Y.XmlElement('blockContainer'), new Y.XmlElement('paragraph')];
  block.setAttribute('id', name);
  line.insert(0, [new Y.XmlText(text)]);
  block.insert(0, [line]);
  list.insert(above ? list.toArray().indexOf(above) + 1 : 0, [block]);
  return block;
}
