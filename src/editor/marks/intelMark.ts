import { createExtension } from '@blocknote/core';
import type { Node } from 'prosemirror-model';
import { Plugin, PluginKey } from 'prosemirror-state';
import { Decoration, DecorationSet, type EditorView } from 'prosemirror-view';
import { movedOff, movedOnto } from '../../ui/movedOnto';
import { blockReader } from '../drawing/readBlocks';
import { drawAgain } from '../drawing/readScreen';
import { mappingBetween } from '../drawing/redraw';
import type { RichEditor } from '../schema';
import type { Slot } from '../slot';
import { declaredMarker } from './declaredMarker';
import { intelMarkPill, type NumberedMark } from './intelMarkPill';
import { likenessOf, lineText, sought } from './matchSentence';
import { type Mark, type MarkedLine, markOf, type PlacedMarks, placeMarks } from './placeMarks';
import { leaveMark, pointAtMark } from './pointing';
import type { EstadosDeLineas, IntelSentence } from './types';

export interface IntelMark extends Slot {
  setSentences(sentences: readonly IntelSentence[], editor: RichEditor): void;
  setEstados(estados: EstadosDeLineas, editor: RichEditor): void;
  setDark(isDark: boolean, editor: RichEditor): void;
}

interface MarksState {
  marks: readonly Mark[];
  drawn: DecorationSet;
}

/** The classes of a note's lines, drawn before them. */
export function intelMark({ interactiva = false } = {}): IntelMark {
  const key = new PluginKey<MarksState>('intelMark');
  let sentences: readonly IntelSentence[] = [];
  let estados: EstadosDeLineas = new Map();
  let dark = false;
  let readLines = lineReader(sentences);

  /** With `before`, a mark stays on a line that was rewritten beyond recognition. */
  function compute(doc: Node, before?: { doc: Node; marks: readonly Mark[] }): MarksState {
    const lines = readLines(doc).map(({ at, found }) => ({ at, ...found }));
    const placed = placeMarks(lines, estados);
    if (before) placed.marks.push(...keptMarks(placed.marks, before, doc, sentences, estados));
    return { marks: placed.marks, drawn: draw(doc, placed, { dark, interactiva }) };
  }

  const plugin = new Plugin<MarksState>({
    key,
    state: {
      init: (_, { doc }) => compute(doc),
      apply(change, current, { doc }) {
        if (change.getMeta(key)) return compute(change.doc);
        return change.docChanged ? compute(change.doc, { doc, marks: current.marks }) : current;
      },
    },
    props: { decorations: (state) => key.getState(state)?.drawn },
  });

  const redraw = ({ prosemirrorView: view }: RichEditor) => drawAgain(view, key);

  return {
    extension: createExtension({ key: 'intelMark', prosemirrorPlugins: [plugin] }),
    setSentences(list, editor) {
      sentences = list ?? [];
      readLines = lineReader(sentences);
      redraw(editor);
    },
    setEstados(map, editor) {
      if (map === estados || (map.size === 0 && estados.size === 0)) return;
      estados = map;
      redraw(editor);
    },
    setDark(isDark, editor) {
      if (isDark === dark) return;
      dark = isDark;
      redraw(editor);
    },
  };
}

/** The lines that have a marker or could be one of the sentences. */
function lineReader(sentences: readonly IntelSentence[]) {
  const wanted = sentences.map(sought);
  return blockReader<Omit<MarkedLine, 'at'>>((block) => {
    const text = block.textContent;
    if (!text) return null;
    const marker = declaredMarker(block.firstChild?.text ?? '', text);
    if (!marker && sentences.length === 0) return null;
    const line = lineText(text, marker);
    const possible = wanted.flatMap((each) => {
      const likeness = likenessOf(line, each);
      return likeness ? { ...each, likeness } : [];
    });
    return marker || possible.length > 0 ? { marker, sentences: possible } : null;
  });
}

function keptMarks(
  placed: readonly Mark[],
  before: { doc: Node; marks: readonly Mark[] },
  doc: Node,
  sentences: readonly IntelSentence[],
  estados: EstadosDeLineas,
): Mark[] {
  const known = new Set(sentences);
  const taken = new Set(placed.map(({ at }) => at));
  const found = new Set(placed.map(({ sentence }) => sentence));
  const lost = before.marks.filter(
    ({ sentence }) => sentence && known.has(sentence) && !found.has(sentence),
  );
  if (lost.length === 0) return [];
  const mapping = mappingBetween(before.doc, doc);
  return lost.flatMap(({ at, sentence }) => {
    const now = mapping ? mapping.map(at, -1) : at;
    if (!sentence || taken.has(now) || !beginsLine(doc, now)) return [];
    taken.add(now);
    return markOf(sentence, now, estados) ?? [];
  });
}

function beginsLine(doc: Node, position: number): boolean {
  if (position > doc.content.size) return false;
  const { parent, parentOffset } = doc.resolve(position);
  return parent.isTextblock && parentOffset === 0;
}

interface Look {
  dark: boolean;
  interactiva: boolean;
}

function draw(doc: Node, { marks, hidden }: PlacedMarks, look: Look): DecorationSet {
  if (marks.length === 0) return DecorationSet.empty;
  const counts = new Map<string, number>();
  const pills = marks
    .toSorted((a, b) => a.at - b.at)
    .map((mark) => {
      const num = (counts.get(mark.cls) ?? 0) + 1;
      counts.set(mark.cls, num);
      return pillOf({ ...mark, num }, look);
    });
  const emojis = hidden.map(({ from, to }) =>
    Decoration.inline(from, to, { style: 'display:none' }),
  );
  return DecorationSet.create(doc, [...pills, ...emojis]);
}

function pillOf(mark: NumberedMark, look: Look): Decoration {
  const { at, sentence, ...shown } = mark;
  const toDOM = (view: EditorView, getPos: () => number | undefined) => {
    const pill = intelMarkPill(mark, look);
    if (look.interactiva) listen(pill, mark, { view, getPos });
    return pill;
  };
  return Decoration.widget(at, toDOM, {
    side: -1,
    // Equal keys keep the element, whatever else has changed.
    key: JSON.stringify(['intel', sentence?.id ?? at, sentence?.estado, shown, look]),
    stopEvent: () => true,
    ignoreSelection: true,
  });
}

function listen(
  pill: HTMLElement,
  { cls, num, texto, estado, declarado, sentence, ambiguityReason, urgency }: NumberedMark,
  place: { view: EditorView; getPos: () => number | undefined },
) {
  const motivo = [ambiguityReason, urgency].filter(Boolean).join(' · ') || null;
  const estadoDeLinea = sentence?.estado ?? null;
  const marca = { cls, num, texto, estado, estadoDeLinea, declarado, motivo, ...place };
  pill.addEventListener('mousemove', (event) => movedOnto(event) && pointAtMark(pill, marca));
  pill.addEventListener('mouseleave', (event) => {
    movedOff(event);
    leaveMark(pill);
  });
  // The text keeps its selection.
  pill.addEventListener('mousedown', (event) => {
    event.stopPropagation();
    event.preventDefault();
  });
  pill.addEventListener('click', (event) => {
    event.stopPropagation();
    event.preventDefault();
    pointAtMark(pill, marca, true);
  });
}
