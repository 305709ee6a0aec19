import { BlockNoteView } from '@blocknote/mantine';
import '@blocknote/mantine/style.css';
import { createContext, memo, useContext } from 'react';
import type { RichEditor } from '../schema';
import { EditableContext } from '../schema/editable';
import { SlashMenu } from '../slash/SlashMenu';
import { EditorToolbar } from '../toolbar/EditorToolbar';
import type { RichTextEditorProps } from '../types';
import './text.css';

interface EditorViewProps {
  editor: RichEditor;
  isEditable: boolean;
  isDark: boolean;
  simple: boolean;
}

/** The framework's part of the editor. Owners are drawn at every keystroke; this isn't. */
export const EditorView = memo(({ editor, isEditable, isDark, simple }: EditorViewProps) => (
  <EditableContext value={isEditable}>
    <BlockNoteView
      editor={editor}
      editable={isEditable}
      theme={isDark ? 'dark' : 'light'}
      formattingToolbar={false}
      slashMenu={false}
      emojiPicker={false}
    >
      <SlashMenu editor={editor} simple={simple} />
      <Toolbar />
    </BlockNoteView>
  </EditableContext>
));

/** What the owner of the text does for the toolbar. */
export const ToolbarContext = createContext<
  Pick<RichTextEditorProps, 'onAddEntity' | 'onAiRewrite'>
>({});

const Toolbar = () => <EditorToolbar {...useContext(ToolbarContext)} />;
