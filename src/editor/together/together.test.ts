// @vitest-environment jsdom
import { addRowAfter, CellSelection, deleteRow } from 'prosemirror-tables';
import type { ReplaceStep } from 'prosemirror-transform';
import { afterEach, expect, test } from 'vitest';
import * as Y from 'yjs';
import { fromBase64 } from '../../platform/base64';
import { FIRST_BLOCKS } from '../../records/coediting';
import { keepWordsOfGone } from '../../records/goneWriters';
import { namingOnly } from '../../records/insideYjs';
import { uniteStates } from '../../records/keepWords';
import { changeText } from '../area/changeText';
import { readScreen } from '../drawing/readScreen';
import type { PartialRichBlock, RichBlock, RichEditor } from '../schema';
import { CollabProvider } from './CollabProvider';
import { keepLine, showChange } from './keepLine';
import { linesIn, type Peer, Together, words, wordsOf } from './testing/peers';

let together = new Together();
afterEach(() => {
  together = new Together();
  document.body.replaceChildren();
});
const peer = (clientID: number) => together.peer(clientID);
const hear = (one: Peer, upTo?: number) => together.hear(one, upTo);

const first = ({ editor }: Peer) => editor.document[0] as RichBlock;

/** What somebody reads who comes later. */
function wordsAfter(changes: readonly Uint8Array[]): string[] {
  const later = peer(7);
  for (const change of changes) Y.applyUpdate(later.doc, change, 'heard');
  return words(later);
}

function type({ editor }: Peer, line: RichBlock | undefined, text: string) {
  if (line) editor.setTextCursorPosition(line, 'end');
  editor.insertInlineContent(text);
}

function placeCursor(editor: RichEditor, id: string, at: number) {
  editor.setTextCursorPosition(id, 'start');
  const { commands, state } = editor._tiptapEditor;
  commands.setTextSelection(state.selection.from + at);
}

function breakLine(editor: RichEditor, id: string, at: number) {
  placeCursor(editor, id, at);
  editor._tiptapEditor.commands.keyboardShortcut('Enter');
}

test.each([
  [5, 6],
  [6, 5],
])('two who begin the same empty line get no letter twice (%i, %i)', (...ids) => {
  const [ana, beto] = ids.map(peer) as [Peer, Peer];
  type(ana, undefined, 'h');
  type(beto, undefined, 'c');
  hear(ana);
  type(ana, undefined, 'o');
  hear(beto);
  for (const one of [ana, beto, ana]) hear(one);
  expect(words(ana).join('').split('').sort().join('')).toBe('cho');
  expect(words(beto)).toEqual(words(ana));
});

// Whose word comes first, the second letter of one is that which follows.
test.each([
  [15, 16],
  [16, 15],
])(
  'two who write at the end of one line don’t write into each other’s words (%i, %i)',
  (...ids) => {
    const [ana, beto] = ids.map(peer) as [Peer, Peer];
    for (const letter of [0, 1, 2, 3]) {
      type(ana, undefined, 'hola'[letter] ?? '');
      type(beto, undefined, 'chau'[letter] ?? '');
      hear(ana);
      hear(beto);
    }
    expect(words(ana).join('')).toMatch(/^(holachau|chauhola)$/);
    expect(words(beto)).toEqual(words(ana));
  },
);

test.each([
  ['a line', 'Cambiada otra'],
  ['a cell', { type: 'tableContent', rows: [{ cells: ['Cambiada otra', 'b'] }] }],
])('what one adds to %s stands behind the words that a colleague replaces there', (_, content) => {
  const type = typeof content === 'string' ? 'paragraph' : 'table';
  for (const ids of [
    [1, 2],
    [4, 3],
  ]) {
    together = new Together();
    const [one, other] = ids.map(peer) as [Peer, Peer];
    one.editor.replaceBlocks(one.editor.document, [{ type, content }] as PartialRichBlock[]);
    hear(other);
    const endOf = ({ editor }: Peer) => {
      let end = 0;
      editor.prosemirrorState.doc.descendants((node, at) => {
        if (node.text === 'Cambiada otra') end = at + node.nodeSize;
      });
      return end;
    };
    const end = endOf(one);
    one.editor.transact((change) => change.insertText('una vez', end - 4, end));
    other.editor.transact((change) => change.insertText(' de Beto', end, end));
    for (const each of [one, other]) hear(each);
    for (const { editor } of [one, other]) {
      expect(editor.prosemirrorState.doc.textContent).toMatch(/^Cambiada una vez de Beto/);
    }
  }
});

test('and does so in a table that gets fewer rows by it', () => {
  const table = (...rows: string[][]) =>
    [
      {
        id: 't',
        type: 'table',
        content: { type: 'tableContent', rows: rows.map((cells) => ({ cells })) },
      },
    ] as PartialRichBlock[];
  for (const ids of [
    [1, 2],
    [4, 3],
  ]) {
    together = new Together();
    const [one, other] = ids.map(peer) as [Peer, Peer];
    const [head, sand] = [
      ['Qué', 'Cuánto'],
      ['Arena', 'mil'],
    ];
    one.editor.replaceBlocks(one.editor.document, table(head, ['Cemento', 'doscientos'], sand));
    hear(other);
    other.editor.transact((change) => {
      change.doc.descendants((node, at) => {
        if (node.text === 'doscientos') change.insertText(' de Beto', at + node.nodeSize);
      });
    });
    changeText(one.editor, table(head, ['Cemento', 'cien']));
    for (const each of [one, other]) hear(each);
    for (const { editor } of [one, other]) {
      expect(editor.prosemirrorState.doc.textContent).toBe('QuéCuántoCementocien de Beto');
    }
  }
});

