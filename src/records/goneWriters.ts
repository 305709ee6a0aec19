import * as Y from 'yjs';
import { brokenLines, formerLines, naming, type Taken, takenBy } from './insideYjs';
import { putBack, unheardIn } from './keepWords';

/** A change as it was said, which names what its writer took out and nothing else. */
export interface Heard {
  bytes: Uint8Array;
  by: string | null;
}

/**
 * Whoever makes something else of a line takes along the words that they hadn't heard of. Their writer puts them back,
 * and says so by naming them; where the writer has gone, nobody does. Answers the change that does it in their place,
 * or null. Of what was `heard` since `state`, writers have had the time to look after the first `due` changes. Where a
 * later one takes along words, too, their lines may have been joined: both are looked after together, unless the words
 * have been gone since one of the first `pressing` changes.
 */
export function keepWordsOfGone(
  state: Uint8Array,
  heard: readonly Heard[],
  due: number,
  pressing = due,
): Uint8Array | null {
  if (!mayTakeWords(heard)) return null;
  // It has to know what was taken out, and where that stood.
  const doc = new Y.Doc({ gc: false });
  Y.applyUpdate(doc, state);
  const steps: Y.Transaction[][] = [];
  const named: Taken[] = [];
  for (const { bytes } of heard) {
    const ofChange: Y.Transaction[] = [];
    steps.push(ofChange);
    const note = (step: Y.Transaction) => ofChange.push(step);
    doc.on('afterTransaction', note);
    try {
      Y.applyUpdate(doc, bytes);
      named.push(takenBy(bytes));
    } catch {
      // It is left out of the text, too.
    }
    doc.off('afterTransaction', note);
  }

  const known = Y.mergeDeleteSets(named);
  const lostBetween = (from: number, to: number) => lostIn(steps.slice(from, to).flat(), known);
  const { found, taken } = lostBetween(0, due);
  if (found.length === 0) return null;
  const mayWait = lostBetween(0, pressing).found.length === 0;
  if (mayWait && lostBetween(due, heard.length).found.length > 0) return null;
  const changes = [naming(taken)];
  doc.on('update', (change) => changes.push(change));
  putBack(doc, found);
  return Y.mergeUpdates(changes);
}

function lostIn(steps: readonly Y.Transaction[], known: Taken) {
  const taken = Y.mergeDeleteSets(steps.map(({ deleteSet }) => deleteSet));
  const isLost = (letter: Y.ID) => Y.isDeleted(taken, letter) && !Y.isDeleted(known, letter);
  const everybody = { isOwn: () => true, isUnheard: () => false };
  const found = steps.flatMap((step) => [
    ...formerLines(step, isLost).flatMap((line) => unheardIn(line, known, everybody)),
    ...brokenLines(step).flatMap((line) =>
      unheardIn(line, known, { ...everybody, isUnheard: () => true }),
    ),
  ]);
  return { found, taken };
}

/** One page alone takes nothing along that it hasn't heard of. */
const mayTakeWords = (heard: readonly Heard[]) => new Set(heard.map(({ by }) => by)).size > 1;
