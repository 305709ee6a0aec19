import { Check, X } from 'lucide-react';
import {
  type CSSProperties,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from 'react';
import { traducir } from '../i18n';
import { RowName } from '../ui/rowName';
import { Countdowns, CountdownsContext, DEMORA_DE_HECHA } from './countdowns';
import styles from './TaskDoneButton.module.css';

export interface TaskDoneButtonProps {
  /** Names the task to a screen that goes on counting when this row has gone. */
  taskId?: number | string;
  /** Once the ring is full, or at once where a done task is opened again. */
  onConfirm?: () => unknown;
  isConfirmed?: boolean;
  isCancelled?: boolean;
  /** A done task can be opened again by a click. */
  allowUndo?: boolean;
  soloLectura?: boolean;
  /** Why it is read-only. */
  titulo?: string | null;
  size?: number;
  /** Told while the ring fills. */
  onPendiente?: (pendiente: boolean) => void;
}

/**
 * The round mark before a task. A click starts to fill its ring and a second one stops it: only a
 * full ring closes the task, and never after its screen has gone.
 */
export function TaskDoneButton({
  taskId,
  onConfirm,
  isConfirmed = false,
  isCancelled = false,
  allowUndo = false,
  soloLectura = false,
  titulo,
  size = 18,
  onPendiente,
}: TaskDoneButtonProps) {
  const isClosed = isConfirmed || isCancelled;
  const row = useContext(RowName);
  const [own] = useState(() => new Countdowns());
  const ofScreen = useContext(CountdownsContext);
  const countdowns = taskId === undefined ? own : (ofScreen ?? own);
  const key = taskId ?? '';
  const since = useSyncExternalStore(countdowns.subscribe, () => countdowns.since(key));
  const isPending = since !== null && !isClosed;

  async function confirm() {
    try {
      await onConfirm?.();
    } catch (error) {
      console.error('TaskDoneButton:', error);
    }
  }
  useLayoutEffect(() => countdowns.closeBy(key, confirm));
  const tell = useEffectEvent((pending: boolean) => onPendiente?.(pending));

  useEffect(() => {
    if (!isPending) return;
    tell(true);
    return () => tell(false);
  }, [isPending]);
  useEffect(() => own.stopAll, [own]);
  useEffect(() => {
    if (isClosed) countdowns.stop(key);
  }, [isClosed, countdowns, key]);

  const mark = (look: string, title: string | null | undefined, icon?: ReactNode) => (
    <span
      className={styles.mark}
      data-look={look}
      role="img"
      aria-label={title ?? undefined}
      title={title ?? undefined}
      style={sized(size)}
    >
      {icon}
    </span>
  );
  if (isCancelled) {
    return mark(
      'cancelled',
      traducir('Cancelada'),
      <X size={iconSize(10, size)} strokeWidth={3} />,
    );
  }
  if (isConfirmed && !allowUndo) {
    return mark('done', traducir('Hecha'), <Check size={iconSize(10, size)} strokeWidth={3.2} />);
  }
  if (soloLectura && !isConfirmed) return mark('readOnly', titulo);

  const state = isConfirmed ? 'done' : isPending ? 'filling' : 'idle';
  const title = {
    done: traducir('Desmarcar'),
    filling: traducir('Cancelar'),
    idle: traducir('Marcar como hecho'),
  }[state];
  const name = row ? `${title}: ${row}` : title;
  return (
    <button
      type="button"
      className={styles.mark}
      data-look={state}
      aria-pressed={isConfirmed}
      aria-label={name}
      title={title}
      style={sized(size)}
      onClick={(event) => {
        event.stopPropagation();
        if (isConfirmed) void confirm();
        else if (isPending) countdowns.stop(key);
        else countdowns.start(key, confirm);
      }}
      onDoubleClick={(event) => event.stopPropagation()}
    >
      {state === 'filling' ? (
        <>
          <Ring size={size} since={since} />
          <X size={iconSize(7, size)} strokeWidth={3} />
        </>
      ) : (
        <Check size={iconSize(state === 'done' ? 10 : 9, size)} strokeWidth={3.2} />
      )}
    </button>
  );
}

const iconSize = (nominal: number, size: number) => Math.max(6, Math.round((nominal * size) / 18));

const sized = (size: number) => ({ width: size, height: size });

function Ring({ size, since }: { size: number; since: number | null }) {
  // Of a row that comes back some of the ring is full already.
  const [elapsed] = useState(() => Date.now() - (since ?? Date.now()));
  const radius = (size - 2) / 2;
  const style = {
    '--length': 2 * Math.PI * radius,
    '--time': `${DEMORA_DE_HECHA}ms`,
    '--elapsed': `${-elapsed}ms`,
  } as CSSProperties;
  const circle = { cx: size / 2, cy: size / 2, r: radius };
  return (
    <svg className={styles.ring} width={size} height={size} style={style} aria-hidden="true">
      <circle {...circle} className={styles.track} />
      <circle {...circle} className={styles.progress} data-progress="" />
    </svg>
  );
}