test.each([
  {
    what: 'takes out a row',
    change: deleteRow,
    after: ['Marketing', 'a', '', 'c de Beto', '', 'd'],
  },
  {
    what: 'adds one',
    change: addRowAfter,
    after: ['Marketing', 'a', '', 'b', '', '', '', 'c de Beto', '', 'd'],
  },
])('whoever $what in a table whose rows begin alike leaves the others as they are', (deed) => {
  const [ana, beto] = [peer(5), peer(6)];
  const rows = ['a', 'b', 'c', 'd'].map((text, at) => ({ cells: [at ? '' : 'Marketing', text] }));
  const table = { type: 'table', content: { type: 'tableContent', rows } } as const;
  ana.editor.replaceBlocks(ana.editor.document, [table]);
  hear(beto);
  const endOf = (text: string, { editor }: Peer) => {
    let end = 0;
    editor.prosemirrorState.doc.descendants((node, at) => {
      if (node.text === text) end = at + node.nodeSize;
    });
    return end;
  };
  const end = endOf('c', beto);
  beto.editor.transact((change) => change.insertText(' de Beto', end));
  ana.editor._tiptapEditor.commands.setTextSelection(endOf('b', ana));
  deed.change(ana.editor.prosemirrorState, ana.editor.prosemirrorView.dispatch);
  for (const one of [ana, beto]) hear(one);
  const changes = [Y.encodeStateAsUpdate(ana.doc)];
  for (const [text] of [words(ana), words(beto), wordsAfter(changes)]) {
    expect(text?.split('\t')).toEqual(deed.after);
  }
});

test('whoever goes to the end of a line in which a colleague types writes behind their word', () => {
  const [ana, beto] = [peer(15), peer(16)];
  type(ana, undefined, 'ho');
  hear(beto);
  beto.editor.setTextCursorPosition(beto.editor.document[0] as RichBlock, 'end');
  type(ana, undefined, 'la');
  hear(beto);
  type(beto, undefined, '!');
  hear(ana);
  type(ana, undefined, ' y');
  hear(beto);
  type(beto, undefined, '!');
  hear(ana);
  expect(words(ana).join('')).toBe('hola y!!');
  expect(words(beto)).toEqual(words(ana));
});

test('what one has moved or replaced stays so where a colleague writes beside it', () => {
  const [ana, beto] = [peer(5), peer(6)];
  const children = ['dos', 'tres'].map((text) => ({ id: text, content: text }));
  const lines = [{ id: 'uno', content: 'uno', children }, { content: 'cuatro' }];
  ana.editor.replaceBlocks(ana.editor.document, lines);
  hear(beto);
  ana.editor.setTextCursorPosition('tres');
  ana.editor.moveBlocksDown();
  placeCursor(ana.editor, 'uno', 1);
  ana.editor.transact((change) => change.insertText('n año', change.selection.from, 6));
  hear(beto);
  type(beto, beto.editor.getBlock('dos'), '!');
  hear(ana);
  expect(words(ana)).toEqual(['un año', 'dos!', 'tres', 'cuatro']);
  expect(beto.editor.document).toEqual(ana.editor.document);
});

test('two who change the kind of a line, or indent below it, lose nothing of it', () => {
  const [ana, beto] = [peer(5), peer(6)];
  const lines = ['uno', 'dos', 'tres'].map((text) => ({ id: text, content: text }));
  ana.editor.replaceBlocks(ana.editor.document, lines);
  hear(beto);
  ana.editor.updateBlock('uno', { type: 'heading' });
  beto.editor.updateBlock('uno', { type: 'bulletListItem' });
  ana.editor.updateBlock('dos', { children: [{ content: 'de Ana' }] });
  beto.editor.updateBlock('dos', { children: [{ content: 'de Beto' }] });
  for (const one of [ana, beto, ana]) hear(one);
  expect(words(ana).filter(Boolean).sort()).toEqual(['de Ana', 'de Beto', 'dos', 'tres', 'uno']);
  expect(words(beto)).toEqual(words(ana));
});

test('whoever has replaced a word in an indented line goes on there when a colleague writes elsewhere', () => {
  const [ana, beto] = threeLines();
  ana.editor.setTextCursorPosition('dos', 'end');
  ana.editor.nestBlock();
  hear(beto);
  const { from } = ana.editor.prosemirrorState.selection;
  ana.editor.transact((change) => change.insertText('doscientos', from - 3, from));
  type(beto, beto.editor.getBlock('tres'), '!');
  hear(ana);
  type(ana, undefined, ' mil');
  expect(words(ana)).toEqual(['uno', 'doscientos mil', 'tres!']);
});

test('what comes back when one takes back a step parts no word that a colleague has written there since', () => {
  const [ana, beto] = threeLines();
  const [line] = linesIn(ana.editor.document);
  placeCursor(ana.editor, 'dos', 0);
  ana.editor._tiptapEditor.commands.keyboardShortcut('Backspace');
  hear(beto);
  placeCursor(beto.editor, line?.id ?? '', 3);
  type(beto, undefined, ' de');
  hear(ana);
  ana.editor.undo();
  hear(beto);
  type(beto, undefined, ' Beto');
  hear(ana);
  ana.editor.redo();
  hear(beto);
  for (const one of [ana, beto]) expect(words(one)).toEqual(['uno de Betodos', 'tres']);
});

