import type { Schema } from 'prosemirror-model';
import * as Y from 'yjs';
import { isGone, itemsOf, piecesNow, typeOf } from '../../records/insideYjs';
import { blocksIn } from '../../records/keepWords';
import { lettersOf as knownLetters } from '../../records/letters/Letters';
import { nth } from '../../records/letters/letter';
import { changeOfText } from '../../records/textChange';
import { blocksOf } from './sharedBlocks';

export type Step = Y.UndoManager['undoStack'][number];

// biome-ignore lint/suspicious/noExplicitAny: the library's own name for a piece of any kind.
type Piece = Y.AbstractType<any>;

/** What a line was before the step made something else of it, and is again. */
interface Former {
  line: Y.XmlElement;
  /** Letters at its end that the step had taken into a line of their own. */
  parted: number;
}

/** A step of one's own that is being undone, or redone, in a shared text. */
export class UndoneStep {
  /** What it had put into the text. */
  private readonly made: ReadonlySet<Y.Item>;
  private readonly used = new Map<Piece, boolean>();
  private readonly formerLines = new Map<Y.XmlElement, Former | null>();

  constructor(
    readonly step: Step,
    private readonly transaction: Y.Transaction,
    private readonly schema: Schema,
  ) {
    this.made = piecesNow(step.insertions, transaction);
  }

  /**
   * Whether others have gone on with something that the step had put in. Asked of all of it, the last first, once what
   * it had taken out is there again.
   */
  isStillUsed(item: Y.Item): boolean {
    if (this.isOnly(item)) return true;
    // What is said about a piece stays and goes with it.
    const own = typeOf(item) ?? (item.parentSub === null ? null : (item.parent as Piece));
    const line = around(own ?? item.parent, (piece) => this.isLine(piece));
    if (line && this.formerOf(line)) return true;
    if (!own || !this.isMade(own)) return false;
    const whole = around(own, isTable) ?? own;
    const isUsed =
      this.used.get(whole) ??
      (this.holdsOthers(whole, this.isMade(whole)) || this.holdsFormer(whole));
    this.used.set(whole, isUsed);
    return isUsed;
  }

  /** Lines that others have gone on with become what they were before, with all that they say now. */
  giveBack() {
    const letters = knownLetters(this.transaction.doc);
    letters.followBack(this.transaction);
    const lines = new Set([...this.formerLines.values()].map((former) => former?.line));
    letters.leaveCopies(this.transaction, this.step.deletions, lines);
    this.leaveTables();
    for (const [line, former] of this.formerLines) {
      if (!former || isGone(former.line)) continue;
      const [block, home] = [line.parent, former.line.parent] as [Y.XmlElement, Y.XmlElement];
      moveInto(former, line);
      if (block === home) remove(line);
      else {
        moveBelow(home, block);
        this.removeWhole(block);
      }
    }
  }

  /** Takes out tables that are where they were again, once the words of others have followed them there. */
  private leaveTables() {
    for (const [table, isUsed] of this.used) {
      const block = table.parent as Y.XmlElement;
      if (!isUsed || !isTable(table) || !this.isMade(block) || block.length > 1) continue;
      const again = this.blocks()
        .filter((one) => one !== block && one.getAttribute('id') === block.getAttribute('id'))
        .flatMap(elementsOf)
        .find(isTable);
      if (again) moveWords(table, again);
      if (!this.holdsOthers(table, true)) this.removeWhole(block);
    }
  }

  private isMade = ({ _item }: Piece) => _item !== null && this.made.has(_item);
  /** Words that the step has moved, and that others have taken away from where they were. */
  private isOnly = ({ id, length, content, deleted }: Y.Item): boolean =>
    content instanceof Y.ContentString &&
    !deleted &&
    Array.from({ length }, (_, at) => nth(id, at)).some(knownLetters(this.transaction.doc).isOnly);
  private isLine = ({ nodeName }: Y.XmlElement) =>
    Boolean(this.schema.nodes[nodeName]?.isTextblock);
  private linesIn = (block: Y.XmlElement) => elementsOf(block).filter(this.isLine);

  private isRestored = ({ id: { client, clock } }: Y.Item) => {
    const { doc, beforeState } = this.transaction;
    return client === doc.clientID && clock >= (beforeState.get(client) ?? 0);
  };

  /** Whether something stands in a piece of this step that isn't of this step itself. */
  private holdsOthers(piece: Piece, isWithin: boolean): boolean {
    return itemsOf(piece).some((item) => {
      if (item.deleted || !item.countable) return false;
      const isMade = this.made.has(item);
      const type = typeOf(item);
      const isLeaf = type instanceof Y.XmlElement && this.schema.nodes[type.nodeName]?.isLeaf;
      if (type && !isLeaf) return this.holdsOthers(type, isWithin || isMade);
      return isWithin && (!isMade || this.isOnly(item));
    });
  }

  /** Whether a line stands in it that becomes again what it was. */
  private holdsFormer = (piece: unknown): boolean =>
    piece instanceof Y.XmlElement &&
    (this.isLine(piece) ? this.formerOf(piece) !== null : piece.toArray().some(this.holdsFormer));

  private formerOf(line: Y.XmlElement): Former | null {
    const known = this.formerLines.get(line);
    if (known !== undefined) return known;
    const isTaken = (item: Y.Item) =>
      item.deleted && this.made.has(item) && !Y.isDeleted(this.step.deletions, item.id);
    const whole = line.parent && this.isMade(line.parent) ? line.parent : line;
    const isChanged =
      this.isMade(line) && (this.holdsOthers(whole, true) || itemsIn(line).some(isTaken));
    const former = isChanged ? this.findFormer(line) : null;
    this.formerLines.set(line, former);
    return former;
  }

