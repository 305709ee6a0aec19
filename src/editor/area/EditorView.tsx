import { BlockNoteView } from '@blocknote/mantine';
import '@blocknote/mantine/style.css';
import { SideMenu, SideMenuController } from '@blocknote/react';
import { type KeyboardEvent, memo } from 'react';
import { expectPhoneBack } from '../../platform/phoneBack';
import { dragByTouch } from '../../ui/drag';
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
  noteDate: string | undefined;
}

/** The framework's part of the editor. Owners are drawn at every keystroke; this isn't. */
export const EditorView = memo((props: EditorViewProps) => {
  const { editor, isEditable, isDark, simple, noteDate } = props;
  return (
    <EditableContext value={isEditable}>
      <BlockNoteView
        editor={editor}
        editable={isEditable}
        theme={isDark ? 'dark' : 'light'}
        formattingToolbar={false}
        slashMenu={false}
        emojiPicker={false}
        sideMenu={false}
        // The press may open one of its menus.
        onClick={expectPhoneBack}
        onKeyDown={(event) => writeOn(event) && editor.focus()}
      >
        <SideMenuController sideMenu={Handles} />
        <SlashMenu editor={editor} simple={simple} noteDate={noteDate} />
        <EditorToolbar />
      </BlockNoteView>
    </EditableContext>
  );
});

/** The menus of lines, rows and columns leave the keyboard with their handles, and people go on with a letter. */
const writeOn = ({ key, ctrlKey, metaKey, altKey, target }: KeyboardEvent) =>
  /^\S$/u.test(key) &&
  !(ctrlKey || metaKey || altKey) &&
  target instanceof Element &&
  target.closest('.bn-side-menu, .bn-table-handle') !== null;

/** Lines are moved by them, also with a finger. */
const Handles = () => (
  // biome-ignore lint/a11y/noStaticElementInteractions: it hears of its buttons.
  <div ref={dragByTouch} onMouseDown={holdLine}>
    <SideMenu />
  </div>
);

/** The framework takes the line under the pointer until the drag begins, and a flick is on the next one by then. */
function holdLine() {
  const holding = new AbortController();
  const options = { capture: true, signal: holding.signal };
  window.addEventListener('mousemove', (event) => event.stopPropagation(), options);
  window.addEventListener('dragstart', () => holding.abort(), options);
  window.addEventListener('mouseup', () => holding.abort(), options);
}
