import { blockToNode, createExtension } from '@blocknote/core';
import { isHistoryTransaction } from 'prosemirror-history';
import { Fragment, type Node, type Slice } from 'prosemirror-model';
import { type EditorState, Plugin, PluginKey, type Transaction } from 'prosemirror-state';
import { type Mappable, Mapping, type StepMap, Transform } from 'prosemirror-transform';
import { NO_TEXT } from '../../records/coediting';
import { isRecord } from '../../records/isRecord';
import { mergeContents } from '../../records/mergeContents';
import { changeTo, OF_OTHERS } from '../area/changeText';
import { serialize } from '../area/serialize';
import type { RichEditor } from '../schema';
import { storedToBlocks } from '../stored/toBlocks';
import { beginOfLine, lineAt, textOf } from '../together/lines';

interface Range {
  from: number;
  to: number;
}

interface Others {
  /** Where they stand. */
  ranges: readonly Range[];
  /** Where they stood in stretches that were taken out, and may come back as they were. */
  gone: readonly { slice: Slice; ranges: readonly Range[] }[];
}

const KEY = new PluginKey<Others>('keepOthers');

/** Stretches that are remembered. */
const MOST_GONE = 100;

/**
 * Whoever takes back own words leaves those that colleagues have written among them. The history by itself takes out all
 * that stands between the first and the last letter of a change by now.
 */
export const keepOthers = createExtension(({ editor }) => ({
  key: 'keepOthers',
  prosemirrorPlugins: [
    new Plugin<Others>({
      key: KEY,
      state: { init: () => ({ ranges: [], gone: [] }), apply: follow },
      appendTransaction(changes, before, now) {
        const back = changes.find(isHistoryTransaction);
        if (!back || rangesIn(before).length === 0) return null;
        const maps = changes.flatMap(({ mapping }) => mapping.maps);
        const change = giveBack(editor as unknown as RichEditor, before, now, new Mapping(maps));
        return change.docChanged ? withHistory(change, back, now) : null;
      },
    }),
  ],
}));

function follow(change: Transaction, { ranges, gone }: Others): Others {
  const isTheirs = change.getMeta(OF_OTHERS) === true;
  const isBack = !isTheirs && isHistoryTransaction(change);
  change.mapping.maps.forEach((map, step) => {
    const [before, after = change.doc] = change.docs.slice(step);
    const added: Range[] = [];
    map.forEach((from, to, start, end) => {
      const taken = ranges.flatMap((range) => part(range, from, to)).map(shifted(-from));
      if (before && taken.length > 0) {
        gone = [{ slice: before.slice(from, to), ranges: taken }, ...gone].slice(0, MOST_GONE);
      }
      const back = isBack && end > start ? after.slice(start, end) : null;
      const known = back && gone.find(({ slice }) => slice.eq(back));
      if (isTheirs) added.push({ from: start, to: end });
      else if (known) added.push(...known.ranges.map(shifted(start)));
      ranges = ranges.flatMap((range) => [...part(range, 0, from), ...part(range, to, Infinity)]);
    });
    ranges = joined([...ranges.map((range) => mapped(range, map)), ...added]);
  });
  return { ranges, gone };
}

/** In their order, each stretch once. */
function joined(ranges: readonly Range[]): Range[] {
  const all: Range[] = [];
  for (const { from, to } of ranges.toSorted((one, other) => one.from - other.from)) {
    const last = all.at(-1);
    if (last && from <= last.to) last.to = Math.max(last.to, to);
    else if (from < to) all.push({ from, to });
  }
  return all;
}

/** What of a range lies between two places. */
function part({ from, to }: Range, start: number, end: number): Range[] {
  const range = { from: Math.max(from, start), to: Math.min(to, end) };
  return range.from < range.to ? [range] : [];
}

const shifted =
  (by: number) =>
  ({ from, to }: Range): Range => ({ from: from + by, to: to + by });

const rangesIn = (state: EditorState) => KEY.getState(state)?.ranges ?? [];

/**
 * Words in a line that is still there go back to their place. Of other lines, what has been taken back and what others
 * have done there are two changes of one text.
 */
