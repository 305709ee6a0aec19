import * as Y from 'yjs';
import { itemsOf, nameDeleted, type Taken, takenBy, withWaiting } from '../insideYjs';
import { Copies, type Double } from './Copies';
import { type IsTheirs, isSame, type Letter, nameOf, nth } from './letter';
import { type Added, remove, textOfBlock, tidy, writeBeside } from './pieces';
import { type Block, type Line, Step, type Written } from './Step';

/** A change that somebody else has made. */
export interface Heard {
  change: Uint8Array;
  /** What whoever made the change had heard of. */
  isKnown: IsTheirs;
  /** It may name letters as taken out that have been gone for long. */
  isWhole?: boolean;
}

/** Where letters belong: beside one that stands there, or else in a line. */
interface Place extends Block {
  beside?: Y.ID | undefined;
  isBefore?: boolean;
  /** The letters among which they stood. */
  among?: readonly Pick<Letter, 'id'>[];
}

/** Own letters that belong elsewhere. */
interface Followers {
  ids: Y.ID[];
  text: string;
  place: Place;
}

/** Times that a letter follows. Words that two wrote behind each other's would go on doing so. */
const MOST_MOVES = 3;

/**
 * Whoever moves a line, parts it or makes something else of it writes its letters anew, as far as they have heard of
 * them. Two rules keep the words whole: a letter goes where the one went that it was written behind, and of a letter
 * that two have written anew one stays. Everybody looks after the letters that they wrote themselves, and whoever takes
 * back a step after all that it takes away again.
 *
 * `expect` announces a change, `hear` finds out while it comes in what is to be done, and `follow` does that.
 */
class Letters {
  private readonly copies: Copies;
  /** What letters were written behind that came too late for their line. */
  private readonly before = new Map<string, Y.ID>();
  /** How often letters have followed. */
  private readonly moves = new Map<string, number>();
  private heard: Heard | null = null;
  private followers: Followers[] = [];
  private doubles: Double[] = [];
  /** Own letters that are gone and stand elsewhere already: others are told, so that nobody puts them back. */
  private kept: Y.ID[] = [];
  /** Lines that were written anew in vain, and may be empty soon. */
  private readonly left = new Set<Y.XmlElement>();
  private readonly added: Added = new Map();

  constructor(private readonly doc: Y.Doc) {
    this.copies = new Copies(doc);
    doc.on('beforeObserverCalls', (transaction: Y.Transaction) => {
      if (transaction.local) this.note(transaction);
      else if (this.heard) this.hear(transaction, this.heard);
    });
  }

  /** Whether a letter was typed here, whoever has written it anew since. */
  isOwn = (id: Y.ID): boolean => this.copies.isOwn(id);

  /** Whether nothing else is left of what a letter was copied from. */
  isOnly = (id: Y.ID): boolean => this.copies.isOnly(id);

  /** Whether a letter stands anywhere, and not only one that it was written behind. */
  isThere = (id: Y.ID): boolean => this.copies.now(id) !== undefined;

  /** Called before a change comes in. */
  expect(heard: Heard) {
    const change = withWaiting(this.doc, heard.change);
    [this.heard, this.followers, this.doubles, this.kept] = [{ ...heard, change }, [], [], []];
  }

  /** Whether the change that came in leaves something to be done. */
  get isAny(): boolean {
    return this.followers.length + this.doubles.length > 0;
  }

  /** Where a letter stands now, or one that it was written behind. */
  now(id: Y.ID): Y.ID | undefined {
    const now = this.copies.now(id);
    if (now) return now;
    for (const letter of [...this.copies.of(id), id]) {
      const before = this.before.get(nameOf(letter));
      const found = before && this.now(before);
      if (found) return found;
    }
    return undefined;
  }

