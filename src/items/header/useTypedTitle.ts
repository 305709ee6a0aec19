import { type ChangeEvent, type KeyboardEvent, useState } from 'react';
import { useAutosave } from '../../backend/typedText';

interface Options {
  /** It was just made, and is to be named first of all. */
  startsOpen?: boolean;
  /** So long somebody has to pause until it is saved, in milliseconds. */
  delay?: number;
}

/**
 * Renaming in an `EditableTitleBar` where a name is saved while somebody types it, under a key of its own. Escape keeps
 * the one that was saved last.
 */
export function useTypedTitle(
  key: string,
  name: string,
  rename: (name: string) => unknown,
  { startsOpen = false, delay }: Options = {},
) {
  const [typed, setTyped] = useState(startsOpen ? name : undefined);
  const [isEditing, setEditing] = useState(startsOpen);
  const { saveState, flush } = useAutosave(typed === undefined ? null : key, typed, rename, delay);
  const open = (text: string) => {
    setTyped(text);
    setEditing(true);
  };
  return {
    isEditing,
    editingValue: typed ?? '',
    savingState: saveState,
    open,
    onTitleFocus() {
      if (!isEditing) open(name);
    },
    onTitleChange: ({ target }: ChangeEvent<HTMLInputElement>) => setTyped(target.value),
    onTitleBlur() {
      flush();
      setEditing(false);
    },
    onTitleKeyDown(event: KeyboardEvent<HTMLInputElement>) {
      if (event.nativeEvent.isComposing) return;
      if (event.key === 'Enter') event.currentTarget.blur();
      if (event.key !== 'Escape') return;
      setTyped(name);
      setEditing(false);
    },
  };
}