function giveBack(editor: RichEditor, before: EditorState, now: EditorState, mapping: Mapping) {
  const change = now.tr.setMeta(OF_OTHERS, true);
  const there = rangesIn(now).flatMap((range) => wordsIn(now.doc, range));
  const moved: Range[] = [];
  const left = new Map<number, Node[]>();
  for (const range of rangesIn(before)) {
    const isLeft = wordsIn(before.doc, range).every(
      ({ line, word }) =>
        there.some((one) => one.line === line && one.word.includes(word)) ||
        timesIn(now.doc, line, word) >= timesIn(before.doc, line, word),
    );
    if (isLeft) continue;
    const { from, to } = mapped(range, mapping);
    const line = lineAt(before.doc, range.from);
    const isThere = line && line === lineAt(now.doc, from) && line === lineAt(before.doc, range.to);
    const words = before.doc.slice(range.from, range.to).content.content;
    if (!isThere || from < to) moved.push(range);
    else left.set(from, [...(left.get(from) ?? []), ...words]);
  }
  for (const [at, words] of [...left].reverse()) change.insert(at, apart(now.doc, at, words));
  if (moved.length > 0) {
    const stayed = moved.map((range) => mapped(range, mapping, change.mapping));
    const mine = without(change.doc, stayed);
    const text = mergeContents(serialize(before.doc), without(before.doc, moved), mine);
    const blocks = storedToBlocks(text, editor);
    changeTo(
      change,
      blocks.map((block) => blockToNode(block, editor.pmSchema)),
    );
  }
  return change;
}

/** Words that met only now don't become one. */
function apart(doc: Node, at: number, words: readonly Node[]): Fragment {
  const { parent, parentOffset } = doc.resolve(at);
  let last = parent.textBetween(Math.max(0, parentOffset - 1), parentOffset, null, ' ');
  const all = words.flatMap((node) => {
    const isOne = /\S$/.test(last) && /^\S/.test(node.text ?? ' ');
    last = node.text ?? ' ';
    return isOne ? [doc.type.schema.text(' '), node] : [node];
  });
  return Fragment.from(all);
}

function wordsIn(doc: Node, { from, to }: Range): { line: unknown; word: string }[] {
  const found: ReturnType<typeof wordsIn> = [];
  doc.nodesBetween(from, to, (node, at, parent) => {
    if (!node.isTextblock) return;
    const [start, end] = [Math.max(from - at - 1, 0), Math.min(to - at - 1, node.content.size)];
    const text = start < end ? node.textBetween(start, end, null, NO_TEXT) : '';
    for (const word of text.match(/\S+/g) ?? []) found.push({ line: parent?.attrs.id, word });
  });
  return found;
}

function timesIn(doc: Node, line: unknown, word: string): number {
  const begin = beginOfLine(doc, line);
  // The cells of a table have no names.
  const text = begin === null ? line === undefined && doc : doc.resolve(begin).parent;
  return text ? textOf(text).split(word).length - 1 : 0;
}

const mapped = (range: Range, ...mappings: Mappable[]): Range =>
  mappings.reduce(
    ({ from, to }, mapping) => ({ from: mapping.map(from, 1), to: mapping.map(to, -1) }),
    range,
  );

function without(doc: Node, ranges: readonly Range[]): string {
  const rest = new Transform(doc);
  for (const { from, to } of joined(ranges).reverse()) rest.delete(from, to);
  return serialize(rest.doc);
}

/** What the history keeps to itself. */
interface Branch {
  addMaps(maps: readonly StepMap[]): Branch;
  addTransform(change: Transform, selection: undefined, options: object, isWhole: true): Branch;
}
type History = Record<'done' | 'undone', Branch>;

/**
 * Has what is added to an undoing be part of it: a redoing takes it out again. By itself the history would go on where
 * everything stood before it was added.
 */
function withHistory(change: Transaction, back: Transaction, now: EditorState): Transaction {
  const isHistory = (state: unknown): state is History => isRecord(state) && 'undone' in state;
  const key = now.plugins
    .map((plugin) => plugin.spec.key)
    .find((one) => one && isHistory(one.getState(now)));
  if (!key) return change;
  const history: History = key.getState(now);
  const { redo } = back.getMeta(key);
  const [own, other] = redo ? (['done', 'undone'] as const) : (['undone', 'done'] as const);
  const historyState: History = Object.assign(
    Object.create(Object.getPrototypeOf(history)),
    history,
    {
      [own]: history[own].addTransform(change, undefined, {}, true),
      [other]: history[other].addMaps(change.mapping.maps),
    },
  );
  return change.setMeta(key, { redo, historyState });
}