  /** Has letters follow, once the change is there. */
  follow() {
    const { doc, followers, doubles, kept, left } = this;
    this.heard = null;
    if (followers.length + doubles.length + kept.length + left.size === 0) return;
    doc.transact((transaction) => {
      nameDeleted(transaction, [...kept, ...followers.flatMap(({ ids }) => ids)]);
      this.move(followers);
    });
    // By themselves, so that nobody takes what was written just now for their copies.
    doc.transact(() => {
      for (const { goes } of doubles) {
        const line = remove(doc, goes);
        if (line) left.add(line);
      }
      let count = 0;
      // What only holds such lines is one as soon as they are gone.
      do {
        count = left.size;
        for (const line of left) if (tidy(line)) left.delete(line);
      } while (left.size < count);
    });
    [this.followers, this.doubles, this.kept] = [[], [], []];
    this.added.clear();
  }

  private move(followers: readonly Followers[]) {
    for (const { ids, text, place } of followers) {
      for (const id of ids) remove(this.doc, id);
      const first = this.insert(place, text);
      for (const [at, id] of first ? ids.entries() : []) {
        const now = nth(first as Y.ID, at);
        this.copies.add(id, now);
        this.moves.set(nameOf(now), this.movesOf(id) + 1);
      }
    }
  }

  /** Has what others have gone on with behind letters that an undone step takes away follow them to where they were. */
  followBack({ deleteSet, beforeState }: Y.Transaction) {
    const isOld = ({ client, clock }: Y.ID) => clock < (beforeState.get(client) ?? 0);
    const going = lettersIn(deleteSet).flatMap((id) => {
      const stays = this.copies.now(id);
      return stays ? [{ goes: id, stays }] : [];
    });
    this.followers = [];
    this.findBehind(going, isOld);
    this.move(this.followers.splice(0));
  }

  /** What is done here. */
  private note(transaction: Y.Transaction) {
    const { deleteSet } = transaction;
    if (deleteSet.clients.size === 0) return;
    const step = new Step(transaction, deleteSet);
    this.copies.find(step.changedLines(), step.newLines(), () => true);
    this.doubles.push(...this.copies.takeDoubles());
  }

  /** Finds out what a change leaves to be done: which letters stand elsewhere now, and which of the own belong there. */
  private hear(transaction: Y.Transaction, { change, isKnown, isWhole }: Heard) {
    const taken = takenBy(change);
    const step = new Step(transaction, taken, isWhole);
    const isOwn = ({ client }: Y.ID) => client === this.doc.clientID;
    if (taken.clients.size > 0) {
      const late = step.lateLines(change);
      const lines = step.changedLines();
      const again = this.copies.takenAgain(taken, transaction.deleteSet, { isKnown, isWhole });
      this.copies.find([...lines, ...again], [...step.newLines(), ...late], isKnown);
      this.doubles.push(...this.copies.takeDoubles());
      this.noteLate(late);
      for (const line of lines) this.findFollowers(line, isOwn, isKnown);
    } else this.noteLate(step.lateLines(change));
    this.findTorn(step, isOwn, isKnown);
    this.findBehind(this.doubles, isOwn);
    this.followers = this.followers.filter(({ ids }) =>
      ids.some((id) => !this.copies.isThere(id) || this.movesOf(id) < MOST_MOVES),
    );
  }

  private movesOf = (id: Y.ID): number => this.moves.get(nameOf(id)) ?? 0;

  private noteLate(lines: readonly Written[]) {
    for (const { letters, origin } of lines) {
      this.copies.rememberLate(letters, origin);
      for (const [at, { id }] of letters.entries()) {
        const before = letters[at - 1]?.id ?? origin;
        if (before) this.before.set(nameOf(id), before);
      }
    }
  }

