import { type KeyboardEvent, useEffect, useEffectEvent, useRef } from 'react';
import { traducir } from '../../i18n';
import { useWriting } from '../screen/writing';
import type { TaskId } from '../store/types';
import styles from './TaskRow.module.css';

interface TituloEditableProps {
  tareaId: TaskId;
  titulo: string;
  editando: boolean;
  /** Absent where it can't be changed. */
  onEditar?: ((editando: boolean) => void) | undefined;
  onGuardar: (titulo: string) => void;
  className: string;
}

/** A title that a double click turns into a field. Leaving the field saves, Escape doesn't. */
export function TituloEditable({
  tareaId,
  titulo,
  editando,
  onEditar,
  onGuardar,
  className,
}: TituloEditableProps) {
  useWriting('task', editando ? tareaId : null);
  const field = useRef<HTMLInputElement>(null);
  /** The title when the field was opened, and what was typed since. */
  const opened = useRef(titulo);
  const typed = useRef<string | null>(null);
  /** The first half of a double click may have opened the list that it stands in. */
  const isPressed = useRef(false);
  const open = useEffectEvent(() => {
    opened.current = titulo;
    field.current?.select();
  });
  useEffect(() => {
    if (editando) open();
  }, [editando]);
  function save() {
    const wanted = typed.current;
    typed.current = null;
    // Somebody else may have given it another one, which an untouched field doesn't take back.
    if (wanted !== null && wanted !== opened.current) onGuardar(wanted);
  }
  // A row that goes elsewhere, because somebody else moved its task, takes the field away without a word.
  const saveAtEnd = useEffectEvent(save);
  useEffect(() => () => saveAtEnd(), []);

  if (!editando) {
    return (
      // biome-ignore lint/a11y/noStaticElementInteractions: the menu of the task edits it too.
      <span
        className={className}
        data-cortable=""
        data-ayuda={onEditar && traducir('Doble clic para editar')}
        onMouseDown={({ detail }) => {
          if (detail === 1) isPressed.current = true;
        }}
        onDoubleClick={onEditar && (() => isPressed.current && onEditar(true))}
      >
        {titulo}
      </span>
    );
  }
  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Escape') typed.current = null;
    if (event.key !== 'Escape' && event.key !== 'Enter') return;
    event.stopPropagation();
    event.currentTarget.blur();
  };
  return (
    <input
      ref={field}
      className={styles.field}
      defaultValue={titulo}
      aria-label={traducir('Título de la tarea')}
      onKeyDown={onKeyDown}
      onInput={({ currentTarget }) => {
        typed.current = currentTarget.value;
      }}
      onBlur={() => {
        onEditar?.(false);
        save();
      }}
    />
  );
}
