import { SuggestionMenu } from '@blocknote/core/extensions';
import {
  type DefaultReactSuggestionItem,
  type SuggestionMenuProps,
  useBlockNoteEditor,
  useExtension,
} from '@blocknote/react';
import { useEffect, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { useOverlay } from '../../ui/overlays';
import styles from './SlashMenuList.module.css';

/** The items under the headings of their groups. The framework moves through them with the keys. */
export function SlashMenuList({
  items,
  loadingState,
  selectedIndex,
  onItemClick,
}: SuggestionMenuProps<DefaultReactSuggestionItem>) {
  const list = useRef<HTMLDivElement>(null);
  // It opens where the mouse may rest: what lies under it is nobody's choice.
  const [isPointing, setPointing] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever another one is chosen.
  useEffect(() => {
    list.current?.querySelector('[aria-selected="true"]')?.scrollIntoView({ block: 'nearest' });
    setPointing(false);
  }, [selectedIndex, items]);
  usePassingEnter(items.length === 0);
  // The framework closes it by itself, except for a phone's Back.
  const { closeMenu } = useExtension(SuggestionMenu);
  useOverlay({
    inside: list,
    press: 'pass',
    closesOnEscape: false,
    onClose: (how) => how === 'escape' && closeMenu(),
  });
  return (
    <div
      ref={list}
      id="bn-suggestion-menu"
      role="listbox"
      className={styles.list}
      data-pointing={isPointing || undefined}
      onMouseMove={() => setPointing(true)}
    >
      {items.map((item, index) => (
        <div key={`${item.group} ${item.title}`}>
          {item.group !== items[index - 1]?.group && <p className={styles.group}>{item.group}</p>}
          {/* biome-ignore lint/a11y/useKeyWithClickEvents: the text keeps the focus and hears the keys. */}
          <div
            id={`bn-suggestion-menu-item-${index}`}
            role="option"
            tabIndex={-1}
            aria-selected={index === selectedIndex}
            className={styles.item}
            onMouseDown={(event) => event.preventDefault()}
            onClick={() => onItemClick?.(item)}
          >
            <span className={styles.icon}>{item.icon}</span>
            <span className={styles.words}>
              <span>{item.title}</span>
              {item.subtext && <small>{item.subtext}</small>}
            </span>
            {item.badge && <kbd>{item.badge}</kbd>}
          </div>
        </div>
      ))}
      {items.length === 0 && loadingState === 'loaded' && (
        <p className={styles.none}>{traducir('Sin resultados')}</p>
      )}
    </div>
  );
}

/** With nothing to choose, Enter ends the line. The framework would swallow it. */
function usePassingEnter(isEmpty: boolean) {
  const editor = useBlockNoteEditor();
  const { closeMenu } = useExtension(SuggestionMenu);
  useEffect(() => {
    if (!isEmpty) return;
    const pass = (event: KeyboardEvent) => {
      if (event.key !== 'Enter' || event.isComposing) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      closeMenu();
      editor._tiptapEditor.commands.keyboardShortcut('Enter');
    };
    window.addEventListener('keydown', pass, { capture: true });
    return () => window.removeEventListener('keydown', pass, { capture: true });
  }, [isEmpty, editor, closeMenu]);
}