test('what a colleague has gone on with in joined lines stays behind its words when they are parted again', () => {
  const [ana, beto] = threeLines();
  placeCursor(ana.editor, 'dos', 0);
  ana.editor._tiptapEditor.commands.keyboardShortcut('Backspace');
  hear(beto);
  type(beto, linesIn(beto.editor.document)[0], ' de');
  hear(ana);
  ana.editor.undo();
  hear(beto);
  type(beto, undefined, ' Beto');
  hear(ana);
  for (const one of [ana, beto]) expect(words(one)).toEqual(['uno', 'dos de Beto', 'tres']);
});

const BY_TWO = [
  ['make a heading of it', (editor: RichEditor) => editor.updateBlock('dos', { type: 'heading' })],
  ['indent it', (editor: RichEditor) => editor.nestBlock()],
  ['move it up', (editor: RichEditor) => editor.moveBlocksUp()],
] as const;

test.each(BY_TWO)(
  'two who write within a line and %s at the same moment get it once',
  (_, change) => {
    for (const [hers, his] of [
      [1, 2],
      [2, 1],
    ] as const) {
      const [ana, beto] = threeLines();
      for (const [{ editor }, at, word] of [
        [ana, hers, '(A)'],
        [beto, his, '(B)'],
      ] as const) {
        placeCursor(editor, 'dos', at);
        editor.insertInlineContent(word);
        change(editor);
      }
      for (const one of [ana, beto, ana, beto]) hear(one);
      const dos = hers < his ? 'd(A)o(B)s' : 'd(B)o(A)s';
      for (const one of [ana, beto]) expect(words(one).toSorted()).toEqual([dos, 'tres', 'uno']);
      together = new Together();
    }
  },
);

test('what one writes before a line that a colleague joins to another one stands between the two', () => {
  const [ana, beto] = threeLines();
  const join = ({ editor }: Peer, line: string) => {
    editor.setTextCursorPosition(line, 'start');
    editor._tiptapEditor.commands.keyboardShortcut('Backspace');
  };
  join(beto, 'tres');
  join(ana, 'dos');
  placeCursor(ana.editor, 'tres', 0);
  type(ana, undefined, '(A)');
  for (const one of [ana, beto, ana, beto]) hear(one);
  for (const one of [ana, beto]) expect(words(one)).toEqual(['unodos(A)tres']);
});

test('whoever is at the beginning of a line that a colleague joins to another one writes between the two', () => {
  const [ana, beto] = threeLines();
  for (const { editor } of [ana, beto]) placeCursor(editor, 'dos', 0);
  beto.editor._tiptapEditor.commands.keyboardShortcut('Backspace');
  hear(ana);
  type(ana, undefined, '(A)');
  hear(beto);
  for (const one of [ana, beto]) expect(words(one)).toEqual(['uno(A)dos', 'tres']);
});

test('whoever writes in a row that a colleague takes out goes on before the words of the next one', () => {
  const [ana, beto] = threeLines();
  const rows = [{ cells: ['Ventas'] }, { cells: ['Ventas de mayo'] }];
  const table: PartialRichBlock = { type: 'table', content: { type: 'tableContent', rows } };
  const [{ id } = { id: '' }] = ana.editor.insertBlocks([table], 'uno', 'after');
  hear(beto);
  placeCursor(beto.editor, id, 4);
  placeCursor(ana.editor, id, 0);
  deleteRow(ana.editor.prosemirrorState, ana.editor.prosemirrorView.dispatch);
  hear(beto);
  type(beto, undefined, '(B)');
  expect(words(beto)).toEqual(['uno', '(B)Ventas de mayo', 'dos', 'tres']);
});

test('words that come in before those in front of them follow their line, too', () => {
  const [ana, beto] = threeLines();
  ana.editor.updateBlock('dos', { type: 'heading' });
  const begun = together.said.length;
  type(beto, beto.editor.getBlock('dos'), ' de');
  type(beto, undefined, ' Beto');
  together.said.push(...together.said.splice(begun).toReversed());
  for (const one of [ana, beto, ana, beto]) hear(one);
  for (const one of [ana, beto]) expect(words(one)).toEqual(['uno', 'dos de Beto', 'tres']);
});

test.each(BY_TWO)(
  'two who write in a line and %s at the same moment leave no empty one',
  (_, change) => {
    const [ana, beto] = threeLines();
    ana.editor.updateBlock('dos', { children: [{ id: 'de dos', content: 'de dos' }] });
    hear(beto);
    for (const one of [ana, beto]) {
      type(one, one.editor.getBlock('dos'), one === ana ? ' de Ana' : ' y de Beto');
      change(one.editor);
    }
    for (const one of [ana, beto, ana, beto]) hear(one);
    const dos = expect.stringMatching(/^dos( de Ana| y de Beto){2}$/);
    expect(words(ana).toSorted()).toEqual(['de dos', dos, 'tres', 'uno']);
    expect(beto.editor.document).toEqual(ana.editor.document);
  },
);

test('what is typed stays where a colleague takes the line away under the cursor', () => {
  const [ana, beto] = threeLines();
  ana.editor.setTextCursorPosition('tres', 'end');
  beto.editor.removeBlocks(['tres']);
  hear(ana);
  type(ana, undefined, 'sigo');
  hear(beto);
  expect(words(beto).join(' ')).toContain('sigo');
});

