import * as tables from 'prosemirror-tables';
import { vi } from 'vitest';
import { yXmlFragmentToProseMirrorRootNode } from 'y-prosemirror';
import * as Y from 'yjs';
import type { RichBlock, RichEditor } from '../../schema';
import { blocksOf } from '../sharedBlocks';
import { linesIn, type Peer, Together, words, wordsOf } from './peers';

type Any = (count: number) => number;

/** What people do to a line, beside typing. */
const DEEDS = {
  heading: (editor, line) =>
    isTable(line) ||
    editor.updateBlock(line, { type: line.type === 'heading' ? 'paragraph' : 'heading' }),
  list: (editor, line) => isTable(line) || editor.updateBlock(line, { type: 'bulletListItem' }),
  indent(editor, line) {
    editor.setTextCursorPosition(line, 'end');
    if (editor.canNestBlock()) editor.nestBlock();
  },
  outdent(editor, line) {
    editor.setTextCursorPosition(line, 'end');
    if (editor.canUnnestBlock()) editor.unnestBlock();
  },
  up(editor, line) {
    editor.setTextCursorPosition(line, 'end');
    editor.moveBlocksUp();
  },
  down(editor, line) {
    editor.setTextCursorPosition(line, 'end');
    editor.moveBlocksDown();
  },
  part(editor, line, any) {
    placeBehindWord(editor, line, any);
    editor._tiptapEditor.commands.keyboardShortcut('Enter');
  },
  join(editor, line) {
    editor.setTextCursorPosition(line, 'start');
    editor._tiptapEditor.commands.keyboardShortcut('Backspace');
  },
  erase(editor, line, any) {
    const { from, to } = placeBehindWord(editor, line, any);
    editor.transact((change) => change.delete(from, to));
  },
  'row above': inTable(tables.addRowBefore),
  'row below': inTable(tables.addRowAfter),
  'no row': inTable(tables.deleteRow),
  'column before': inTable(tables.addColumnBefore),
  'column after': inTable(tables.addColumnAfter),
  'no column': inTable(tables.deleteColumn),
  undo: (editor) => void editor.undo(),
  redo: (editor) => void editor.redo(),
} satisfies Record<string, (editor: RichEditor, line: RichBlock, any: Any) => void>;

export type Deed = keyof typeof DEEDS;

/** Whoever does these no longer sees some words, which may be gone then. */
const ERASING: readonly Deed[] = ['erase', 'no row', 'no column'];

function inTable(change: typeof tables.deleteRow) {
  return (editor: RichEditor, _: RichBlock, any: Any) => {
    const table = linesIn(editor.document).find(isTable);
    if (!table) return;
    placeBehindWord(editor, table, any);
    change(editor.prosemirrorState, editor.prosemirrorView.dispatch);
  };
}

const isTable = ({ type }: RichBlock) => type === 'table';

/** Or at the beginning of the line, or of a cell. Answers where that word stands. */
function placeBehindWord(editor: RichEditor, line: RichBlock, any: Any) {
  editor.setTextCursorPosition(line, 'start');
  const { doc, selection } = editor.prosemirrorState;
  let begin = selection.from;
  if (isTable(line)) {
    const cells: number[] = [];
    doc.descendants(({ type }, at) => {
      if (type.name === 'tableParagraph') cells.push(at + 1);
    });
    begin = cells[any(cells.length)] ?? begin;
  }
  const found = [...doc.resolve(begin).parent.textContent.matchAll(WORD)];
  const { index: at, 0: word } = found[any(found.length + 1) - 1] ?? { index: 0, 0: '' };
  const [from, to] = [begin + at, begin + at + word.length];
  editor._tiptapEditor.commands.setTextSelection(to);
  return { from, to };
}

/** What stands below a line is in brackets behind it. */
const textOf = (blocks: readonly RichBlock[]): string =>
  blocks
    .map((block) => {
      const below = block.children.length > 0 ? ` [ ${textOf(block.children)} ]` : '';
      return `${block.id.slice(0, 4)}:${wordsOf(block)}${below}`;
    })
    .join(' | ');

/** Each writes with letters of their own, so that every letter can be told from those beside it. */
const LETTERS = ['(abcdefghij)', '[ABCDEFGHIJ]', '{klmnopqrst}', '<0123456789>'];
const WORD = /\([a-j]+\)|\[[A-J]+\]|\{[k-t]+\}|<\d+>/g;
const THERE = 3;

function wordOf(writer: number, number: number): string {
  const [begin, ...digits] = LETTERS[writer] ?? '';
  return [begin, ...[...`${number}`].map((digit) => digits[Number(digit)]), digits.at(-1)].join('');
}

export interface Kind {
  /** Whoever writes alone is watched by somebody. */
  writers: number;
  /** What they do; only the first of them takes anything back. */
  deeds: readonly Deed[];
  /** How much of what they haven't heard yet they hear at once: all of it, some, or mostly nothing. */
  hears: 'promptly' | 'late' | 'very late';
  steps: number;
}

const LINES = ['a', 'b', 'c', 'd'].map((id, at) => ({
  id,
  content: wordOf(THERE, 2 * at) + wordOf(THERE, 2 * at + 1),
}));

/** Most of its rows begin alike. */
const TABLE = {
  id: 't',
  type: 'table',
  content: {
    type: 'tableContent',
    rows: [8, 9, 10, 11].map((number) => ({
      cells: [number === 8 ? wordOf(THERE, 12) : '', wordOf(THERE, number)],
    })),
  },
} as const;

