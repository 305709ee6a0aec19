import { useBlockNoteEditor, useEditorState } from '@blocknote/react';
import { Sparkles } from 'lucide-react';
import { traducir } from '../../i18n';
import { escaparHtml } from '../../records/html';
import type { RewriteRequest } from '../types';
import { ToolButton } from './ToolButton';

/** In places of the document. */
const SHORTEST = 3;

/** Hands the selection to whoever has it written anew. */
export function AiRewriteButton({
  onAiRewrite,
}: {
  onAiRewrite: (request: RewriteRequest) => void;
}) {
  const editor = useBlockNoteEditor();
  const isLong = useEditorState({
    editor,
    selector: ({ editor }) => {
      const { from, to } = editor.prosemirrorState.selection;
      return to - from >= SHORTEST;
    },
  });

  function ask() {
    const { doc, selection } = editor.prosemirrorState;
    const { from, to } = selection;
    const blocks = editor.getSelection()?.blocks;
    if (!blocks?.length) return;
    let selectedHtml: string;
    try {
      selectedHtml = editor.blocksToHTMLLossy(blocks);
    } catch {
      selectedHtml = `<p>${escaparHtml(doc.textBetween(from, to, '\n'))}</p>`;
    }
    onAiRewrite({ from, to, selectedHtml, rect: selectedRect() });
  }

  return (
    <ToolButton label={traducir('Reescribir con IA')} isIdle={!isLong} onClick={ask}>
      <Sparkles size={15} />
    </ToolButton>
  );
}

function selectedRect(): DOMRect | null {
  const selection = window.getSelection();
  return selection?.rangeCount ? selection.getRangeAt(0).getBoundingClientRect() : null;
}