test.each([
  { text: 'uno', at: 3, after: ['u', 'no, de Ana'] },
  { text: 'uno', at: 2, after: ['u', 'n, de Anao'] },
  { text: 'uno', at: 3, isHeard: true, after: ['u', 'no, de Ana'] },
  { text: 'uno\ny más', at: 8, after: ['u', 'no\ny má, de Anas'] },
  // Then the shared line becomes the second half.
  { text: 'uno', at: 3, below: ['dos'], after: ['u', 'no, de Ana', 'dos'] },
  { text: 'puno', at: 1, below: ['dos'], broken: 2, after: ['p, de Anau', 'no', 'dos'] },
])(
  'what is typed in a line that a colleague breaks stays where it was typed: $after',
  ({ text, at, isHeard, below = [], broken = 1, after }) => {
    const [ana, beto] = [peer(5), peer(6)];
    const children = below.map((content) => ({ content }));
    ana.editor.replaceBlocks(ana.editor.document, [{ id: 'uno', content: text, children }]);
    hear(beto);
    placeCursor(ana.editor, 'uno', at);
    type(ana, undefined, ',');
    if (isHeard) hear(beto);
    breakLine(beto.editor, 'uno', broken);
    hear(ana);
    type(ana, undefined, ' de Ana');
    for (const one of [beto, ana, beto]) hear(one);
    expect(words(ana).filter(Boolean)).toEqual(after);
    expect(words(beto)).toEqual(words(ana));
  },
);

const RESHAPED: { what: string; change: (editor: RichEditor) => void; after: string[] }[] = [
  {
    what: 'makes a heading of it',
    change: (editor) => editor.updateBlock('dos', { type: 'heading' }),
    after: ['uno', 'dos de Ana', 'tres'],
  },
  {
    what: 'indents it',
    change(editor) {
      editor.setTextCursorPosition('dos', 'start');
      editor.nestBlock();
    },
    after: ['uno', 'dos de Ana', 'tres'],
  },
  {
    what: 'moves it up',
    change(editor) {
      editor.setTextCursorPosition('dos', 'start');
      editor.moveBlocksUp();
    },
    after: ['dos de Ana', 'uno', 'tres'],
  },
  {
    what: 'breaks off its beginning',
    change: (editor) => breakLine(editor, 'dos', 0),
    after: ['uno', 'dos de Ana', 'tres'],
  },
  {
    what: 'begins another one after it',
    change: (editor) => breakLine(editor, 'dos', 3),
    after: ['uno', 'dos de Ana', 'tres'],
  },
  {
    what: 'joins it to the one above',
    change(editor) {
      editor.setTextCursorPosition('dos', 'start');
      editor._tiptapEditor.commands.keyboardShortcut('Backspace');
    },
    after: ['unodos de Ana', 'tres'],
  },
  {
    what: 'takes it out',
    change: (editor) => editor.removeBlocks(['dos']),
    after: ['uno', ' de Ana', 'tres'],
  },
];

/** What the backend hears from then on. */
const heardFrom = (begun: number) =>
  together.said
    .slice(begun)
    .map(({ by, change }) => ({ bytes: change, by: String(by.doc.clientID) }));

/** Ana's editor and Beto's with three lines. */
function threeLines(): [Peer, Peer] {
  const [ana, beto] = [peer(5), peer(6)];
  const lines = ['uno', 'dos', 'tres'].map((text) => ({ id: text, content: text }));
  ana.editor.replaceBlocks(ana.editor.document, lines);
  hear(beto);
  return [ana, beto];
}

test.each(RESHAPED)('what is typed in a line while a colleague $what', ({ change, after }) => {
  const [ana, beto] = threeLines();
  type(ana, ana.editor.getBlock('dos'), ' de');
  change(beto.editor);
  hear(ana);
  type(ana, undefined, ' Ana');
  for (const one of [beto, ana, beto]) hear(one);
  expect(words(ana).filter(Boolean)).toEqual(after);
  expect(words(beto)).toEqual(words(ana));
});

test.each(RESHAPED.slice(0, 3))(
  'what is typed within the words of a line stays there while a colleague $what',
  ({ change }) => {
    const [ana, beto] = threeLines();
    placeCursor(beto.editor, 'dos', 1);
    type(beto, undefined, '_');
    change(ana.editor);
    for (const one of [ana, beto, ana, beto]) hear(one);
    for (const one of [ana, beto]) expect(words(one).toSorted()).toEqual(['d_os', 'tres', 'uno']);
  },
);

test.each(RESHAPED)(
  'what was typed in a line before going on to another one, while a colleague $what',
  ({ change, after }) => {
    const [ana, beto] = threeLines();
    type(ana, ana.editor.getBlock('dos'), ' de Ana');
    type(ana, ana.editor.getBlock('tres'), '!');
    change(beto.editor);
    hear(ana);
    for (const one of [beto, ana, beto]) hear(one);
    const wanted = after.map((line) => (line === 'tres' ? 'tres!' : line));
    expect(words(ana).filter(Boolean)).toEqual(wanted);
    expect(words(beto)).toEqual(words(ana));
  },
);

const [HEADING, INDENTED, MOVED] = RESHAPED.map(({ change }) => change);
const THERE = ['uno', 'dos de Beto', 'tres'];
const INDENT_TWO = (editor: RichEditor) => {
  editor.setSelection('dos', 'tres');
  editor.nestBlock();
};
const INDENT_LAST = (editor: RichEditor) => {
  editor.setTextCursorPosition('tres');
  editor.nestBlock();
};

