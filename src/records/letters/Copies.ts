import * as Y from 'yjs';
import { isSame, nameOf, nth } from './letter';

/** Which letters of a text are others written anew, as editors do where a line is moved, parted or made another kind. */
export class Copies {
  private readonly copies = new Map<string, Y.ID[]>();
  private readonly originals = new Map<string, Y.ID>();
  private readonly typedHere = new Map<string, boolean>();
  private readonly added: Y.ID[] = [];

  constructor(private readonly doc: Y.Doc) {}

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

  /** Whether a letter is one of these, or a copy of one. */
  isFrom(id: Y.ID, names: ReadonlySet<string>): boolean {
    const original = this.originals.get(nameOf(id));
    return names.has(nameOf(id)) || (original !== undefined && this.isFrom(original, names));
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

  /** Letters that two have written anew at the same moment: which of them stays, and which goes. */
  takeDoubles(): { stays: Y.ID; goes: Y.ID }[] {
    const doubles = new Map<string, { stays: Y.ID; goes: Y.ID }>();
    for (const copy of this.added.splice(0)) {
      for (let id = this.originals.get(nameOf(copy)); id; id = this.originals.get(nameOf(id))) {
        const [stays, ...others] = this.of(id).flatMap((one) => this.below(one) ?? []);
        for (const goes of others) if (stays) doubles.set(nameOf(goes), { stays, goes });
      }
    }
    return [...doubles.values()];
  }
}
