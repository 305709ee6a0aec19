import { blocksOfLines, type Line, linesOf } from './blockLines';
import { isRecord } from './isRecord';
import { mergeJoined, relatedLines } from './joinedLines';
import { mergeChanged, type Three } from './mergeChanged';
import { diffDeRenglones } from './mergeLines';
import { mergeRuns } from './mergeRuns';
import { isTable, mergeTables, textOfTable } from './mergeTables';
import {
  type Bloque,
  objectsIn,
  parrafoDeTexto,
  parsearBloques,
  textoDeBloque,
  textoDeBloques,
} from './richContent';
import { changeOfText } from './textChange';

/**
 * One rich text out of two that grew from the same one, so that neither person's words are lost. It goes
 * by blocks: a line that both changed in the same place stays twice, one that only one took out goes.
 */
export function mergeContents(mine: string, base: string, theirs: string): string {
  if (mine === theirs || theirs === base) return mine;
  if (mine === base) return theirs;
  return JSON.stringify(mergeBlocks(blocksOf(mine), blocksOf(base), blocksOf(theirs)));
}

/** The same for plain text, such as the description of a task. */
export function mergePlainText(mine: string, base: string, theirs: string): string {
  // Whoever went on with what was saved a moment ago is in the same line.
  if (theirs === base || (base === '' && mine.startsWith(theirs))) return mine;
  if (mine === base) return theirs;
  const lines = [mine, base, theirs].map((text) => (text ? text.split('\n') : []));
  return mergeChanged(
    lines as unknown as Three<string>,
    (line) => line,
    (changed) => {
      const [own = [], before = [], other = []] = changed.map((each) => each.map(parrafoDeTexto));
      return mergeBlocks(own, before, other).map(textoDeBloque);
    },
  ).join('\n');
}

const blocksOf = (content: string): Bloque[] =>
  parsearBloques(content) ?? textoDeBloques(content).split('\n').map(parrafoDeTexto);

/** The blocks of one side in their order, each by its place in the base, or by a name of its own. */
type Side<Block = Bloque> = Map<string, Block>;

const sideOf = <Block>(base: readonly Block[]): Side<Block> =>
  new Map(base.map((block, place) => [String(place), block]));

export function mergeBlocks(mine: Bloque[], base: Bloque[], theirs: Bloque[]): Bloque[] {
  const isBlank = base.every((block) => isSame(block, EMPTY_LINE));
  const versions: Three<Line> = [linesOf(mine), linesOf(base), linesOf(theirs)];
  const lines = mergeChanged(versions, JSON.stringify, ([mine, base, theirs]) =>
    mergeLines(mine, isBlank ? linesInCommon(mine, theirs) : base, theirs),
  );
  return blocksOfLines(withOwnIds(lines));
}

function mergeLines(
  mineNow: readonly Line[],
  base: readonly Line[],
  theirsNow: readonly Line[],
): Line[] {
  const before = sideOf(base);
  const [own, other] = [recognised(mineNow, before), recognised(theirsNow, before)];
  // Whoever moved blocks decides on the order.
  const order = isInOrder(other) ? placesOf(own, other) : placesOf(other, own);
  const related = relatedLines(before, [own, other]);
  const merged = new Set<string>();
  /** Lines that can't be joined are looked at once. */
  const apart = new Set<ReadonlySet<string>>();
  return order.flatMap((key) => {
    if (merged.has(key)) return [];
    const keys = related.get(key);
    const joined = keys && !apart.has(keys) && mergeJoined(keys, own, before, other);
    if (keys && !joined) apart.add(keys);
    if (!joined) return placed(key, settled(own.get(key), before.get(key), other.get(key)));
    for (const each of keys) merged.add(each);
    return joined.flatMap(({ key, content }) => {
      const line = formOf(own.get(key), before.get(key), other.get(key));
      return placed(key, line ? [{ ...line, content }] : []);
    });
  });

  function placed(key: string, blocks: Bloque[]): Line[] {
    const [mine, old, theirs] = [own, before, other].map((side) => side.get(key)?.depth);
    const depth = (theirs === undefined || mine !== old ? mine : theirs) ?? theirs ?? 0;
    return blocks.map((block) => ({ ...block, depth }));
  }
}

