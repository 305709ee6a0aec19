import { randomUUID } from 'node:crypto';
import * as Y from 'yjs';
import { SHARED_BLOCKS } from '../../src/records/coediting';
import type { Taken } from '../../src/records/insideYjs';

/**
 * Keeps words that find no place in a shared text: others had moved the line that they were written in, made
 * a heading of it or taken it out, without having heard of them. They get lines of their own, at the end. Answers the
 * letters that they stood in.
 */
export function keepLostWords(doc: Y.Doc, change: Uint8Array): Taken {
  const letters = Y.createDeleteSet();
  const root = doc.getXmlFragment(SHARED_BLOCKS).firstChild;
  if (!(root instanceof Y.XmlElement)) return letters;
  const lost = lostWords(doc, change, letters);
  if (lost.length === 0) return letters;
  // Two who make a heading of one line leave its words twice, and one of them stays.
  const there = new Set(root.toString().split(/<[^<>]*>/));
  const lines = lost.filter((line) => !there.has(line));
  doc.transact(() => root.push(lines.map(paragraph)));
  return letters;
}

function paragraph(words: string): Y.XmlElement {
  const [block, line] = [new Y.XmlElement('blockContainer'), new Y.XmlElement('paragraph')];
  block.setAttribute('id', randomUUID());
  line.insert(0, [new Y.XmlText(words)]);
  block.insert(0, [line]);
  return block;
}

/** One text for each stretch that was written at a time. */
function lostWords(doc: Y.Doc, change: Uint8Array, letters: Taken): string[] {
  const { structs, ds } = Y.decodeUpdate(change);
  const lost: string[] = [];
  let end: Y.ID | null = null;
  for (const { id, length, ...struct } of structs) {
    const content = 'content' in struct ? struct.content : null;
    if (!(content instanceof Y.ContentString)) continue;
    // What was taken out again by the same person isn't missed.
    if (Y.isDeleted(ds, id) || isThere(doc, id)) continue;
    const { client, clock } = id;
    letters.clients.set(client, [...(letters.clients.get(client) ?? []), { clock, len: length }]);
    const isNext = end?.client === id.client && end.clock === id.clock;
    if (isNext) lost.push((lost.pop() ?? '') + content.str);
    else lost.push(content.str);
    end = Y.createID(id.client, id.clock + length);
  }
  return lost.map((words) => words.trim()).filter(Boolean);
}

function isThere({ store }: Y.Doc, { client, clock }: Y.ID): boolean {
  const structs = store.clients.get(client) ?? [];
  const struct = structs[Y.findIndexSS(structs, clock)];
  return struct instanceof Y.Item && !struct.deleted;
}
