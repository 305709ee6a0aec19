import { FormattingToolbar } from '@blocknote/react';
import type { RichTextEditorProps } from '../types';

export type EditorToolbarProps = Pick<
  RichTextEditorProps,
  'onAddEntity' | 'onAiRewrite' | 'isDark'
>;

/** What floats over a selection. */
export function EditorToolbar(_props: EditorToolbarProps) {
  return <FormattingToolbar />;
}
