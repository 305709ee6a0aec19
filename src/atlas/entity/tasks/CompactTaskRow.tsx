import { CalendarDays, NotebookPen } from 'lucide-react';
import {
  type DragEvent,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  useState,
} from 'react';
import { ChipConIcono } from '../../../entities/ChipConIcono';
import { traducir } from '../../../i18n';
import { esBacklog, esProvisoria, estadoDeTarea, type ScreenTask } from '../../../records/task';
import { isTaskUrgent } from '../../../records/taskUrgency';
import { BotonOpcionesDeTarea } from '../../../taskPieces/BotonOpcionesDeTarea';
import { BacklogBadge, ClaveBadge, RecapLink, WipBadge } from '../../../taskPieces/badges/states';
import { MarcaDeUrgencia } from '../../../taskPieces/badges/urgency';
import { ChipsDeEntidades } from '../../../taskPieces/ChipsDeEntidades';
import { etiquetaDeVencimiento } from '../../../taskPieces/dates';
import { fondoDeFila } from '../../../taskPieces/rowLook';
import { COLOR_PROVISORIA } from '../../../taskPieces/states';
import { TaskDoneButton } from '../../../taskPieces/TaskDoneButton';
import { classes } from '../../../ui/classes';
import { type DraggedConcept, DragHandleIcon, setDraggedConcept } from '../../../ui/drag';
import type { Ancla } from '../../../ui/kit';
import { RowName } from '../../../ui/rowName';
import { Spinner } from '../../../ui/Spinner';
import styles from './tasks.module.css';

interface CompactTaskRowProps {
  task: ScreenTask;
  /** What a press on the row does, in words. */
  title: string;
  onAbrir: (() => void) | null;
  /** Something that was done to it is being saved. */
  ocupada: boolean;
  /** It isn't on the server yet. */
  naciendo: boolean | undefined;
  /** As what it is dragged; what has none stays in its place. */
  concepto: (() => DraggedConcept) | undefined;
  wipDesde: string | null | undefined;
  onQuitarWip: (() => void) | undefined;
  onHecha: ((isDone: boolean) => Promise<void>) | undefined;
  motivoSoloLectura: string | null;
  enCursiva: boolean;
  /** The meeting that it came out of. */
  recap: { nombre: string | null; onClick: () => void } | null;
  /** Chips before and behind those of the task. */
  antes: ReactNode;
  despues: ReactNode;
  renderMenu: (ancla: Ancla, close: () => void) => ReactNode;
}

/** A task as a small card: it shows and tells, and whoever draws it does. */
export function CompactTaskRow(props: CompactTaskRowProps) {
  const { task, title, onAbrir, ocupada, naciendo, concepto, renderMenu } = props;
  const [menu, setMenu] = useState<Ancla | null>(null);
  const isGhost = esProvisoria(task);
  const state = estadoDeTarea(task);
  const isCancelled = state === 'cancelled';
  const isClosed = state === 'done' || isCancelled;
  const isDraggable = Boolean(concepto) && !naciendo && !ocupada;

  const press = onAbrir && {
    role: 'button',
    tabIndex: 0,
    onClick: onAbrir,
    onKeyDown(event: KeyboardEvent) {
      const isPress = event.key === 'Enter' || event.key === ' ';
      if (!isPress || event.target !== event.currentTarget) return;
      event.preventDefault();
      onAbrir();
    },
  };
  const drag = isDraggable && {
    draggable: true,
    'data-arrastra': 'tarea',
    onDragStart(event: DragEvent) {
      event.stopPropagation();
      if (concepto) setDraggedConcept(event.dataTransfer, concepto());
      event.dataTransfer.effectAllowed = 'move';
    },
  };
  const onContextMenu = (event: MouseEvent) => {
    if (naciendo) return;
    event.preventDefault();
    event.stopPropagation();
    setMenu({ x: event.clientX, y: event.clientY });
  };
  const look = fondoDeFila({
    hecha: state === 'done',
    wip: state === 'wip',
    urgente: isTaskUrgent(task),
    backlog: esBacklog(task),
    provisoria: isGhost,
  });
  return (
    <RowName value={task.title}>
      <article
        className={classes(styles.card, ocupada && styles.busy)}
        style={look}
        title={title}
        aria-label={task.title}
        onContextMenu={onContextMenu}
        {...press}
        {...drag}
      >
        {isDraggable && (
          <span className={styles.grip}>
            <DragHandleIcon size={11} alPasar />
          </span>
        )}
        <DoneMark {...props} />
        <div className={styles.body}>
          <div className={styles.line}>
            {isGhost && (
              <span className={styles.ghost} style={{ color: COLOR_PROVISORIA }}>
                <NotebookPen size={13} aria-hidden="true" /> {traducir('Provisoria')}
              </span>
            )}
            {!isClosed && <MarcaDeUrgencia task={task} />}
            <p
              className={classes(
                styles.title,
                isClosed && styles.closed,
                isCancelled && styles.cancelled,
                props.enCursiva && styles.italic,
              )}
            >
              {task.title}
            </p>
            {task.clave && <ClaveBadge />}
            {esBacklog(task) && <BacklogBadge />}
            {state === 'wip' && <WipBadge desde={props.wipDesde} onClick={props.onQuitarWip} />}
          </div>
          <Details {...props} />
        </div>
        {!naciendo && <BotonOpcionesDeTarea abierto={menu !== null} onAbrir={setMenu} />}
      </article>
      {menu && renderMenu(menu, () => setMenu(null))}
    </RowName>
  );
}

function DoneMark({ task, ocupada, naciendo, onHecha, motivoSoloLectura }: CompactTaskRowProps) {
  if (ocupada || naciendo) {
    return (
      <span className={styles.mark}>
        <Spinner size="xs" label={traducir('Guardando…')} />
      </span>
    );
  }
  const state = estadoDeTarea(task);
  const isDone = state === 'done';
  return (
    <TaskDoneButton
      allowUndo={Boolean(onHecha)}
      isConfirmed={isDone}
      isCancelled={!onHecha && state === 'cancelled'}
      soloLectura={!onHecha}
      titulo={motivoSoloLectura}
      onConfirm={() => onHecha?.(!isDone)}
    />
  );
}

/** What the task hangs together with. Each chip does something of its own. */
function Details({ task, recap, antes, despues }: CompactTaskRowProps) {
  const day = task.due_date ?? (esProvisoria(task) ? task.ghostDate : null);
  const due = etiquetaDeVencimiento(day) ?? day?.slice(0, 10);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps what its chips hear from the row.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the row hears no keys of what stands in it.
    <div className={styles.details} onClick={(event) => event.stopPropagation()}>
      {antes}
      {recap && <RecapLink {...recap} />}
      {due && <ChipConIcono Icono={CalendarDays} texto={due} />}
      <ChipsDeEntidades task={task} />
      {despues}
    </div>
  );
}
