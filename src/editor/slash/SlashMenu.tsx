import { SuggestionMenuController } from '@blocknote/react';
import { LAYERS } from '../../ui/layers';
import { estadoDeMensajeria, textoDeCanalesDeAviso } from '../reminderHint';
import type { RichEditor } from '../schema';
import styles from './SlashMenu.module.css';
import { SlashMenuList } from './SlashMenuList';
import { slashMenuItems } from './slashMenuItems';

interface SlashMenuProps {
  editor: RichEditor;
  simple: boolean;
}

/** Opens on "/", but not in "5/1": there Enter ends the line. */
export function SlashMenu({ editor, simple }: SlashMenuProps) {
  return (
    <SuggestionMenuController
      triggerCharacter="/"
      shouldOpen={({ selection: { $from } }) =>
        !/\d$/.test($from.parent.textBetween(0, $from.parentOffset, null, '\ufffc'))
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

const FLOATING = {
  useFloatingOptions: { strategy: 'fixed' as const },
  elementProps: { className: styles.floating, style: { zIndex: LAYERS.editorToolbar } },
};
