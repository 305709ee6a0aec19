import { createExtension } from '@blocknote/core';
import type { Node } from 'prosemirror-model';
import { Plugin, PluginKey } from 'prosemirror-state';
import { Decoration, type DecorationSet, type EditorView } from 'prosemirror-view';
import { entityPillStyle } from '../../entities/pillStyle';
import { flatTextOf } from '../drawing/flatText';
import { drawAgain } from '../drawing/readScreen';
import { drawAll, redraw } from '../drawing/redraw';
import { BEGINNING, type Part, partToDraw, seenPartIn } from '../drawing/seenPart';
import type { Slot } from '../slot';
import {
  indexNames,
  type KnownName,
  type NameIndex,
  namesIn,
  type SuffixedEntity,
} from './namesInText';

export interface KbEntityMark extends Slot {
  setEntities(entities: readonly SuffixedEntity[]): void;
  setDark(isDark: boolean): void;
}

const REFRESH = 'kbMarkRefresh';

interface PillsState {
  seen: Part;
  drawn: DecorationSet;
}

/** Names of the atlas are drawn as pills. */
export function kbEntityMark(): KbEntityMark {
  const key = new PluginKey<PillsState>('kbEntityMark');
  let names: NameIndex = new Map();
  let isDark = true;
  let view: EditorView | null = null;
  let drawnNames = names;

  const draw = (block: Node, at: number) => {
    const { text, positions } = flatTextOf(block, at);
    return namesIn(text, names).map(({ from, to, name }) =>
      Decoration.inline(positions[from] ?? at, positions[to] ?? at, pillOf(name, isDark)),
    );
  };
  const drawAnew = (doc: Node, seen: Part): PillsState => {
    drawnNames = names;
    return { seen, drawn: drawAll(doc, partToDraw(doc, seen), draw) };
  };
  const refresh = () => drawAgain(view, REFRESH);

  const plugin = new Plugin<PillsState>({
    key,
    state: {
      init: (_, { doc }) => drawAnew(doc, BEGINNING),
      apply(change, current, { doc: before }) {
        const { doc } = change;
        const seen = seenPartIn(change);
        if (seen || change.getMeta(REFRESH)) return drawAnew(doc, seen ?? current.seen);
        if (!change.docChanged) return current;
        const part = partToDraw(doc, current.seen);
        return { ...current, drawn: redraw(current.drawn, before, doc, part, draw) };
      },
    },
    props: { decorations: (state) => key.getState(state)?.drawn },
    view(created) {
      view = created;
      // They were told before there was a view to be drawn in.
      if (drawnNames !== names) setTimeout(refresh);
      return {
        destroy() {
          if (view === created) view = null;
        },
      };
    },
  });

  return {
    extension: createExtension({ key: 'kbEntityMark', prosemirrorPlugins: [plugin] }),
    setEntities(entities) {
      names = indexNames(entities);
      refresh();
    },
    setDark(dark) {
      if (dark === isDark) return;
      isDark = dark;
      refresh();
    },
  };
}

function pillOf({ canonical, tipo, sufijo }: KnownName, isDark: boolean) {
  return {
    nodeName: 'span',
    class: 'kb-entity-pill',
    style: cssText({
      ...entityPillStyle(tipo, isDark, { tamano: 'inline', intensidad: 'marca' }),
      // Its line is as high as any other.
      lineHeight: 'inherit',
      // Where blanks collapse, the browser writes no-break spaces for those that are typed.
      whiteSpace: 'var(--name-blanks, pre)',
    }),
    title: sufijo ? `${canonical} @ ${sufijo}` : canonical,
    'data-nombre': canonical,
    'data-tipo': tipo,
    ...(sufijo && { 'data-org': sufijo }),
  };
}

const cssText = (style: object) =>
  Object.entries(style)
    .map(
      ([name, value]) =>
        `${name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)}:${value};`,
    )
    .join('');
