import { BlockNoteView } from '@blocknote/mantine';
import '@blocknote/mantine/style.css';
import { memo } from 'react';
import type { RichEditor } from '../schema';
import { EditableContext } from '../schema/editable';
import { SlashMenu } from '../slash/SlashMenu';
import { EditorToolbar } from '../toolbar/EditorToolbar';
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
      <EditorToolbar />
    </BlockNoteView>
  </EditableContext>
));