test.each([
  { what: 'made a heading of it', change: HEADING, after: THERE },
  { what: 'indented it', change: INDENTED, after: THERE },
  { what: 'moved it up', change: MOVED, after: THERE },
  {
    what: 'parted it',
    change: (editor: RichEditor) => breakLine(editor, 'dos', 1),
    line: 'os',
    after: THERE,
  },
  {
    what: 'begun it',
    change(editor: RichEditor) {
      breakLine(editor, 'dos', 3);
      editor.insertInlineContent('Precio:');
    },
    line: 'Precio:',
    after: ['uno', 'dos', ' de Beto', 'tres'],
  },
  {
    what: 'pasted it among others',
    change: (editor: RichEditor) =>
      editor.insertBlocks([{ content: 'A' }, { content: 'B' }, { content: 'C' }], 'dos', 'after'),
    line: 'B',
    after: ['uno', 'dos', ' de Beto', 'tres'],
  },
])('what a colleague writes in a line stays when one takes back that one has $what', (deed) => {
  const { change, line = 'dos', after } = deed;
  const [ana, beto] = threeLines();
  ana.editor.setTextCursorPosition('tres');
  change?.(ana.editor);
  hear(beto);
  type(
    beto,
    linesIn(beto.editor.document).find((one) => wordsOf(one) === line),
    ' de',
  );
  hear(ana);
  const made = ana.editor.document;
  ana.editor.undo();
  hear(beto);
  type(beto, undefined, ' Beto');
  hear(ana);
  expect(words(ana)).toEqual(after);
  expect(beto.editor.document).toEqual(ana.editor.document);
  ana.editor.redo();
  hear(beto);
  // What was written behind a line that is parted once more stays behind its first half.
  const all = (lines: readonly string[]) => lines.join(' ').match(/\w+/g)?.sort();
  expect(all(words(ana))).toEqual(all([...linesIn(made).map(wordsOf), 'Beto']));
  expect(linesIn(ana.editor.document).map(({ type }) => type)).toEqual(
    linesIn(made).map(({ type }) => type),
  );
});

test.each([
  {
    what: 'takes a letter out of a line that was moved',
    change: MOVED,
    meanwhile: (editor: RichEditor) => editor.transact((change) => change.delete(4, 5)),
    after: ['uno', 'ds', 'tres'],
  },
  {
    what: 'parts a line that was moved',
    change: MOVED,
    meanwhile: (editor: RichEditor) => breakLine(editor, 'dos', 1),
    after: ['os', 'uno', 'd', 'tres'],
  },
  {
    what: 'indents the second of two lines that were indented',
    change: INDENT_TWO,
    meanwhile: INDENT_LAST,
    after: ['uno', 'dos', 'tres'],
  },
  {
    what: 'joins the second of two lines that were indented',
    change: INDENT_TWO,
    meanwhile(editor: RichEditor) {
      placeCursor(editor, 'tres', 0);
      editor._tiptapEditor.commands.keyboardShortcut('Backspace');
    },
    after: ['uno', 'dostres'],
  },
  {
    what: 'indents a line below one that was made a heading',
    change: HEADING,
    meanwhile: INDENT_LAST,
    after: ['uno', 'dos', 'tres'],
  },
])('a colleague who $what finds all of it there when one takes that back', (deed) => {
  const [ana, beto] = threeLines();
  deed.change?.(ana.editor);
  hear(beto);
  deed.meanwhile(beto.editor);
  hear(ana);
  ana.editor.undo();
  const carla = peer(7);
  for (const one of [beto, carla]) hear(one);
  expect(words(ana)).toEqual(deed.after);
  expect(beto.editor.document).toEqual(ana.editor.document);
  // And stays where he rests when somebody types.
  const { id } = linesIn(beto.editor.document).at(-1) as RichBlock;
  beto.editor.setTextCursorPosition(id, 'end');
  type(carla, carla.editor.getBlock('uno'), '!');
  hear(beto);
  expect(beto.editor.getTextCursorPosition().block.id).toBe(id);
});

test('a table that a colleague fills in stays whole when one takes it back, an empty one goes', () => {
  const [ana, beto] = threeLines();
  const table = (who: string, then = ''): PartialRichBlock => ({
    id: 'tabla',
    type: 'table',
    content: { type: 'tableContent', rows: [{ cells: [who, ''] }, { cells: ['', then] }] },
  });
  const tables = () => {
    const { content } = ana.editor.getBlock('tabla') ?? {};
    return JSON.stringify(content ?? null).match(/"text":"[^"]*"|"tableCell"/g);
  };
  ana.editor.insertBlocks([table('Quién')], 'dos', 'after');
  hear(beto);
  ana.editor.undo();
  expect(tables()).toBe(null);
  ana.editor.redo();
  hear(beto);
  beto.editor.updateBlock('tabla', table('Quién', 'Beto'));
  hear(ana);
  ana.editor.undo();
  expect(tables()).toEqual([...Array(4).fill('"tableCell"'), '"text":"Beto"']);
});

test('a table that a colleague fills in stands there once when one takes back having moved it', () => {
  const [ana, beto] = threeLines();
  const rows = [{ cells: ['Quién', 'Qué', ''] }];
  const table: PartialRichBlock = { type: 'table', content: { type: 'tableContent', rows } };
  ana.editor.insertBlocks([table], 'uno', 'after');
  INDENT_LAST(ana.editor);
  hear(beto);
  ana.editor.setTextCursorPosition(ana.editor.document[1] as RichBlock);
  ana.editor.moveBlocksDown();
  hear(beto);
  const cells: number[] = [];
  beto.editor.prosemirrorState.doc.descendants(({ type }, at) => {
    if (type.name === 'tableParagraph') cells.push(at + 1);
  });
  const [who = 0, what = 0, empty = 0] = cells;
  beto.editor.transact((change) =>
    change
      .insertText('Eva', empty)
      .insertText(' hace', what + 3)
      .insertText('¿', who),
  );
  hear(ana);
  const [before, after] = [
    ['uno', '¿Quién\tQué hace\tEva', 'dos', 'tres'],
    ['uno', 'dos', '¿Quién\tQué hace\tEva', 'tres'],
  ];
  expect(words(ana)).toEqual(after);
  for (let times = 0; times < 2; times++) {
    ana.editor.undo();
    hear(beto);
    for (const one of [ana, beto]) expect(words(one)).toEqual(before);
    ana.editor.redo();
    hear(beto);
    for (const one of [ana, beto]) expect(words(one)).toEqual(after);
  }
});