/** What two may have begun with where nothing was stored yet, such as a summary that both were shown. */
function linesInCommon(mine: readonly Line[], theirs: readonly Line[]): Line[] {
  const kindsAndWords = (lines: readonly Line[]) =>
    lines.map((line) => `${line.type} ${textoDeBloque(line)}`);
  const kept = diffDeRenglones(kindsAndWords(mine), kindsAndWords(theirs)).flatMap((change) =>
    change.kind === 'keep' ? change : [],
  );
  // Between those that nobody changed, lines are known by their place.
  let [from, to] = [0, 0];
  const pairs = [...kept, { old: mine.length, new: theirs.length }].flatMap((next) => {
    const count = Math.min(next.old - from, next.new - to);
    const between = Array.from({ length: count }, (_, at) => [mine[from + at], theirs[to + at]]);
    [from, to] = [next.old + 1, next.new + 1];
    return [...between, [mine[next.old], theirs[next.new]]];
  });
  const common = pairs.flatMap(([line, other]) => {
    if (!line || !other) return [];
    const [text, otherText] = [textoDeBloque(line), textoDeBloque(other)];
    const begin = text.slice(0, changeOfText(text, otherText).at);
    const isSame = begin !== '' && (begin === text || begin === otherText);
    const look = essence(lookOf(line)) === essence(lookOf(other)) ? lookOf(line) : {};
    return { isSame, line: { ...line, ...parrafoDeTexto(begin), ...look, id: undefined } };
  });
  // One line that says the same may be chance.
  return common.filter(({ isSame }) => isSame).length > 1 ? common.map(({ line }) => line) : [];
}

/** So often is one line parted. */
const MOST_PARTS = 20;

/** A line may have been parted more than once. */
function withOwnIds(blocks: readonly Line[]): Line[] {
  const taken = new Set<string>();
  return blocks.map((block) => {
    let id = idOf(block);
    if (!taken.has(id)) {
      if (id) taken.add(id);
      return block;
    }
    for (let part = 0; taken.has(id) && part < MOST_PARTS; part += 1) id += SPLIT;
    // An editor gives it another one.
    if (taken.has(id)) return { ...block, id: undefined };
    taken.add(id);
    return { ...block, id };
  });
}

/** What somebody changed in a text, or added to it, since it was like `base`: whole blocks, as they are now. */
export function changedSince(now: readonly Bloque[], base: readonly Bloque[]): Bloque[] {
  const before = sideOf(base);
  return [...recognised(now, before)].flatMap(([key, block]) =>
    isSame(block, before.get(key) ?? EMPTY_LINE) || isSame(block, EMPTY_LINE) ? [] : block,
  );
}

/** A text whose lines may have no ids, such as one that was brought in, with those of the same lines in another text. */
export function namedAs(blocks: readonly Bloque[], other: readonly Bloque[]): Bloque[] {
  const known = sideOf(linesOf(other));
  const lines = [...recognised(linesOf(blocks), known)].map(([key, line]) => {
    const same = known.get(key);
    return same && !idOf(line) && isAnyWordSame(same, line) ? { ...line, ...idAs(same) } : line;
  });
  return blocksOfLines(lines);
}

function isAnyWordSame(one: Bloque, other: Bloque): boolean {
  const [words, others] = [one, other].map((block) => textIn(block).split(/\s+/));
  return words?.some((word) => others?.includes(word)) ?? false;
}

/** Beyond this, comparing takes longer than anybody waits. */
const MOST_LETTERS = 50_000_000;

