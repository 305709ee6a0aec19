import * as Y from 'yjs';
import { NO_TEXT } from '../coediting';
import type { Taken } from '../insideYjs';
import { type IsTheirs, isSame, type Letter, nameOf, nth } from './letter';
import type { Line, Written } from './Step';

const MOST_LINES = 1_000;

/** Of a letter that stands twice, which one is left. */
export interface Double {
  stays: Y.ID;
  goes: Y.ID;
}

/** Which letters of a text are others written anew, as editors do where a line is moved, parted or made another kind. */
export class Copies {
  private readonly copies = new Map<string, Y.ID[]>();
  private readonly originals = new Map<string, Y.ID>();
  private readonly typedHere = new Map<string, boolean>();
  private readonly added: Y.ID[] = [];
  private readonly doubles: Double[] = [];
  /** Lines of which something was written anew. */
  private readonly lines: Letter[][] = [];

  constructor(private readonly doc: Y.Doc) {}

  /** What a letter was copied to, whether that is still there or not. */
  of = (id: Y.ID): readonly Y.ID[] => this.copies.get(nameOf(id)) ?? [];

  add(id: Y.ID, copy: Y.ID) {
    // Whoever writes later comes first, so that everybody has the same order.
    const all = [...this.of(id), copy].toSorted((a, b) => b.client - a.client || b.clock - a.clock);
    this.copies.set(nameOf(id), all);
    this.originals.set(nameOf(copy), id);
    this.typedHere.set(nameOf(copy), this.isOwn(id));
    this.added.push(copy);
  }

  /** Whether a letter was typed here, whoever has written it anew since. */
  isOwn = (id: Y.ID): boolean => this.typedHere.get(nameOf(id)) ?? id.client === this.doc.clientID;

  isThere = (id: Y.ID): boolean => !Y.getItem(this.doc.store, id).deleted;

  /** Where a letter stands now. */
  now(id: Y.ID): Y.ID | undefined {
    const original = this.originals.get(nameOf(id));
    return this.below(id) ?? (original && this.now(original));
  }

  /** The letter itself, or what it was copied to; `except` doesn't count. */
  private below(id: Y.ID, except?: Y.ID): Y.ID | undefined {
    const item = Y.getItem(this.doc.store, id);
    if (!item.deleted) return except && isSame(id, except) ? undefined : id;
    // Somebody has taken back that they took it out.
    const again = item instanceof Y.Item && item.redone;
    const copies = again ? [nth(again, id.clock - item.id.clock), ...this.of(id)] : this.of(id);
    for (const copy of copies) {
      const now = this.below(copy, except);
      if (now) return now;
    }
    return undefined;
  }

  /** Whether a letter was copied from another one, and nothing else is left of that. */
  isOnly(id: Y.ID): boolean {
    let original = this.originals.get(nameOf(id));
    if (!original) return false;
    for (; original; original = this.originals.get(nameOf(original))) {
      if (this.below(original, id)) return false;
    }
    return true;
  }

  /** Whether others have written a letter elsewhere that has come back as `again`. */
  isBeside(id: Y.ID, again: Y.ID): boolean {
    return this.isThere(again) && this.of(id).some((copy) => this.below(copy, again));
  }

  /** Whether another copy of what a letter was copied from is there, and comes first. */
  isReplaced(id: Y.ID): boolean {
    const original = this.originals.get(nameOf(id));
    if (!original) return false;
    const copies = this.of(original);
    const first = copies.slice(
      0,
      copies.findIndex((copy) => isSame(copy, id)),
    );
    return first.some((copy) => this.below(copy)) || this.isReplaced(original);
  }

  /** Keeps a line, as others may take it out once more without having heard of that. */
  remember(letters: readonly Letter[]) {
    this.lines.push([...letters]);
    if (this.lines.length > MOST_LINES) this.lines.shift();
  }