  private findFollowers({ letters, ...block }: Line, isOwn: IsTheirs, isKnown: IsTheirs) {
    const isReplaced = ({ id }: Letter) =>
      this.copies.of(id).length > 0 || this.copies.isReplaced(id);
    /** Whoever made the change hadn't heard of it, and nobody has written it elsewhere. */
    const isFree = (letter: Letter) =>
      !letter.isTaken &&
      !letter.wasGone &&
      (letter.isGone ? !isReplaced(letter) : !isKnown(letter.id));
    /** Those that stand behind what they were written behind. */
    const settled = new Set<string>();
    let end = -1;
    for (const [at, letter] of letters.entries()) {
      const { id, sign, isGone, origins } = letter;
      const isSettled = !isFree(letter) || (origins?.[0] && settled.has(nameOf(origins[0])));
      if (isSettled && !isGone) settled.add(nameOf(id));
      if (!isOwn(id)) continue;
      if (isGone && !letter.isTaken && !letter.wasGone && isReplaced(letter)) this.kept.push(id);
      if (!isFree(letter) || settled.has(nameOf(id))) continue;
      const last = this.followers.at(-1);
      if (last && end === at) {
        last.ids.push(id);
        last.text += sign;
        end++;
        continue;
      }
      const beside = this.besideWhich(letters, at, isFree);
      if (!beside && !isGone) continue;
      this.followers.push({
        ids: [id],
        text: sign,
        place: { ...block, ...beside, among: letters },
      });
      end = at + 1;
    }
  }

  /** Beside which letter one belongs that hasn't come along. Null where it stands well. */
  private besideWhich(
    letters: readonly Letter[],
    at: number,
    isFree: (letter: Letter) => boolean,
  ): Pick<Place, 'beside' | 'isBefore'> | null {
    const before = letters.slice(0, at).findLast((letter) => !isFree(letter));
    const end = before && this.isOwn(before.id) ? at : endOfWord(letters, at, isFree);
    for (const isBefore of [false, true]) {
      const others = isBefore ? letters.slice(end) : letters.slice(0, end).reverse();
      for (const letter of others) {
        if (isFree(letter)) continue;
        if (!letter.isGone) return null;
        const beside = this.now(letter.id);
        if (!beside) continue;
        // That letter has come after these.
        const isBehindThese = letters.some((one) => isFree(one) && isSame(one.id, beside));
        // In place of a letter that came too late, the one before it may be left.
        return isBehindThese ? null : { beside, isBefore: isBefore && this.isThere(letter.id) };
      }
    }
    return null;
  }

  /** Where two write in one place at once, each word stays whole. */
  private findTorn(step: Step, isOwn: IsTheirs, isKnown: IsTheirs) {
    for (const { left, right } of step.newLetters()) {
      if (!left || left.deleted || !right || !step.isOld(left.id) || !this.isOwn(left.lastId))
        continue;
      let next: Y.Item | null = right;
      while (next && (next.deleted || !step.isOld(next.id))) next = next.right;
      if (!next || !isSame(next.origin, left.lastId)) continue;
      const followers: Followers = { ids: [], text: '', place: { beside: left.lastId } };
      for (; next && isOwn(next.id) && !isKnown(next.id); next = next.right) {
        if (next.deleted || !(next.content instanceof Y.ContentString)) continue;
        followers.text += next.content.str;
        for (let at = 0; at < next.length; at++) followers.ids.push(nth(next.id, at));
      }
      if (followers.text) this.followers.push(followers);
    }
  }

  /** Own letters behind some that go, because others stay, go there, too. */
  private findBehind(doubles: readonly Double[], isOwn: IsTheirs) {
    const going = new Map(doubles.map(({ stays, goes }) => [nameOf(goes), stays]));
    const among = doubles.map(({ stays }) => ({ id: stays }));
    const texts = new Set(
      doubles.map(({ goes }) => (Y.getItem(this.doc.store, goes) as Y.Item).parent),
    );
    for (const text of texts) {
      if (!(text instanceof Y.XmlText)) continue;
      /** What each letter goes along with. */
      const along = new Map<string, Y.ID | undefined>();
      let end: Y.ID | null = null;
      for (const item of itemsOf(text)) {
        for (let at = 0; at < item.length; at++) {
          const id = nth(item.id, at);
          const origin = at > 0 ? nth(item.id, at - 1) : item.origin;
          const stays = going.get(nameOf(id));
          const beside = stays ?? (origin ? along.get(nameOf(origin)) : undefined);
          along.set(nameOf(id), beside);
          const { content, deleted } = item;
          if (stays || !beside || deleted || !(content instanceof Y.ContentString) || !isOwn(id)) {
            continue;
          }
          const last = this.followers.at(-1);
          const sign = content.str.charAt(at);
          if (last && end && isSame(origin, end)) {
            last.ids.push(id);
            last.text += sign;
          } else this.followers.push({ ids: [id], text: sign, place: { beside, among } });
          end = id;
        }
      }
    }
  }

