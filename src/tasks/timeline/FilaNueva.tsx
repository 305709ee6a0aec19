import { type KeyboardEvent, useRef } from 'react';
import { traducir } from '../../i18n';
import styles from './lines.module.css';

interface FilaNuevaProps {
  y: number;
  /** What was typed before, where it could not be created. */
  inicial: string;
  /** With an empty title for none. */
  onCerrar: (title: string) => void;
}

/** The field for a new task of a column. Leaving it creates the task, Escape doesn't. */
export function FilaNueva({ y, inicial, onCerrar }: FilaNuevaProps) {
  const isOver = useRef(false);
  const close = (title: string) => {
    // Taking the field away leaves it once more.
    if (isOver.current) return;
    isOver.current = true;
    onCerrar(title.trim());
  };
  const onKeyDown = ({ key, nativeEvent, currentTarget }: KeyboardEvent<HTMLInputElement>) => {
    if (nativeEvent.isComposing) return;
    if (key === 'Enter') close(currentTarget.value);
    if (key === 'Escape') close('');
  };
  return (
    <div className={styles.line} style={{ top: y }}>
      <div className={styles.names}>
        <input
          // biome-ignore lint/a11y/noAutofocus: it was asked for just now.
          autoFocus
          className={styles.field}
          defaultValue={inicial}
          placeholder={traducir('Título de la tarea nueva…')}
          aria-label={traducir('Título de la tarea')}
          onKeyDown={onKeyDown}
          onBlur={({ currentTarget }) => close(currentTarget.value)}
        />
      </div>
    </div>
  );
}