  /** Keeps what was written in a line that had been taken out by then, with the rest of it. */
  rememberLate(letters: readonly Letter[], origin: Y.ID | null | undefined) {
    const isOrigin = ({ id }: Letter) => isSame(id, origin);
    const line = origin && this.lines.find((line) => line.some(isOrigin));
    if (line) line.splice(line.findIndex(isOrigin) + 1, 0, ...letters);
    else this.remember(letters);
  }

  /** Lines that others had taken out before, of which whoever made the change hadn't heard. */
  takenAgain(
    taken: Taken,
    now: Taken,
    { isKnown, isWhole }: { isKnown: IsTheirs; isWhole?: boolean | undefined },
  ): Line[] {
    const isAgain = ({ id }: Letter) => {
      if (!Y.isDeleted(taken, id) || Y.isDeleted(now, id)) return false;
      const copies = this.of(id);
      return copies.length > 0 ? !copies.some(isKnown) : !isWhole;
    };
    return this.lines
      .filter((letters) => letters.some(isAgain))
      .map((letters) => ({
        letters: letters.map((letter) => ({
          ...letter,
          isTaken: isAgain(letter),
          wasGone: true,
          isGone: true,
        })),
      }));
  }

  /** Finds what was written anew of lines from which something was taken. */
  find(lines: readonly Line[], written: readonly Written[], isKnown: IsTheirs) {
    const byId = new Map(written.map((line) => [line.id, line]));
    const used = new Set<Letter>();
    const find = ({ piece, id }: Line, taken: readonly Letter[]): boolean => {
      const own = id ? byId.get(id) : undefined;
      const others = written.length > MOST_LINES ? [] : written;
      for (const line of own ? [own, ...others] : others) {
        const at = line.piece && line.piece === piece ? -1 : placeIn(line, taken, used);
        if (at < 0) continue;
        for (const [index, letter] of taken.entries()) {
          const copy = line.letters[at + index] as Letter;
          used.add(copy);
          this.relate(letter, copy.id, isKnown);
        }
        return true;
      }
      return false;
    };
    for (const line of lines) {
      const taken = line.letters.filter(({ isTaken }) => isTaken);
      if (taken.length === 0) continue;
      if (line.piece) this.remember(line.letters);
      if (find(line, taken)) continue;
      // Some may go because they stand elsewhere.
      const rest = taken.filter(({ id }) => !this.now(id));
      if (rest.length > 0 && rest.length < taken.length) find(line, rest);
    }
  }

  private relate({ id, isErased }: Letter, copy: Y.ID, isKnown: IsTheirs) {
    const copies = this.of(id);
    if (copies.some(isKnown)) return;
    // Who has taken it out had done so before.
    if (isErased && copies.length === 0) this.doubles.push({ stays: id, goes: copy });
    else this.add(id, copy);
  }

  /** Letters that two have written anew at the same moment: which of them stays, and which goes. */
  takeDoubles(): Double[] {
    const doubles = new Map<string, Double>();
    for (const copy of this.added.splice(0)) {
      for (let id = this.originals.get(nameOf(copy)); id; id = this.originals.get(nameOf(id))) {
        const [stays, ...others] = this.of(id).flatMap((one) => this.below(one) ?? []);
        for (const goes of others) if (stays) doubles.set(nameOf(goes), { stays, goes });
      }
    }
    return [...this.doubles.splice(0), ...doubles.values()];
  }
}

/** Where in a line letters were written anew. Few may stand for some that were gone, and can't be read any more. */
function placeIn({ letters }: Line, taken: readonly Letter[], used: ReadonlySet<Letter>): number {
  const isUnread = ({ sign, wasGone }: Letter) => wasGone && sign === NO_TEXT;
  if (2 * taken.filter(isUnread).length > taken.length) return -1;
  for (let at = 0; at + taken.length <= letters.length; at++) {
    const isThere = taken.every((letter, index) => {
      const other = letters[at + index] as Letter;
      return (letter.sign === other.sign || isUnread(letter)) && !used.has(other);
    });
    if (isThere) return at;
  }
  return -1;
}
