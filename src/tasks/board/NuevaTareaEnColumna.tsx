import { type KeyboardEvent, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import styles from './KanbanBoard.module.css';

interface NuevaTareaEnColumnaProps {
  /** False says that it could not be created. */
  onSave: (title: string) => Promise<boolean>;
  onClose: () => void;
}

/** Stays open for the next task, until an empty one is sent or it is left by Escape. */
export function NuevaTareaEnColumna({ onSave, onClose }: NuevaTareaEnColumnaProps) {
  const [text, setText] = useState('');
  const field = useRef<HTMLTextAreaElement>(null);

  async function save() {
    const title = text.trim();
    if (!title) return onClose();
    setText('');
    field.current?.focus();
    if (!(await onSave(title))) setText((typed) => typed || title);
  }
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Escape') {
      event.stopPropagation();
      onClose();
    }
    if (event.key !== 'Enter' || event.shiftKey) return;
    event.preventDefault();
    void save();
  };
  return (
    <div className={styles.writer}>
      <textarea
        ref={field}
        // biome-ignore lint/a11y/noAutofocus: it was asked for just now.
        autoFocus
        rows={2}
        value={text}
        placeholder={traducir('Título de la tarea…')}
        aria-label={traducir('Título de la tarea')}
        onChange={(event) => setText(event.target.value)}
        onKeyDown={onKeyDown}
      />
      <div>
        <Button size="sm" variant="quiet" onClick={onClose}>
          {traducir('Cancelar')}
        </Button>
        <Button size="sm" variant="primary" onClick={() => void save()}>
          {traducir('Agregar')}
        </Button>
      </div>
    </div>
  );
}
