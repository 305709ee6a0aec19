import * as Y from 'yjs';
import { NO_TEXT } from '../coediting';
import { idAbove, isGone, itemsOf, structsIn, type Taken, typeOf } from '../insideYjs';
import { type IsTheirs, isSame, type Letter, nth } from './letter';

export interface Block {
  id?: string | undefined;
  /** Of the nearest block above that is still there. */
  idAbove?: string | undefined;
}

export interface Line extends Block {
  piece?: Y.XmlElement;
  letters: Letter[];
}

/** Letters that were written in one go. */
export interface Written extends Line {
  /** What they were written behind. */
  origin?: Y.ID | null;
}

/** What a change does to the lines of a text. It can be read until the change's observers have been called. */
export class Step {
  constructor(
    private readonly transaction: Y.Transaction,
    /** What whoever made it took out. */
    private readonly taken: Taken,
    private readonly isWhole = false,
  ) {}

  isOld: IsTheirs = ({ client, clock }) => clock < (this.transaction.beforeState.get(client) ?? 0);
  /** What it refers to may still be on its way. */
  private isWaiting: IsTheirs = ({ client, clock }) =>
    clock >= (this.transaction.afterState.get(client) ?? 0);

  /** Lines of which something is gone now, as they were. */
  changedLines(): Line[] {
    const { transaction } = this;
    const lines = new Set<Y.XmlElement>();
    Y.iterateDeletedStructs(transaction, transaction.deleteSet, (struct) => {
      if (!(struct instanceof Y.Item) || !this.isOld(struct.id)) return;
      const piece = typeOf(struct) ?? struct.parent;
      if (piece instanceof Y.XmlText && piece.parent instanceof Y.XmlElement) {
        lines.add(piece.parent);
      }
    });
    return [...lines].map((piece) => ({
      piece,
      id: this.idBefore(piece.parent),
      idAbove: piece.parent instanceof Y.XmlElement ? idAbove(piece.parent) : undefined,
      letters: this.lettersIn(piece).filter(({ id }) => this.isOld(id)),
    }));
  }

  private idBefore(block: unknown): string | undefined {
    if (!(block instanceof Y.XmlElement)) return undefined;
    let item = block._map.get('id') ?? null;
    while (item && !this.isOld(item.id)) item = item.left;
    return item?.content.getContent().at(-1);
  }

  /** The letters that are new. */
  *newLetters(): Iterable<Y.Item> {
    const { beforeState, afterState, doc } = this.transaction;
    for (const [client, end] of afterState) {
      const start = beforeState.get(client) ?? 0;
      if (start === end) continue;
      const structs = doc.store.clients.get(client) ?? [];
      for (let at = Y.findIndexSS(structs, start); at < structs.length; at++) {
        const item = structs[at];
        if (item instanceof Y.Item && item.content instanceof Y.ContentString) yield item;
      }
    }
  }

  /** What is new in each line. */
  newLines(): Written[] {
    const lines = new Set<Y.XmlElement>();
    for (const { parent } of this.newLetters()) {
      const line = (parent as Y.XmlText).parent;
      if (line instanceof Y.XmlElement && !isGone(line)) lines.add(line);
    }
    return [...lines].map((piece) => ({
      piece,
      id: piece.parent instanceof Y.XmlElement ? piece.parent.getAttribute('id') : undefined,
      letters: this.lettersIn(piece).filter(({ id, isGone }) => !this.isOld(id) && !isGone),
    }));
  }

  /** What was written in lines that others had taken out by then. */
  lateLines(change: Uint8Array): Written[] {
    const { store } = this.transaction.doc;
    const lines: Written[] = [];
    let end: Y.ID | null = null;
    for (const struct of structsIn(change)) {
      if (!(struct instanceof Y.Item) || this.isOld(struct.id) || this.isWaiting(struct.id))
        continue;
      const { id, origin, content } = struct;
      if (content instanceof Y.ContentString && Y.getItem(store, id).deleted) {
        const gone = { isTaken: false, wasGone: true, isGone: true };
        const letters = content.str
          .split('')
          .map((sign, at) => ({ id: nth(id, at), sign, ...gone }));
        if (end && isSame(origin, end)) lines.at(-1)?.letters.push(...letters);
        else lines.push({ letters, origin });
      }
      end = struct.lastId;
    }
    return lines;
  }

  private lettersIn(line: Y.XmlElement): Letter[] {
    const { deleteSet } = this.transaction;
    const lettersOf = (item: Y.Item): Letter[] => {
      const wasGone = item.deleted && !Y.isDeleted(deleteSet, item.id);
      if (!item.countable && !(item.content instanceof Y.ContentDeleted)) return [];
      const signs = item.content instanceof Y.ContentString ? item.content.str : null;
      return Array.from({ length: item.length }, (_, at) => ({
        id: nth(item.id, at),
        sign: signs?.[at] ?? NO_TEXT,
        origins: [at > 0 ? nth(item.id, at - 1) : item.origin, item.rightOrigin],
        isTaken: Y.isDeleted(this.taken, nth(item.id, at)),
        wasGone,
        isErased: wasGone,
        isGone: item.deleted,
      })).filter(({ isTaken }) => !wasGone || (isTaken && !this.isWhole));
    };
    return itemsOf(line).flatMap((item) => {
      const piece = typeOf(item);
      return piece instanceof Y.XmlText ? itemsOf(piece).flatMap(lettersOf) : lettersOf(item);
    });
  }
}
