import { type KeyboardEvent, useEffect, useEffectEvent, useRef } from 'react';
import { traducir } from '../i18n';

interface InlineRenameInputProps {
  name: string;
  placeholder?: string;
  className?: string | undefined;
  /** Gets an empty text where the name stays. */
  onEnd: (name: string) => void;
}

/** The field in place of a name in a list. */
export function InlineRenameInput({ name, placeholder, className, onEnd }: InlineRenameInputProps) {
  const isOver = useRef(false);
  const end = (value: string) => {
    if (isOver.current) return;
    isOver.current = true;
    onEnd(value.trim());
  };
  const typed = useRef<string | null>(null);
  // Somebody else may take the row elsewhere, and the field with it.
  const endWithRow = useEffectEvent(() => typed.current !== null && end(typed.current));
  useEffect(() => () => void endWithRow(), []);
  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.nativeEvent.isComposing || !['Enter', 'Escape'].includes(event.key)) return;
    event.preventDefault();
    end(event.key === 'Enter' ? event.currentTarget.value : '');
  };
  return (
    <input
      // biome-ignore lint/a11y/noAutofocus: whoever chose to rename it wants to type.
      autoFocus
      className={className}
      defaultValue={name}
      placeholder={placeholder}
      aria-label={traducir('Nombre')}
      onFocus={({ target }) => target.select()}
      onInput={({ currentTarget }) => {
        typed.current = currentTarget.value;
      }}
      onBlur={({ target }) => end(target.value)}
      onKeyDown={onKeyDown}
    />
  );
}
