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
 * or null. Of what was `heard` since `state`, writers have had the time to look after the first `due` changes.
 */
export function keepWordsOfGone(
  state: Uint8Array,
  heard: readonly Heard[],
  due: number,
): Uint8Array | null {
  if (!mayTakeWords(heard)) return null;
  // It has to know what was taken out, and where that stood.
  const doc = new Y.Doc({ gc: false });
  Y.applyUpdate(doc, state);
  const steps: Y.Transaction[] = [];
  const named: Taken[] = [];
  heard.forEach(({ bytes }, index) => {
    const note = (step: Y.Transaction) => {
      if (index < due) steps.push(step);
    };
    doc.on('afterTransaction', note);
    try {
      Y.applyUpdate(doc, bytes);
      named.push(takenBy(bytes));
    } catch {
      // It is left out of the text, too.
    }
    doc.off('afterTransaction', note);
  });

  const known = Y.mergeDeleteSets(named);
  const taken = Y.mergeDeleteSets(steps.map(({ deleteSet }) => deleteSet));
  const isLost = (letter: Y.ID) => Y.isDeleted(taken, letter) && !Y.isDeleted(known, letter);
  const everybody = { isOwn: () => true, isUnheard: () => false };
  const found = steps.flatMap((step) => [
    ...formerLines(step, isLost).flatMap((line) => unheardIn(line, known, everybody)),
    ...brokenLines(step).flatMap((line) =>
      unheardIn(line, known, { ...everybody, isUnheard: () => true }),
    ),
  ]);
  if (found.length === 0) return null;
  const changes = [naming(taken)];
  doc.on('update', (change) => changes.push(change));
  putBack(doc, found);
  return Y.mergeUpdates(changes);
}

/** One page alone takes nothing along that it hasn't heard of. */
const mayTakeWords = (heard: readonly Heard[]) => new Set(heard.map(({ by }) => by)).size > 1;