  /** What others have gone on with behind a letter, in one go, comes before what was written there, too. */
  private endOfNews(letter: Y.ID, among: readonly Pick<Letter, 'id'>[]): Y.ID {
    // The rest of their line is no news.
    const rest = new Set(among.flatMap(({ id }) => this.copies.now(id) ?? []).map(nameOf));
    const item = Y.getItem(this.doc.store, letter);
    let end = letter;
    for (let next: Y.Item | null = item as Y.Item; next; next = next.right) {
      if (next.deleted || !next.countable) continue;
      for (let at = next === item ? letter.clock - item.id.clock + 1 : 0; at < next.length; at++) {
        const id = nth(next.id, at);
        const origin = at > 0 ? nth(next.id, at - 1) : next.origin;
        if (!isSame(origin, end) || rest.has(nameOf(id))) return end;
        end = id;
      }
    }
    return end;
  }

  /**
   * Takes out what came back with a step that was undone, where others have written it elsewhere meanwhile. Not in `lines`,
   * which will say what theirs do.
   */
  leaveCopies(transaction: Y.Transaction, restored: Taken, lines: ReadonlySet<unknown>) {
    const left = new Set<Y.XmlElement>();
    Y.iterateDeletedStructs(transaction, restored, (item) => {
      if (!(item instanceof Y.Item) || !item.redone) return;
      const { parent } = Y.getItem(this.doc.store, item.redone) as Y.Item;
      if (parent instanceof Y.XmlText && lines.has(parent.parent)) return;
      for (let at = 0; at < item.length; at++) {
        const again = nth(item.redone, at);
        if (!this.copies.isBeside(nth(item.id, at), again)) continue;
        const line = remove(this.doc, again);
        if (line) left.add(line);
      }
    });
    for (const line of left) tidy(line);
  }

  /** Answers the id of the first letter. */
  private insert({ beside, isBefore, among = [], ...block }: Place, text: string): Y.ID | null {
    const { doc } = this;
    const there = beside && this.now(beside);
    const isBehindOthers = there && !isBefore && !this.isOwn(there);
    const letter = isBehindOthers ? this.endOfNews(there, among) : there;
    const next = () => Y.createID(doc.clientID, Y.getState(doc.store, doc.clientID));
    let first = next();
    if (letter && writeBeside(doc, letter, text, isBefore)) return first;
    const line = textOfBlock(doc, block, this.added);
    first = next();
    line?.insert(line.length, text);
    return line && first;
  }
}

const known = new WeakMap<Y.Doc, Letters>();

/** What became of the letters of a text since somebody first asked. */
export function lettersOf(doc: Y.Doc): Letters {
  const letters = known.get(doc) ?? new Letters(doc);
  known.set(doc, letters);
  return letters;
}

/** Whoever wrote before a letter may have gone on at the same moment. */
function endOfWord(
  letters: readonly Letter[],
  at: number,
  isFree: (letter: Letter) => boolean,
): number {
  const right = letters[at]?.origins?.[1];
  let last = letters.slice(0, at).findLast((letter) => !isFree(letter));
  let end = at;
  for (let index = at; index < letters.length; index++) {
    const letter = letters[index] as Letter;
    if (isFree(letter)) continue;
    const isNext = last?.id.client === letter.id.client && isSame(letter.origins?.[0], last.id);
    if (!isNext || isSame(right, letter.id)) break;
    last = letter;
    end = index + 1;
  }
  return end;
}

const lettersIn = ({ clients }: Taken): Y.ID[] =>
  [...clients].flatMap(([client, all]) =>
    all.flatMap(({ clock, len }) =>
      Array.from({ length: len }, (_, at) => Y.createID(client, clock + at)),
    ),
  );
