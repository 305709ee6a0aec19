import { SuggestionMenuController } from '@blocknote/react';
import { useEffect } from 'react';
import { LAYERS } from '../../ui/layers';
import { useIsPageOpen } from '../../ui/useIsPageOpen';
import { estadoDeMensajeria, textoDeCanalesDeAviso } from '../reminderHint';
import type { RichEditor } from '../schema';
import styles from './SlashMenu.module.css';
import { SlashMenuList } from './SlashMenuList';
import { slashMenuItems } from './slashMenuItems';

interface SlashMenuProps {
  editor: RichEditor;
  simple: boolean;
}

/** Opens on a "/" that begins a word. In "y/o" and "5/1" Enter ends the line. */
export function SlashMenu({ editor, simple }: SlashMenuProps) {
  // Whoever types quickly doesn't wait for it when the menu opens.
  const isPageOpen = useIsPageOpen();
  useEffect(() => {
    if (isPageOpen) void estadoDeMensajeria();
  }, [isPageOpen]);
  return (
    <SuggestionMenuController
      triggerCharacter="/"
      shouldOpen={({ selection: { $from } }) =>
        WORD_BEGINS.test($from.parent.textBetween(0, $from.parentOffset, null, ' '))
      }
      getItems={async (query) => {
        const reminderHint = textoDeCanalesDeAviso(await estadoDeMensajeria());
        return slashMenuItems(editor, { query, simple, reminderHint });
      }}
      suggestionMenuComponent={SlashMenuList}
      floatingUIOptions={FLOATING}
    />
  );
}

const WORD_BEGINS = /(?:^|[\s\u200b([{"'«“¡¿—–-])$/;

const FLOATING = {
  useFloatingOptions: { strategy: 'fixed' as const },
  elementProps: { className: styles.floating, style: { zIndex: LAYERS.editorToolbar } },
};
