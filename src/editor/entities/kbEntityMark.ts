import { createExtension } from '@blocknote/core';
import type { Node } from 'prosemirror-model';
import { Plugin, PluginKey } from 'prosemirror-state';
import { Decoration, DecorationSet, type EditorView } from 'prosemirror-view';
import { entityPillStyle } from '../../entities/pillStyle';
import type { KnowledgeEntity } from '../../records/entity';
import { flatTextOf } from '../drawing/flatText';
import { drawAll, redraw } from '../drawing/redraw';
import type { Slot } from '../slots';
import { indexNames, type KnownName, type NameIndex, namesIn } from './namesInText';

/** With the one organisation or project that an entity belongs to, shown after its name. */
export type SuffixedEntity = KnowledgeEntity & { _orgSuffix?: string };

export interface KbEntityMark extends Slot {
  setEntities(entities: readonly SuffixedEntity[]): void;
  setDark(isDark: boolean): void;
}

const REFRESH = 'kbMarkRefresh';

/** Names of the atlas are drawn as pills. */
export function kbEntityMark(): KbEntityMark {
  const key = new PluginKey<DecorationSet>('kbEntityMark');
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
  const drawWhole = (doc: Node) => {
    drawnNames = names;
    return DecorationSet.create(doc, drawAll(doc, draw));
  };
  const refresh = () => view?.dispatch(view.state.tr.setMeta(REFRESH, true));

  const plugin = new Plugin<DecorationSet>({
    key,
    state: {
      init: (_, { doc }) => drawWhole(doc),
      apply(change, drawn, before) {
        if (change.getMeta(REFRESH)) return drawWhole(change.doc);
        return change.docChanged ? redraw(drawn, before.doc, change.doc, draw) : drawn;
      },
    },
    props: { decorations: (state) => key.getState(state) },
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
    style: cssText(entityPillStyle(tipo, isDark, { tamano: 'inline', intensidad: 'marca' })),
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