test('a word that is typed over selected cells is taken back as a whole', () => {
  const { editor } = peer(5);
  const rows = [{ cells: ['Quién', 'Qué', 'Cuándo'] }];
  editor.replaceBlocks(editor.document, [
    { type: 'table', content: { type: 'tableContent', rows } },
  ]);
  const cells: number[] = [];
  editor.prosemirrorState.doc.descendants(({ type }, at) => {
    if (type.name === 'tableCell') cells.push(at);
  });
  const [, from = 0, to] = cells;
  const { doc } = editor.prosemirrorState;
  editor.transact((change) => change.setSelection(CellSelection.create(doc, from, to)));
  for (const letter of 'ya') editor.transact((change) => change.insertText(letter));
  expect(editor.prosemirrorState.doc.textContent).toBe('Quiénya');
  editor.undo();
  expect(editor.prosemirrorState.doc.textContent).toBe('QuiénQuéCuándo');
});

test.each(['at once', 'after her, who takes that back'])(
  'a table with empty cells stands there once where a colleague moves it, too, %s',
  (when) => {
    const [ana, beto] = threeLines();
    const rows = [{ cells: ['Quién', 'Qué'] }, { cells: ['', 'Eva'] }];
    const table: PartialRichBlock = { type: 'table', content: { type: 'tableContent', rows } };
    const [{ id } = { id: '' }] = ana.editor.insertBlocks([table], 'uno', 'after');
    INDENT_LAST(ana.editor);
    hear(beto);
    // Into the list, where it is another one.
    ana.editor.setTextCursorPosition(id);
    ana.editor.moveBlocksDown();
    if (when !== 'at once') hear(beto);
    beto.editor.setTextCursorPosition(id);
    if (when === 'at once') beto.editor.moveBlocksUp();
    else for (const _ of ['tres', 'dos']) beto.editor.moveBlocksDown();
    for (const one of [ana, beto]) hear(one);
    if (when !== 'at once') ana.editor.undo();
    for (const one of [beto, ana]) hear(one);
    for (const one of [ana, beto]) {
      expect(words(one).toSorted()).toEqual(['Quién\tQué\t\tEva', 'dos', 'tres', 'uno']);
    }
  },
);

/** What the backend has, once a later page has handed over what an earlier one left. */
function unitedWith(stored: Uint8Array, left: Uint8Array): Uint8Array {
  const doc = new Y.Doc();
  for (const state of [fromBase64(FIRST_BLOCKS), stored]) Y.applyUpdate(doc, state);
  uniteStates(doc, left);
  return Y.encodeStateAsUpdate(doc);
}

test.each(RESHAPED)(
  'what was typed in a line by somebody whose page is gone, while a colleague $what',
  ({ change, after }) => {
    const [ana, beto] = threeLines();
    const before = Y.encodeStateAsUpdate(ana.doc);
    const begun = together.said.length;
    type(ana, ana.editor.getBlock('dos'), ' de Ana');
    change(beto.editor);
    const [written, reshaped] = [ana, beto].map(({ doc }) => Y.encodeStateAsUpdate(doc)) as [
      Uint8Array,
      Uint8Array,
    ];
    // Her last words may have reached the backend, too late and without an answer: then it looks after them.
    const late = new Y.Doc();
    const heard = heardFrom(begun).toReversed();
    const kept = keepWordsOfGone(before, heard, heard.length);
    for (const state of [reshaped, written, ...(kept ? [kept] : [])]) Y.applyUpdate(late, state);
    // Either of them may be the one who comes later.
    for (const [stored, left] of [
      [written, reshaped],
      [reshaped, written],
      [Y.encodeStateAsUpdate(late), written],
    ] as const) {
      expect(wordsAfter([unitedWith(stored, left)]).filter(Boolean)).toEqual(
        after.map((line) => line.trim()),
      );
    }
  },
);

test('what was typed in several lines that a colleague has taken out keeps its order', () => {
  const [ana, beto] = threeLines();
  for (const line of ['dos', 'tres']) type(ana, ana.editor.getBlock(line), ` de Ana, ${line}`);
  beto.editor.removeBlocks(['dos', 'tres']);
  const [written, reshaped] = [ana, beto].map(({ doc }) => Y.encodeStateAsUpdate(doc)) as [
    Uint8Array,
    Uint8Array,
  ];
  hear(ana);
  for (const lines of [wordsAfter([unitedWith(reshaped, written)]), words(ana)]) {
    const left = lines.map((line) => line.trim()).filter(Boolean);
    expect(left).toEqual(['uno', 'de Ana, dos', 'de Ana, tres']);
  }
});

