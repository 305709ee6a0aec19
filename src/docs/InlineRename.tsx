import { type KeyboardEvent, useRef, useState } from 'react';
import { traducir } from '../i18n';
import { useDocsActions } from './contexts';
import styles from './InlineRename.module.css';
import type { ItemRef } from './items';
import { endTypingAhead, goOnInText, isNameTyped, nameTypedAhead } from './making/typedAhead';

interface InlineRenameProps {
  item: ItemRef;
  name: string;
  onEnd: () => void;
}

const TREE = '[role=tree]';

/** The field in place of an item's name. Left empty, the item keeps its name. */
export function InlineRename({ item, name, onEnd }: InlineRenameProps) {
  const { rename } = useDocsActions();
  // Somebody else may give it another name meanwhile, which an untouched field doesn't take back.
  const [opened] = useState(name);
  const [typed, setTyped] = useState(() => nameTypedAhead() || name);
  const isOver = useRef(false);
  function finish(isSaved: boolean) {
    // Going on with the keys elsewhere leaves the field once more.
    if (isOver.current) return;
    isOver.current = true;
    onEnd();
    if (isSaved && typed !== opened) void rename(item, typed);
  }
  function onKeyDown(event: KeyboardEvent) {
    const { key, nativeEvent, currentTarget } = event;
    if (nativeEvent.isComposing || (key !== 'Enter' && key !== 'Escape')) return;
    // Whatever has the focus next would get the key, too.
    event.preventDefault();
    finish(key === 'Enter');
    // Whoever came by the keys goes on with them; a new document wants its first words.
    const isNew = item.type === 'document' && name === '';
    if (isNew) return goOnInText();
    currentTarget.closest<HTMLElement>(TREE)?.focus({ preventScroll: true });
  }
  return (
    <input
      // biome-ignore lint/a11y/noAutofocus: whoever made or chose the item wants to name it.
      autoFocus
      className={styles.field}
      value={typed}
      placeholder={item.type === 'document' ? traducir('Nuevo documento…') : undefined}
      aria-label={item.type === 'document' ? traducir('Nombre del documento') : traducir('Nombre')}
      onFocus={({ target }) => {
        if (isNameTyped()) {
          finish(true);
          return goOnInText();
        }
        if (typed === name) target.select();
        endTypingAhead();
      }}
      onChange={({ target }) => setTyped(target.value)}
      onBlur={() => finish(true)}
      onKeyDown={onKeyDown}
    />
  );
}
