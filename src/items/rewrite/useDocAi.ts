import { useEffect, useEffectEvent, useState } from 'react';
import type { GenerationOptions } from '../../backend/calls/writing';
import type { RewriteRequest } from '../../editor';
import type { TextoAbierto } from './replaceText';
import { isBlank, selectedTarget, wholeTarget } from './target';
import { useGenerating } from './useGenerating';
import { useRewriting } from './useRewriting';

/** The assistant of a text: writes a part of it anew, or a whole document. Draw `DocAiPanel` with it. */
export function useDocAi(text: TextoAbierto, documentName = '') {
  const [mode, setMode] = useState<'edit' | 'generate'>('edit');
  const rewriting = useRewriting(text);
  const generating = useGenerating(text, documentName);

  // What was asked about one document is never put into another.
  const leave = useEffectEvent(() => rewriting.target && rewriting.leave());
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever another one is opened.
  useEffect(() => {
    leave();
  }, [text.documentId]);

  /** For the toolbar of the editor, which tells what is selected. */
  function handleAiRewrite({ from, to, selectedHtml }: Omit<RewriteRequest, 'rect'>) {
    const editor = text.editor();
    const target = editor && selectedTarget(editor, selectedHtml);
    if (!target) return;
    setMode('edit');
    rewriting.open(target);
    editor.triggerFakeSel(from, to);
  }

  /** For a button outside the text: the selection, where there is one, else all of it. */
  function handleAiRewriteFullDoc() {
    const editor = text.editor();
    if (!editor) return;
    const { from, to } = editor.prosemirrorState.selection;
    const selected = to > from && selectedTarget(editor);
    generating.clearError();
    if (selected) return handleAiRewrite({ from, to, selectedHtml: selected.html });
    setMode(isBlank(editor) ? 'generate' : 'edit');
    rewriting.open(wholeTarget(editor));
  }

  function handleGenerate(options: GenerationOptions) {
    generating.start(options);
    rewriting.dismiss();
  }

  return {
    wishKey: text.wishKey,
    mode,
    setMode,
    rewriting,
    generating,
    handleAiRewrite,
    handleAiRewriteFullDoc,
    handleGenerate,
  };
}

export type DocAi = ReturnType<typeof useDocAi>;
