import * as Y from 'yjs';

const EMPTY = new Uint8Array([0, 0]);

/** One shared state out of two that may have grown apart, so that everybody's edits survive. */
export function mergeStates(newer: Uint8Array, older: Uint8Array | null): Uint8Array {
  return Y.mergeUpdates([newer, older ?? EMPTY]);
}

/** The shared text of a transcript; its editor knows it by the same name. */
const TRANSCRIPT = 'transcription';

/** Brings a shared transcript up to a text that was written elsewhere, touching only what differs. */
export function followText(state: Uint8Array | null, text: string): Uint8Array {
  const doc = new Y.Doc();
  Y.applyUpdate(doc, state ?? EMPTY);
  const shared = doc.getText(TRANSCRIPT);
  const before = shared.toString();
  const shorter = Math.min(before.length, text.length);
  let start = 0;
  while (start < shorter && before[start] === text[start]) start++;
  let end = 0;
  while (end < shorter - start && before.at(-1 - end) === text.at(-1 - end)) end++;
  doc.transact(() => {
    shared.delete(start, before.length - start - end);
    shared.insert(start, text.slice(start, text.length - end));
  });
  return Y.encodeStateAsUpdate(doc);
}