test.each(RESHAPED)(
  'the backend keeps what was typed in a line by somebody who is gone, while a colleague $what',
  ({ change, after }) => {
    const [ana, beto] = threeLines();
    const stored = Y.encodeStateAsUpdate(ana.doc);
    const begun = together.said.length;
    type(ana, ana.editor.getBlock('dos'), ' de');
    type(ana, undefined, ' Ana');
    change(beto.editor);
    const heard = heardFrom(begun);
    for (const inOrder of [heard, heard.toReversed()]) {
      const kept = keepWordsOfGone(stored, inOrder, inOrder.length);
      const changes = [stored, ...heard.map(({ bytes }) => bytes), ...(kept ? [kept] : [])];
      expect(wordsAfter(changes).filter(Boolean)).toEqual(after.map((line) => line.trim()));
      const again = kept ? [...inOrder, { bytes: kept, by: 'server' }] : inOrder;
      expect(keepWordsOfGone(stored, again, again.length)).toBe(null);
    }
  },
);

test.each(RESHAPED)(
  'and leaves that to whoever is still there, while a colleague $what',
  ({ change }) => {
    const [ana, beto] = threeLines();
    const provider = new CollabProvider(ana.doc, { entityId: 1 });
    provider.onBeforeChange = (heard) => keepLine(ana.editor, heard);
    provider.showChange = (show) => showChange(ana.editor, show);
    const stored = Y.encodeStateAsUpdate(ana.doc);
    const begun = together.said.length;
    type(ana, ana.editor.getBlock('dos'), ' de Ana');
    change(beto.editor);
    const { bytes } = heardFrom(begun).at(-1) as { bytes: Uint8Array };
    provider.bringIn(bytes, 'heard');
    const named = provider.unsaved.all();
    const heard = [...heardFrom(begun), ...(named ? [{ ...named, by: 'ana' }] : [])];
    expect(keepWordsOfGone(stored, heard, heard.length)).toBe(null);
  },
);

test.each(RESHAPED)(
  'a line that somebody begins before they go stays one, while a colleague $what',
  ({ change }) => {
    const [ana, beto] = threeLines();
    const stored = Y.encodeStateAsUpdate(ana.doc);
    const begun = together.said.length;
    breakLine(ana.editor, 'dos', 3);
    type(ana, undefined, 'de Ana');
    change(beto.editor);
    const heard = heardFrom(begun);
    for (const inOrder of [heard, heard.toReversed()]) {
      const kept = keepWordsOfGone(stored, inOrder, inOrder.length);
      const changes = [stored, ...heard.map(({ bytes }) => bytes), ...(kept ? [kept] : [])];
      const all = wordsAfter(changes).join(' ');
      expect(all.match(/de Ana/g)).toHaveLength(1);
      expect(all.match(/uno/g)).toHaveLength(1);
      expect(all.match(/dos/g)?.length ?? 0).toBeLessThan(2);
    }
  },
);

test.each(RESHAPED)(
  'and does so where that colleague heard of it later and saved the whole text, having $what',
  ({ change, after }) => {
    const [ana, beto] = threeLines();
    const stored = Y.encodeStateAsUpdate(ana.doc);
    const begun = together.said.length;
    type(ana, ana.editor.getBlock('dos'), ' de Ana');
    change(beto.editor);
    const heard = heardFrom(begun);
    hear(beto);
    const own = heard.filter(({ by }) => by === '6').map(({ bytes }) => bytes);
    const saved = namingOnly(Y.encodeStateAsUpdate(beto.doc), Y.mergeUpdates(own));
    const all = [...heard, { bytes: saved, by: 'saved' }];
    const kept = keepWordsOfGone(stored, all, all.length);
    expect(wordsAfter([stored, saved, ...(kept ? [kept] : [])]).filter(Boolean)).toEqual(
      after.map((line) => line.trim()),
    );
  },
);

test('lines that several join at the same moment keep the words of whoever is gone, in their order', () => {
  const [ana, beto] = threeLines();
  const carla = peer(8);
  hear(carla);
  const stored = Y.encodeStateAsUpdate(ana.doc);
  const begun = together.said.length;
  type(ana, ana.editor.getBlock('tres'), ' de Ana');
  for (const [{ editor }, line] of [
    [beto, 'tres'],
    [carla, 'dos'],
  ] as const) {
    editor.setTextCursorPosition(line, 'start');
    editor._tiptapEditor.commands.keyboardShortcut('Backspace');
  }
  const heard = heardFrom(begun);
  // The last of them may have been a moment later.
  expect(keepWordsOfGone(stored, heard, heard.length - 1, 0)).toBe(null);
  const kept = keepWordsOfGone(stored, heard, heard.length);
  const changes = [stored, ...heard.map(({ bytes }) => bytes), ...(kept ? [kept] : [])];
  expect(wordsAfter(changes).filter(Boolean)).toEqual(['unodostres de Ana']);
});

test('the backend leaves alone what somebody writes after a line that they broke themselves', () => {
  const [ana, beto] = [peer(5), peer(6)];
  const children = [{ content: 'dos' }];
  ana.editor.replaceBlocks(ana.editor.document, [{ id: 'uno', content: 'uno', children }]);
  hear(beto);
  const stored = Y.encodeStateAsUpdate(ana.doc);
  const begun = together.said.length;
  breakLine(ana.editor, 'uno', 3);
  type(ana, undefined, 'más');
  hear(beto);
  type(beto, linesIn(beto.editor.document).at(-1), '!');
  const heard = heardFrom(begun);
  expect(keepWordsOfGone(stored, heard, heard.length)).toBe(null);
});