function recognised<Block extends Bloque>(blocks: readonly Block[], before: Side): Side<Block> {
  const free = new Map(before);
  /** Lines by their kind and words, with those that have no id once more by themselves. */
  const alike = new Map<string, string[]>();
  const nameless = new Map<string, string[]>();
  for (const [key, known] of [...before].reverse()) {
    addTo(alike, lineOf(known), key);
    if (!idOf(known)) addTo(nameless, lineOf(known), key);
  }
  /** The first one of a list that is still free. */
  const takeFirst = (keys: string[] = []) => {
    for (let key = keys.pop(); key !== undefined; key = keys.pop())
      if (free.delete(key)) return key;
    return undefined;
  };
  const keys = new Map([...before].map(([key, known]) => [idOf(known), key]));
  const takeCalled = (id: string, isIt = (_: Bloque) => true) => {
    const key = (id && keys.get(id)) || '';
    const known = free.get(key);
    return known && isIt(known) && free.delete(key) ? key : undefined;
  };
  // Whoever went on with a line that was parted is still in it.
  const found = blocks.map((block) =>
    takeCalled(wholeOf(idOf(block)), (known) => isSameLine(known, block)),
  );
  blocks.forEach((block, place) => {
    found[place] ??= takeCalled(idOf(block));
  });
  const side: Side<Block> = new Map();
  // A line that the server wrote gets its id from the first editor that opens it.
  const isNameless = (block: Bloque, other: Bloque) => !idOf(block) || !idOf(other);
  blocks.forEach((block, place) => {
    found[place] ||= takeFirst((idOf(block) ? nameless : alike).get(lineOf(block)));
  });
  // Where two editors opened it, the names of one are gone with the first union.
  blocks.forEach((block, place) => {
    if (textoDeBloque(block) !== '') found[place] ||= takeFirst(alike.get(lineOf(block)));
  });
  const left = [...free].filter(([, known]) => textoDeBloque(known) !== '').map(wordsOfLine);
  const unknown = blocks.map((block, place) => (found[place] ? '' : textIn(block)));
  const lettersOf = (texts: readonly string[]) => texts.reduce((sum, text) => sum + text.length, 0);
  const known = left.map(({ text }) => text);
  const pairs =
    left.length * lettersOf(unknown) + unknown.filter(Boolean).length * lettersOf(known);
  if (pairs <= MOST_LETTERS) {
    blocks.forEach((block, place) => {
      if (found[place]) return;
      const text = unknown[place] ?? '';
      const at = left.findIndex(({ type, words }) => type === block.type && isGrown(words, text));
      const [known] = at < 0 ? [] : left.splice(at, 1);
      if (known && free.delete(known.key)) found[place] = known.key;
    });
  }
  const again = new Map<string, number>();
  blocks.forEach((block, place) => {
    // Where it was changed too, it is known by the line before it.
    const next = String(Number(found[place - 1] ?? -1) + 1);
    const known = found[place] ? undefined : free.get(next);
    if (known && isNameless(block, known) && free.delete(next)) found[place] = next;
    const own = found[place] || `new ${nameOf(block)}`;
    let key = own;
    while (side.has(key)) {
      const times = (again.get(own) ?? 0) + 1;
      again.set(own, times);
      key = `${own} again ${times}`;
    }
    side.set(key, block);
  });
  return side;
}

function addTo(lists: Map<string, string[]>, name: string, key: string): void {
  const list = lists.get(name);
  if (list) list.push(key);
  else lists.set(name, [key]);
}

/** An editor ends every text with an empty line of its own: two of them are the same one. */
const nameOf = (block: Bloque): string =>
  isSame(block, EMPTY_LINE) ? '' : idOf(block) || textoDeBloque(block);

const EMPTY_LINE: Bloque = { type: 'paragraph' };

/** The order of one side, with what only the other one has behind its neighbour there. */
function placesOf(leading: Side, following: Side): string[] {
  const first: string[] = [];
  const behind = new Map<string, string[]>();
  let last = first;
  for (const key of following.keys()) {
    if (!leading.has(key)) last.push(key);
    else {
      last = [];
      behind.set(key, last);
    }
  }
  return [...first, ...[...leading.keys()].flatMap((key) => [key, ...(behind.get(key) ?? [])])];
}

function isInOrder(side: Side): boolean {
  const places = [...side.keys()].filter((key) => /^\d+$/.test(key)).map(Number);
  return places.every((place, index) => index === 0 || place > (places[index - 1] ?? 0));
}