  private findFormer(line: Y.XmlElement): Former | null {
    const block = line.parent as Y.XmlElement;
    const id = block.getAttribute('id');
    const blocks = this.blocks();
    const again = blocks
      .filter((one) => id && one.getAttribute('id') === id)
      .flatMap(this.linesIn)
      .find(({ _item }) => _item && this.isRestored(_item));
    if (again) return { line: again, parted: 0 };
    const above = blocks[blocks.indexOf(block) - 1];
    const [before] = above ? this.linesIn(above) : [];
    const letters = before ? lettersOf(before) : [];
    const parted = wordsOf(
      letters.slice(letters.findLastIndex((one) => !this.isRestored(one)) + 1),
    );
    const isParted =
      parted && wordsOf(lettersOf(line).filter((one) => this.made.has(one))).endsWith(parted);
    return before && isParted ? { line: before, parted: parted.length } : null;
  }

  private blocks = () => [...blocksIn(blocksOf(this.transaction.doc))];

  /** With all that only held it. */
  private removeWhole(piece: Y.XmlElement) {
    const { parent } = piece;
    remove(piece);
    if (parent instanceof Y.XmlElement && parent.length === 0 && this.isMade(parent)) {
      this.removeWhole(parent);
    }
  }
}

const elementsOf = (piece: Y.XmlElement) =>
  piece.toArray().filter((child) => child instanceof Y.XmlElement);

const itemsIn = (line: Y.XmlElement) =>
  line.toArray().flatMap((piece) => (piece instanceof Y.XmlText ? itemsOf(piece) : []));

const lettersOf = (line: Y.XmlElement) =>
  itemsIn(line).filter(({ content, deleted }) => !deleted && content instanceof Y.ContentString);

const wordsOf = (letters: readonly Y.Item[]) =>
  letters.map(({ content }) => (content as Y.ContentString).str).join('');

const isTable = (piece: Piece): piece is Y.XmlElement =>
  piece instanceof Y.XmlElement && piece.nodeName === 'table';

const textsIn = (table: Y.XmlElement) =>
  elementsOf(table)
    .flatMap(elementsOf)
    .map((cell) => elementsOf(cell)[0]?.get(0));

/** What is left in the cells of a table stood before all other words there. */
function moveWords(table: Y.XmlElement, to: Y.XmlElement) {
  const [texts, others] = [textsIn(table), textsIn(to)];
  if (texts.length !== others.length) return;
  for (const [at, text] of texts.entries()) {
    const other = others[at];
    if (!(text instanceof Y.XmlText) || !(other instanceof Y.XmlText) || !text.length) continue;
    other.applyDelta(text.toDelta());
    text.delete(0, text.length);
  }
}

function around(
  piece: unknown,
  isIt: (element: Y.XmlElement) => boolean,
): Y.XmlElement | undefined {
  for (let at = piece; at instanceof Y.AbstractType; at = at.parent) {
    if (at instanceof Y.XmlElement && isIt(at)) return at;
  }
  return undefined;
}

function remove(piece: Y.XmlElement) {
  const { parent } = piece;
  if (parent instanceof Y.XmlElement && !isGone(piece))
    parent.delete(parent.toArray().indexOf(piece), 1);
}

const copiesOf = (pieces: readonly unknown[]) =>
  pieces.map((piece) => (piece as Y.XmlElement).clone());

function moveInto({ line, parted }: Former, from: Y.XmlElement) {
  const pieces = from.toArray();
  const [text, first] = [line.toArray().at(-1), pieces[0]];
  const isInText = parted > 0 || line.length === 1;
  if (isInText && text instanceof Y.XmlText && first instanceof Y.XmlText) {
    // Two texts side by side may be taken for one that stands there twice.
    replaceEnd(text, parted && text.length - parted, first);
    pieces.shift();
  } else line.delete(0, line.length);
  line.insert(line.length, copiesOf(pieces));
}

/** Leaves what is the same in both alone, as the cursor may stand there. */
function replaceEnd(text: Y.XmlText, start: number, end: Y.XmlText) {
  const [before, after] = [plainWords(text), plainWords(end)];
  if (before !== null && after !== null) {
    const { at, removed, inserted } = changeOfText(before.slice(start), after);
    text.delete(start + at, removed);
    text.insert(start + at, inserted);
  } else {
    text.delete(start, text.length - start);
    text.applyDelta([{ retain: start }, ...end.toDelta()]);
  }
}

/** Null where some of them are bold, or such. */
function plainWords(text: Y.XmlText): string | null {
  const runs: { insert: string; attributes?: object }[] = text.toDelta();
  return runs.some(({ attributes }) => attributes)
    ? null
    : runs.map(({ insert }) => insert).join('');
}

function moveBelow(block: Y.XmlElement, from: Y.XmlElement) {
  const groupIn = (one: Y.XmlElement) =>
    elementsOf(one).find(({ nodeName }) => nodeName === 'blockGroup');
  const [group, moved] = [groupIn(block), groupIn(from)];
  if (group && moved) group.insert(group.length, copiesOf(moved.toArray()));
  else if (moved) block.insert(block.length, copiesOf([moved]));
}