/** What they begin with. It is made once, as an editor takes long to come up. */
const begins = new Map<boolean, Uint8Array>();

function makeBegin(hasTable: boolean): Uint8Array {
  const together = new Together();
  const { editor, doc } = together.peer(10);
  editor.replaceBlocks(editor.document, hasTable ? [...LINES, TABLE] : LINES);
  const state = Y.encodeStateAsUpdate(doc);
  begins.set(hasTable, state);
  together.end();
  return state;
}

/** Whether somebody who comes later sees what is seen here. */
const isShared = ({ doc, editor: { prosemirrorState, pmSchema } }: Peer) =>
  `${yXmlFragmentToProseMirrorRootNode(blocksOf(doc), pmSchema)}` === `${prosemirrorState.doc}`;

/** Has people write and arrange lines together, as `seed` decides. Answers what is wrong then, and what they did. */
export function tryOut(seed: number, { writers, deeds, hears, steps }: Kind) {
  let chance = (seed * 2654435761) % 2147483648;
  const any: Any = (count) => {
    chance = (chance * 1103515245 + 12345) % 2147483648;
    return Math.floor((chance / 2147483648) * count);
  };
  vi.useFakeTimers({ toFake: ['Date'], now: 1_000_000 });
  const together = new Together();
  const peers = Array.from({ length: Math.max(writers, 2) }, (_, index) =>
    together.peer(11 + index),
  );
  const hasTable = deeds.includes('no row');
  const begin = begins.get(hasTable) ?? makeBegin(hasTable);
  for (const { doc } of peers) Y.applyUpdate(doc, begin, 'heard');

  const wordsIn = (peer: Peer): string[] => words(peer).join('\n').match(WORD) ?? [];
  const written = new Set(wordsIn(peers[0] as Peer));
  /** What each has begun to write. */
  const begun = peers.map(() => '');
  const trail: string[] = [];
  const write = (index: number) => {
    const { prosemirrorView: view } = (peers[index] as Peer).editor;
    const word = begun[index] ?? '';
    view.dispatch(view.state.tr.insertText(word.charAt(0)));
    begun[index] = word.slice(1);
  };
  const isUndoing = (index: number) => index === 0 && deeds.includes('undo');
  const hear = (peer: Peer) => {
    const missed = together.said.length - peer.heard;
    const isAny = hears === 'late' || any(8) === 0;
    together.hear(peer, peer.heard + (hears === 'promptly' ? missed : isAny ? any(missed + 1) : 0));
  };
  let isOther = false;
  for (let step = 0; step < steps; step++) {
    const index = any(writers);
    const peer = peers[index] as Peer;
    for (const one of hears === 'promptly' ? peers : [peer]) hear(one);
    vi.setSystemTime(Date.now() + 100);
    let deed = 'writes';
    if (begun[index] && any(4) > 0) write(index);
    else {
      while (begun[index]) write(index);
      const all = linesIn(peer.editor.document);
      const line = all[any(all.length)] as RichBlock;
      if (any(2) > 0) {
        const word = wordOf(index, step);
        if (!isUndoing(index)) written.add(word);
        begun[index] = word;
        placeBehindWord(peer.editor, line, any);
        deed = `begins ${word} in ${line.id}`;
      } else {
        const allowed = deeds.filter((one) => isUndoing(index) || !/do$/.test(one));
        const one = allowed[any(allowed.length)] as Deed;
        vi.setSystemTime(Date.now() + 1_000);
        const before = ERASING.includes(one) ? wordsIn(peer) : [];
        DEEDS[one](peer.editor, line, any);
        const after = new Set(wordsIn(peer));
        for (const word of before) if (!after.has(word)) written.delete(word);
        vi.setSystemTime(Date.now() + 1_000);
        deed = `${one} ${line.id}`;
      }
    }
    isOther ||= writers === 1 && !isShared(peer);
    const now = textOf(peer.editor.document);
    trail.push(`${index} ${deed.padEnd(20)} ${now}`);
  }
  for (const index of peers.keys()) while (begun[index]) write(index);
  // What they hear last may have some of them say something once more, but not without end.
  let isQuiet = false;
  for (let round = 0; round < 20 && !isQuiet; round++) {
    const { length } = together.said;
    for (const peer of peers) together.hear(peer);
    isQuiet = round > 0 && together.said.length === length;
  }
  vi.useRealTimers();

  const [text = '', ...others] = peers.map((peer) => words(peer).join('\n'));
  const found: string[] = text.match(WORD) ?? [];
  const isHalfTakenBack = (piece: string) => isUndoing(0) && /^[(a-j)]+$/.test(piece);
  const pieces = text
    .replace(WORD, ' ')
    .split(/\s+/)
    .filter((piece) => piece && !isHalfTakenBack(piece));
  const faults = [
    ...[...written].filter((word) => !found.includes(word)).map((word) => `${word} is gone`),
    ...found.filter((word, at) => found.indexOf(word) < at).map((word) => `${word} stands twice`),
    ...pieces.map((piece) => `${piece} is torn`),
    ...(others.some((other) => other !== text) ? ['they see different texts'] : []),
    ...(isOther || !peers.every(isShared) ? ['somebody who comes later sees another text'] : []),
    ...(isQuiet ? [] : ['they go on without end']),
  ];
  trail.push(...peers.map(({ editor }) => textOf(editor.document)));
  together.end();
  return { faults, trail };
}