function settled(mine?: Bloque, before?: Bloque, theirs?: Bloque): Bloque[] {
  if (!mine || !theirs) {
    const left = mine ?? theirs;
    const isTakenOut = !left || (before && isSame(before, left));
    return isTakenOut ? [] : [left];
  }
  if (isSame(mine, theirs) || (before && isSame(before, mine))) {
    return [idOf(theirs) ? theirs : { ...theirs, ...idAs(mine) }];
  }
  if ((before && isSame(before, theirs)) || continues(mine, theirs)) {
    return [{ ...mine, ...idAs(theirs) }];
  }
  if (continues(theirs, mine)) return [theirs];
  const known = before ?? (idOf(mine) && idOf(mine) === idOf(theirs) ? NEW_LINE : undefined);
  const both = known && mergeBlock(mine, known, theirs);
  if (both) return [both];
  return [theirs, { ...mine, ...(idOf(mine) ? { id: idOf(mine) + SPLIT } : {}) }];
}

/** What a line grew from that both have and the text before them hadn't yet. */
const NEW_LINE: Bloque = { type: 'paragraph', content: [] };

/** Ends the id of a line that both changed, where it stands below the other's. */
const SPLIT = '-2';

const wholeOf = (id: string) => (id.endsWith(SPLIT) ? id.slice(0, -SPLIT.length) : '');

/** One block that both changed in different places: in its line, or in what is below it. */
function mergeBlock(mine: Bloque, before: Bloque, theirs: Bloque): Bloque | null {
  const content =
    isTable(mine.content) && isTable(theirs.content)
      ? mergeTables(mine.content, before.content, theirs.content, settled)
      : mergeRuns(mine.content, before.content, theirs.content);
  if (!content) return null;
  const children = [mine, before, theirs].map((block) => objectsIn<Bloque>(block.children));
  const [own = [], old = [], other = []] = children;
  return { ...formOf(mine, before, theirs), content, children: mergeBlocks(own, old, other) };
}

/** A block as the one made it who changed its kind. */
function formOf(mine?: Bloque, before?: Bloque, theirs?: Bloque): Bloque | undefined {
  if (!mine || !theirs) return mine ?? theirs;
  const isOwn = before && essence(lookOf(mine)) !== essence(lookOf(before));
  return { ...mine, ...idAs(theirs), ...lookOf(isOwn ? mine : theirs) };
}

const lookOf = ({ type, props }: Bloque): Bloque => ({ type, props });

const idAs = (block: Bloque) => (idOf(block) ? { id: idOf(block) } : {});

const idOf = (block: Bloque): string => ('id' in block && block.id ? String(block.id) : '');

const lineOf = (block: Bloque) => `${block.type} ${textIn(block)}`;

const isSameLine = (one: Bloque, other: Bloque) => lineOf(one) === lineOf(other);

const textIn = (block: Bloque) =>
  isTable(block.content) ? textOfTable(block.content) : textoDeBloque(block);

function wordsOfLine([key, block]: [string, Bloque]) {
  const text = textIn(block);
  return { key, type: block.type, text, words: text.split(/\s+/) };
}

/** Nobody took a word out of it. */
function isGrown(words: readonly string[], text: string): boolean {
  let at = 0;
  return words.every((word) => {
    const found = text.indexOf(word, at);
    at = found + word.length;
    return found >= 0;
  });
}

const isSame = (one: Bloque, other: Bloque) => essence(one) === essence(other);

/** Whether two stored texts show the same, whatever their lines are called. */
export function isSameText(one: string, other: string): boolean {
  const [lines, others] = [one, other].map((text) => {
    const blocks = blocksOf(text);
    return blocks.slice(0, blocks.findLastIndex((block) => !isSame(block, EMPTY_LINE)) + 1);
  }) as [Bloque[], Bloque[]];
  return (
    lines.length === others.length &&
    lines.every((line, place) => isSame(line, others[place] ?? EMPTY_LINE))
  );
}

/** Whether one is the same line, typed on. */
const continues = (one: Bloque, other: Bloque) =>
  !isTable(one.content) &&
  textoDeBloque(one).startsWith(textoDeBloque(other)) &&
  essence({ ...one, content: '' }) === essence({ ...other, content: '' });

/** A block without its id and without what an editor adds by itself. */
function essence({ type, content = [], props = {}, children = [] }: Bloque): string {
  const chosen = Object.entries(props).filter(([, value]) => !DEFAULTS.has(value));
  return JSON.stringify([type, content, chosen.sort(), children.filter(isRecord).map(essence)]);
}

const DEFAULTS = new Set<unknown>([undefined, null, false, '', 'default', 'left']);
