import { type ChangeEvent, type KeyboardEvent, useRef, useState } from 'react';
import type { SaveState } from '../../backend/typedText';

interface Options {
  /** Where Escape only leaves the field, as Enter does. */
  escapeSaves?: boolean;
}

/**
 * Renaming in an `EditableTitleBar`: Enter or leaving the field saves a new name, Escape keeps the old
 * one. Where `rename` fails, by throwing, the field stays open with what was typed.
 */
export function useTitleEditing(
  name: string,
  rename: (name: string) => unknown,
  { escapeSaves = false }: Options = {},
) {
  const [typed, setTyped] = useState<string | null>(null);
  const [savingState, setSavingState] = useState<SaveState>('idle');
  const isSaving = useRef(false);
  /** Somebody else may give it another name meanwhile, which an untouched field doesn't take back. */
  const opened = useRef(name);

  async function save() {
    const wanted = typed?.trim();
    // Enter also takes the focus away.
    if (isSaving.current) return;
    if (!wanted || wanted === name || wanted === opened.current) return setTyped(null);
    isSaving.current = true;
    setSavingState('saving');
    try {
      await rename(wanted);
      setTyped(null);
      setSavingState('idle');
    } catch (error) {
      console.error('Rename failed:', error);
      setSavingState('error');
    } finally {
      isSaving.current = false;
    }
  }

  return {
    isEditing: typed !== null,
    editingValue: typed ?? '',
    savingState,
    onTitleFocus() {
      if (typed !== null) return;
      opened.current = name;
      setTyped(name);
    },
    onTitleChange: ({ target }: ChangeEvent<HTMLInputElement>) => setTyped(target.value),
    onTitleBlur: () => void save(),
    onTitleKeyDown(event: KeyboardEvent<HTMLInputElement>) {
      if (event.nativeEvent.isComposing) return;
      if (event.key === 'Enter' || (event.key === 'Escape' && escapeSaves)) void save();
      else if (event.key === 'Escape') setTyped(null);
    },
  };
}
