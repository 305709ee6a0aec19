/*
 * Shows the thread of comments under a task and, for those who may write, a box to add one.
 * Reading, sending and deleting are done by a hook; the pieces here draw its state and keep the
 * text being typed. That text is cleared as soon as it is sent and put back if the sending fails.
 */
import { MessagesSquare, SendHorizontal, Trash2 } from 'lucide-react';
import { type KeyboardEvent, useEffect, useRef } from 'react';
import { useUnsentText } from '../../backend/typedText';
import { escribirFecha, traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import type { TaskComment } from '../../records/task';
import { IconButton } from '../../ui/Button';
import { GrowingTextarea } from '../../ui/GrowingTextarea';
import { NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import styles from './ComentariosDeTarea.module.css';
import { esBorrable, useComentarios } from './useComentarios';

interface ComentariosDeTareaProps {
  taskId: number | string;
  /** The shared board that the task is seen through. */
  boardId: string | null;
}

/** What the people who see a task say about it. */
export function ComentariosDeTarea({ taskId, boardId }: ComentariosDeTareaProps) {
  const { comentarios, puedeEscribir, estado, recargar, isSending, comentar, borrar } =
    useComentarios(taskId, boardId);
  // The list depends on this count and not on estado, so comments already there stay visible
  // beside a loading or error line. The empty message waits for success, so it can't appear before
  // the answer is in.
  const count = comentarios.length;
  const list = useRef<HTMLUListElement>(null);
  const thread = useRef<HTMLElement>(null);
  // The editor around it stays where it is, unless somebody is writing here.
  useEffect(() => {
    // The list scrolls by itself to its newest end whenever the count changes, including after a
    // deletion.
    if (list.current) list.current.scrollTop = list.current.scrollHeight;
    const at = document.activeElement;
    if (count > 0 && thread.current?.contains(at)) at?.scrollIntoView({ block: 'nearest' });
  }, [count]);
  return (
    <section ref={thread} className={styles.thread} aria-label={traducir('Comentarios')}>
      <h3>
        <MessagesSquare size={13} aria-hidden="true" />
        {[traducir('Comentarios'), count || null].filter(Boolean).join(' · ')}
      </h3>
      {estado === 'pending' && (
        <p className={styles.state}>
          <Spinner size="xs" /> {traducir('Cargando…')}
        </p>
      )}
      {estado === 'error' && (
        <NoSePudoLeer
          texto={traducir('No se pudieron traer los comentarios.')}
          onReintentar={recargar}
        />
      )}
      {estado === 'success' && count === 0 && (
        <p className={styles.state}>
          {puedeEscribir ? traducir('Todavía nadie dijo nada.') : traducir('Sin comentarios.')}
        </p>
      )}
      {count > 0 && (
        <ul ref={list}>
          {comentarios.map((comment) => (
            <Comentario key={comment.id} comment={comment} onBorrar={() => void borrar(comment)} />
          ))}
        </ul>
      )}
      {puedeEscribir && <Escribir taskId={taskId} isSending={isSending} comentar={comentar} />}
    </section>
  );
}

/**
 * The author is shown by the part before the "@", or as a generic word where that part is empty.
 */
function Comentario({ comment, onBorrar }: { comment: TaskComment; onBorrar: () => void }) {
  const { mio, de, cuerpo, created_at: at } = comment;
  // Both days are taken with isoDay, so a comment of today shows its hour and an older one its day
  // and month.
  const isToday = isoDay(new Date(at)) === isoDay();
  const when = escribirFecha(
    at,
    isToday ? { hour: '2-digit', minute: '2-digit' } : { day: 'numeric', month: 'short' },
  );
  return (
    <li className={styles.comment} data-mio={mio || undefined}>
      <header>
        <b>{mio ? traducir('Vos') : de.split('@')[0] || traducir('Alguien')}</b>
        <time dateTime={at}>{when}</time>
        {esBorrable(comment) && (
          <button type="button" title={traducir('Borrar')} onClick={onBorrar}>
            <Trash2 size={11} aria-hidden="true" />
          </button>
        )}
      </header>
      <p>{cuerpo}</p>
    </li>
  );
}

interface EscribirProps {
  taskId: number | string;
  isSending: boolean;
  /**
   * Resolves to false when the comment wasn't sent; the box relies on that to restore the text.
   */
  comentar: (text: string) => Promise<boolean>;
}

function Escribir({ taskId, isSending, comentar }: EscribirProps) {
  // Keyed by task, so a half-written comment doesn't turn up under another one.
  const [text, setText] = useUnsentText(`comentario_${taskId}`);
  const cuerpo = text.trim();
  async function send() {
    // Enter gets here even while the button is disabled, so an empty text or a second send is
    // stopped here.
    if (!cuerpo || isSending) return;
    // Cleared before waiting, which leaves the box free for the next comment.
    setText(() => '');
    // What was typed meanwhile stays, after what could not be sent.
    if (!(await comentar(cuerpo))) {
      // If "hola" fails while "chau" is being typed, the box ends up with "hola" and "chau" on
      // separate lines.
      setText((typed) => [cuerpo, typed].filter(Boolean).join('\n'));
    }
  }
  const onKeyDown = (event: KeyboardEvent) => {
    // Shift+Enter breaks the line, and an Enter that confirms a composed character must not send.
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return;
    event.preventDefault();
    // Without it, Ctrl+Enter would also reach the editor around the thread and save the task.
    event.stopPropagation();
    void send();
  };
  return (
    <div className={styles.composer}>
      <GrowingTextarea
        rows={1}
        aria-label={traducir('Escribí un comentario…')}
        placeholder={traducir('Escribí un comentario…')}
        value={text}
        onChange={(event) => setText(() => event.target.value)}
        onKeyDown={onKeyDown}
      />
      <IconButton
        size="sm"
        label={traducir('Comentar')}
        disabled={!cuerpo || isSending}
        onClick={() => void send()}
      >
        {isSending ? <Spinner size="xs" /> : <SendHorizontal size={14} />}
      </IconButton>
    </div>
  );
}
