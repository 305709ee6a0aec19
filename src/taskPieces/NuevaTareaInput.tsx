import { Plus } from 'lucide-react';
import { type KeyboardEvent, useEffect, useEffectEvent, useState } from 'react';
import { traducir } from '../i18n';
import styles from './NuevaTareaInput.module.css';

interface NuevaTareaInputProps {
  /** False, at once or later, says that it could not be created. */
  onCrear: (title: string) => unknown;
  /** The cursor is in it or something stands there, or no longer. */
  onEscribir?: (isWriting: boolean) => void;
  placeholder?: string;
  variante?: 'caja' | 'fila' | 'compacta';
}

/** Writes one task after another: Enter creates it and leaves the field for the next. */
export function NuevaTareaInput({
  onCrear,
  onEscribir,
  placeholder = traducir('Nueva tarea…'),
  variante = 'caja',
}: NuevaTareaInputProps) {
  const [text, setText] = useState('');
  const [hasFocus, setFocus] = useState(false);
  const isWriting = hasFocus || text !== '';
  const tell = useEffectEvent(() => onEscribir?.(isWriting));
  // biome-ignore lint/correctness/useExhaustiveDependencies: told when it changes.
  useEffect(() => tell(), [isWriting]);

  async function create(title: string) {
    setText('');
    if ((await onCrear(title)) !== false) return;
    // What was typed since stays; else the title comes back to be tried again.
    setText((typed) => typed || title);
  }
  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Enter' && text.trim()) void create(text.trim());
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    setText('');
    event.currentTarget.blur();
  };
  return (
    <label className={styles.box} data-variante={variante}>
      <Plus size={14} aria-hidden="true" />
      <input
        value={text}
        placeholder={placeholder}
        aria-label={placeholder.replace(/…$/, '')}
        onChange={(event) => setText(event.target.value)}
        onKeyDown={onKeyDown}
        onFocus={() => setFocus(true)}
        onBlur={() => setFocus(false)}
      />
    </label>
  );
}
