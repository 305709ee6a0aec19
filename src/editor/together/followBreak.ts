import { TextSelection, type Transaction } from 'prosemirror-state';
import * as Y from 'yjs';
import { NO_TEXT } from '../../records/coediting';
import { isTakenOut, type Taken, writtenIn } from '../../records/insideYjs';
import { beginOfLine, idOfLine, nextLine, textOf } from './lines';

/** A letter of a line that a colleague changes. */
export interface Letter {
  sign: string;
  id?: Y.ID;
  isOwn: boolean;
  /** The change takes it out of the line. */
  isTaken: boolean;
  /** The change takes out the piece of text that it stands in, without knowing of it. */
  isLost: boolean;
}

/** A line before a colleague's change. */
export interface LineBefore {
  /** Of its block, which keeps it whatever is made of the line. */
  id: unknown;
  idOfNext: unknown;
  letters: readonly Letter[];
  cursor: number;
}

/** All letters of the line that a piece of text belongs to. */
export function lettersOf({ parent, doc }: Y.AbstractType<unknown>, taken: Taken): Letter[] {
  const letters: Letter[] = [];
  for (const piece of parent instanceof Y.XmlElement ? parent.toArray() : []) {
    const isPieceTaken = isTakenOut(piece, taken);
    if (!(piece instanceof Y.XmlText)) {
      letters.push({ sign: NO_TEXT, isOwn: false, isTaken: isPieceTaken, isLost: false });
      continue;
    }
    for (const { sign, id, isTaken } of writtenIn(piece, taken)) {
      const isOwn = id.client === doc?.clientID;
      const isLost = isPieceTaken && !isTaken;
      // What a third person typed is theirs to bring back.
      if (isOwn || !isLost) letters.push({ sign, id, isOwn, isTaken, isLost });
    }
  }
  return letters;
}

/**
 * Where the change broke the line in two, what was typed behind the break meanwhile moves into the second
 * half, and so does the cursor. Answers whether it did.
 */
export function followBreak(
  tr: Transaction,
  { id, idOfNext, letters, cursor }: LineBefore,
): boolean {
  const taken = letters.filter(({ isTaken }) => isTaken);
  const kept = letters.filter(({ isTaken, isLost }) => !isTaken && !isLost);
  if (taken.length === 0) return false;
  const start = beginOfLine(tr.doc, id);
  const $first = start === null ? undefined : tr.doc.resolve(start);
  const $second = $first && nextLine($first);
  if (!$second || idOfLine($second) === idOfNext) return false;

  // One half stayed in its place in the shared text, the other was written anew.
  const halves = [textOf($first.parent), textOf($second.parent)];
  const [keptText, takenText] = [kept, taken].map((part) => part.map(({ sign }) => sign).join(''));
  const isFirstKept = halves[0] === keptText && halves[1] === takenText;
  const isSecondKept = halves[0] === takenText && halves[1] === keptText;
  if (!isFirstKept && !isSecondKept) return false;
  const border = isFirstKept
    ? letters.findIndex(({ isTaken }) => isTaken)
    : letters.findLastIndex(({ isTaken }) => isTaken) + 1;

  // What a third person typed is theirs to move, too.
  const isInKept = ({ isOwn, isTaken, isLost }: Letter, at: number) =>
    !isTaken && !isLost && (!isOwn || at < border === isFirstKept);
  const placeIn = (isKept: boolean, at: number) => {
    const $half = isKept === isFirstKept ? $first : $second;
    const before = letters
      .slice(0, at)
      .filter((letter, index) => isInKept(letter, index) === isKept);
    return tr.mapping.map($half.start(), -1) + before.length;
  };
  letters.forEach((letter, at) => {
    if (letter.isTaken || isInKept(letter, at)) return;
    const from = placeIn(true, at);
    if (!letter.isLost) tr.delete(from, from + 1);
    tr.insertText(letter.sign, placeIn(false, at));
  });
  if (tr.selection.empty) {
    const isInFirst = cursor <= border;
    tr.setSelection(TextSelection.create(tr.doc, placeIn(isInFirst === isFirstKept, cursor)));
  }
  return true;
}
