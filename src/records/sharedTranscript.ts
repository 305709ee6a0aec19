import * as Y from 'yjs';
import { SHARED_TEXT } from './coediting';
import { changeOfText } from './textChange';

/** Two people rewrite the same text, each in a copy of it; the shared text knows how to join the copies. */
export function withBothChanges(base: string, one: string, other: string): string {
  if (one === base || one === other) return other;
  const start = new Y.Doc();
  start.getText(SHARED_TEXT).insert(0, base);
  const both = new Y.Doc();
  for (const [index, text] of [one, other].entries()) {
    const copy = new Y.Doc();
    // Where both wrote at the same place, the first one's words come first.
    copy.clientID = index + 1;
    Y.applyUpdate(copy, Y.encodeStateAsUpdate(start));
    rewrite(copy.getText(SHARED_TEXT), text);
    Y.applyUpdate(both, Y.encodeStateAsUpdate(copy));
  }
  return both.getText(SHARED_TEXT).toString();
}

/** Touches only what differs: line by line where there are as many, as when a speaker gets a name. */
export function rewrite(shared: Y.Text, text: string): void {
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
