import { createExtension } from '@blocknote/core';
import { type EditorState, Plugin, PluginKey } from 'prosemirror-state';
import { Decoration, DecorationSet } from 'prosemirror-view';
import type { KnowledgeEntity } from '../../records/entity';
import { endsInField } from '../calculator/fields';
import type { Slot } from '../slot';
import { completionOf, indexCompletions } from './completion';

export interface KbAutocomplete extends Slot {
  setEntities(entities: readonly KnowledgeEntity[]): void;
  setEditable(editable: boolean): void;
}

interface Suggestion {
  /** The rest of the name, to be written at `at`. */
  suffix: string;
  at: number;
  ghost: DecorationSet;
}

const WRITTEN = 'kbCorrection';
/** How far before the cursor the beginning of a name, and of something computed, is looked for. */
const NAME_REACH = 80;
const FIELD_REACH = 300;

/** Names of the atlas complete themselves at the cursor. */
export function kbAutocomplete(): KbAutocomplete {
  const key = new PluginKey<Suggestion | null>('kbAutocomplete');
  let names: ReturnType<typeof indexCompletions> = [];
  let isEditable = true;

  function suggestion({ doc, selection }: Pick<EditorState, 'doc' | 'selection'>) {
    const { $from, from: at, empty } = selection;
    if (!isEditable || !empty || !$from.parent.isTextblock) return null;
    if ($from.parentOffset < $from.parent.content.size) return null;
    const before = (reach: number, between: string) =>
      doc.textBetween(Math.max(0, at - reach), at, between, ' ');
    if (endsInField(before(FIELD_REACH, '\0'))) return null;
    const suffix = completionOf(before(NAME_REACH, ' '), names);
    return suffix ? { suffix, at, ghost: ghostOf(doc, at, suffix) } : null;
  }

  const plugin = new Plugin<Suggestion | null>({
    key,
    state: {
      init: () => null,
      apply(change, current) {
        if (change.getMeta(WRITTEN)) return null;
        const isSame = !change.docChanged && !change.selectionSet && isEditable;
        return isSame ? current : suggestion(change);
      },
    },
    props: {
      decorations: (state) => key.getState(state)?.ghost,
      handleKeyDown(view, event) {
        const current = key.getState(view.state);
        const isPlain = !event.shiftKey && !event.ctrlKey && !event.metaKey && !event.altKey;
        // Enter ends the line, whatever its last word might become.
        if (!current || !isPlain || event.key !== 'Tab') return false;
        event.preventDefault();
        view.dispatch(view.state.tr.insertText(current.suffix, current.at).setMeta(WRITTEN, true));
        return true;
      },
    },
  });

  return {
    extension: createExtension({
      key: 'kbAutocomplete',
      runsBefore: ['default'],
      prosemirrorPlugins: [plugin],
    }),
    setEntities(entities) {
      names = indexCompletions(entities);
    },
    setEditable(editable) {
      isEditable = editable;
    },
  };
}

function ghostOf(doc: EditorState['doc'], at: number, suffix: string) {
  const draw = () => {
    const ghost = document.createElement('span');
    ghost.className = 'kb-ghost';
    ghost.textContent = suffix;
    ghost.setAttribute('aria-hidden', 'true');
    return ghost;
  };
  return DecorationSet.create(doc, [
    Decoration.widget(at, draw, { side: 1, key: `kb-ghost:${suffix}` }),
  ]);
}
