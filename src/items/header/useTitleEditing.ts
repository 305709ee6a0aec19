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
  /** The same as `typed`, also for a name that is saved meanwhile. */
  const field = useRef(typed);
  const isSaving = useRef(false);
  const isWanted = useRef(false);
  /** Somebody else may give it another name meanwhile, which an untouched field doesn't take back. */
  const opened = useRef(name);
  const write = (text: string | null) => {
    field.current = text;
    setTyped(text);
  };

  /** Enter also takes the focus away, and who waits for a slow line may give yet another name. */
  async function save() {
    isWanted.current = true;
    if (isSaving.current) return;
    isSaving.current = true;
    let known = [name, opened.current];
    try {
      while (isWanted.current) {
        isWanted.current = false;
        const wanted = field.current?.trim();
        if (!wanted || known.includes(wanted)) write(null);
        else {
          setSavingState('saving');
          await rename(wanted);
          opened.current = wanted;
          known = [wanted];
          if (field.current?.trim() === wanted) write(null);
        }
      }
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
      write(name);
    },
    onTitleChange: ({ target }: ChangeEvent<HTMLInputElement>) => write(target.value),
    onTitleBlur: () => void save(),
    onTitleKeyDown(event: KeyboardEvent<HTMLInputElement>) {
      if (event.nativeEvent.isComposing) return;
      if (event.key === 'Enter' || (event.key === 'Escape' && escapeSaves)) void save();
      else if (event.key === 'Escape') write(null);
    },
  };
}
