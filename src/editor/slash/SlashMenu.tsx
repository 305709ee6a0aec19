import { SuggestionMenuController } from '@blocknote/react';
import { useEffect } from 'react';
import { traducir } from '../../i18n';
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
  /** The day whose note this is. */
  noteDate: string | undefined;
}

/** Opens on a "/" that begins a word. In "y/o" and "5/1" Enter ends the line. */
export function SlashMenu({ editor, simple, noteDate }: SlashMenuProps) {
  // Whoever types quickly doesn't wait for it when the menu opens.
  const isPageOpen = useIsPageOpen();
  const rings = noteDate !== undefined;
  useEffect(() => {
    if (isPageOpen && rings) void estadoDeMensajeria();
  }, [isPageOpen, rings]);
  return (
    <SuggestionMenuController
      triggerCharacter="/"
      shouldOpen={({ selection: { $from } }) =>
        WORD_BEGINS.test($from.parent.textBetween(0, $from.parentOffset, null, ' '))
      }
      getItems={async (query) => {
        const reminderHint = rings
          ? textoDeCanalesDeAviso(await estadoDeMensajeria())
          : traducir('Sólo marca el renglón, sin aviso');
        return slashMenuItems(editor, { query, simple, reminderHint, noteDate });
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
