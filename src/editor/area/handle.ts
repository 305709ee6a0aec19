import { readScreen } from '../drawing/readScreen';
import type { EditorExtras, RichTextEditorHandle } from '../types';
import { fileBlocksOf } from './fileBlocks';
import { goBackTo } from './goBackTo';
import type { EditorParts } from './useEditor';
import { writeBelow } from './writeBelow';

/** What the owner of an editor can do with it: all that the framework's can, and this. */
export function makeHandle({ editor, tools, sync }: EditorParts): RichTextEditorHandle {
  const extras: EditorExtras = {
    triggerFakeSel(from, to) {
      if (typeof from === 'number' && typeof to === 'number') tools.aiSel.set(from, to);
      else tools.aiSel.clear();
      redraw(editor);
    },
    setIntelligenceSentences: (sentences) => tools.intelMark.setSentences(sentences, editor),
    setIntelligenceEstados: (estados) => tools.intelMark.setEstados(estados, editor),
    getFileBlocks: () => fileBlocksOf(editor.document),
    readTyping: () => readScreen(editor),
    replaceStoredContent: (content, history) => sync.load(content, history),
    goBackTo: (earlier, seen) => goBackTo(editor, earlier, seen),
    writeBelow: (event) => writeBelow(editor, event),
  };
  return Object.assign(Object.create(editor), extras);
}

/** An empty change has everything drawn again. */
const redraw = (editor: EditorParts['editor']) =>
  editor.prosemirrorView?.dispatch(editor.prosemirrorState.tr);