test('a line that somebody begins below one that a colleague indents keeps its first words', () => {
  const [ana, beto] = [peer(5), peer(6)];
  const children = [{ id: 'tres', content: 'tres' }];
  ana.editor.replaceBlocks(ana.editor.document, [
    { id: 'uno', content: 'uno' },
    { id: 'dos', content: 'dos', children },
  ]);
  hear(beto);
  breakLine(ana.editor, 'tres', 4);
  type(ana, undefined, 'cuatro');
  const begun = together.said.length;
  beto.editor.setTextCursorPosition('dos', 'start');
  beto.editor.nestBlock();
  // The backend has her words by then.
  for (const message of together.said.slice(begun))
    message.known = Y.decodeStateVector(Y.encodeStateVector(ana.doc));
  hear(ana);
  type(ana, undefined, ' y más');
  for (const one of [beto, ana, beto]) hear(one);
  expect(words(ana).filter(Boolean).toSorted()).toEqual(['cuatro y más', 'dos', 'tres', 'uno']);
  expect(words(beto)).toEqual(words(ana));
});

test('a line that a colleague moves keeps what it has in common with the other one', () => {
  const [ana, beto] = [peer(5), peer(6)];
  const lines = ['tarea 1', 'tarea 2'].map((text) => ({ id: text, content: text }));
  ana.editor.replaceBlocks(ana.editor.document, lines);
  hear(beto);
  type(ana, ana.editor.getBlock('tarea 1'), ' de');
  beto.editor.setTextCursorPosition('tarea 1', 'start');
  beto.editor.moveBlocksDown();
  hear(ana);
  type(ana, undefined, ' Ana');
  for (const one of [beto, ana, beto]) hear(one);
  expect(words(ana).filter(Boolean)).toEqual(['tarea 2', 'tarea 1 de Ana']);
  expect(words(beto)).toEqual(words(ana));
});

test('two who change the kind of a line leave the cursor of the one who writes in the last one', () => {
  const [ana, beto] = [peer(5), peer(6)];
  const lines = ['uno, que es más largo', 'dos'].map((text) => ({ id: text, content: text }));
  ana.editor.replaceBlocks(ana.editor.document, lines);
  hear(beto);
  ana.editor.updateBlock('uno, que es más largo', { type: 'heading' });
  beto.editor.updateBlock('uno, que es más largo', { type: 'bulletListItem' });
  type(ana, ana.editor.getBlock('dos'), ' de');
  hear(ana);
  type(ana, undefined, ' Ana');
  for (const one of [beto, ana, beto]) hear(one);
  expect(words(ana).filter(Boolean)).toEqual(['uno, que es más largo', 'dos de Ana']);
  expect(words(beto)).toEqual(words(ana));
});

test('three who write and break lines, each hearing the others late, end with every word once', {
  timeout: 90_000,
}, () => {
  for (let round = 1; round <= 12; round++) {
    let chance = round * 7919;
    const any = (count: number) => {
      chance = (chance * 1103515245 + 12345) % 2147483648;
      return Math.floor((chance / 2147483648) * count);
    };
    together = new Together();
    const peers = [peer(11), peer(12), peer(13)];
    const written: string[] = [];
    for (let step = 0; step < 40; step++) {
      const one = peers[any(3)] as Peer;
      hear(one, one.heard + any(together.said.length - one.heard + 1));
      const lines = linesIn(one.editor.document);
      const line = lines[any(lines.length)] as RichBlock;
      const word = `<${step}>`;
      const deed = any(4);
      if (deed < 3) written.push(word);
      if (deed < 2) type(one, line, word);
      else if (deed === 2) one.editor.insertBlocks([{ content: word }], line, 'after');
      else breakLine(one.editor, line.id, any(2) ? 0 : wordsOf(line).length);
    }
    for (const one of [...peers, ...peers]) hear(one);
    const [first, ...others] = peers.map(words);
    expect(first?.join('').match(/<\d+>/g)?.sort()).toEqual(written.sort());
    for (const other of others) expect(other).toEqual(first);
  }
});

test('a letter that comes in changes its own place, and leaves the other lines alone', () => {
  const [ana, beto] = [peer(5), peer(6)];
  ana.editor.insertBlocks([{ content: 'uno' }, { content: 'dos' }], first(ana), 'after');
  hear(beto);
  const written: (string | undefined)[] = [];
  beto.editor._tiptapEditor.on('transaction', ({ transaction }) => {
    for (const { slice } of transaction.steps as ReplaceStep[]) {
      written.push(slice.content.textBetween(0, slice.content.size));
    }
  });
  type(ana, linesIn(ana.editor.document)[1], '!');
  hear(beto);
  expect(words(beto)).toEqual(['', 'uno!', 'dos']);
  expect(written).toEqual(['!']);
});

test.each([
  ['indent it', INDENTED, INDENTED],
  ['move it', MOVED, MOVED],
  ['indent and move it', INDENTED, MOVED],
  ['make a heading of it and move it', HEADING, MOVED],
])('a line stands once where two %s at the same moment, with what both write there', (...both) => {
  const [ana, beto] = threeLines();
  const [, ...changes] = both;
  for (const [at, one] of [ana, beto].entries()) {
    changes[at]?.(one.editor);
    type(one, one.editor.getBlock('dos'), at ? ' de Beto' : ' de Ana');
  }
  for (const one of [ana, beto, ana, beto]) hear(one);
  const lines = words(ana).filter(Boolean);
  expect(lines.toSorted()).toEqual([
    expect.stringMatching(/^dos( de Ana de Beto| de Beto de Ana)$/),
    'tres',
    'uno',
  ]);
  expect(beto.editor.document).toEqual(ana.editor.document);
});

test('an editor that has left the screen is asked for nothing that was typed', () => {
  const { editor } = peer(1);
  readScreen(editor);
  editor.unmount();
  expect(() => readScreen(editor)).not.toThrow();
});
