import { CalendarDays, NotebookPen } from 'lucide-react';
import {
  type CSSProperties,
  type DragEvent,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  useState,
} from 'react';
import { ChipConIcono } from '../../../entities/ChipConIcono';
import { traducir } from '../../../i18n';
import type { EntidadesDeTarea } from '../../../records/taskRelations';
import type { ConUrgencia } from '../../../records/taskUrgency';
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
import styles from './CompactTaskRow.module.css';

interface CompactTaskRowProps {
  titulo: ReactNode;
  hecha?: boolean;
  cancelada?: boolean;
  wip?: boolean;
  /** When work on it began. */
  wipDesde?: string | null | undefined;
  onQuitarWip?: (() => void) | undefined;
  urgente?: boolean;
  backlog?: boolean;
  /** A line of a daily note that isn't a task yet. */
  provisoria?: boolean;
  clave?: boolean | undefined;
  /** Whose urgency is marked before the title. */
  paraDueMark?: ConUrgencia | null;
  /** Without it nobody can close it here. */
  onHecha?: ((isDone: boolean) => unknown) | undefined;
  motivoSoloLectura?: string | null;
  /** Something that was done to it is being saved. */
  ocupada?: boolean;
  /** It isn't on the server yet. */
  naciendo?: boolean | undefined;
  onAbrir?: ((event: MouseEvent | KeyboardEvent) => void) | null;
  /** What a press on the row does, in words. */
  title?: string;
  /** The meeting that it came out of. */
  recap?: { nombre: string | null; onClick: () => void } | null;
  fecha?: string | null | undefined;
  entidades?: EntidadesDeTarea | null;
  /** Chips before and behind those of the task. */
  antes?: ReactNode;
  despues?: ReactNode;
  renderMenu?: (ancla: Ancla, close: () => void) => ReactNode;
  estiloTitulo?: CSSProperties | undefined;
  /** As a card, where it has two lines. */
  tarjeta?: boolean;
  /** In one line, without its chips. */
  densa?: boolean;
  /** At the right end of that line. */
  derecha?: ReactNode;
  arrastre?:
    | { concepto: () => DraggedConcept; alEmpezar?: () => void; alTerminar?: () => void }
    | null
    | undefined;
  /** Keeps the room of a grip where it can't be dragged. */
  conAsa?: boolean;
}

/** A task in a narrow list: it shows and tells, and whoever draws it does. */
export function CompactTaskRow(props: CompactTaskRowProps) {
  const { titulo, title, hecha, wip, urgente, backlog, provisoria, densa, tarjeta } = props;
  const { ocupada = false, naciendo = false, onAbrir, renderMenu, arrastre } = props;
  const [menu, setMenu] = useState<Ancla | null>(null);
  const hasMenu = renderMenu !== undefined && !naciendo;
  const name = typeof titulo === 'string' ? titulo : '';
  const dragged = naciendo || ocupada ? null : arrastre;

  const press = onAbrir && {
    role: 'button',
    tabIndex: 0,
    onClick: onAbrir,
    onKeyDown(event: KeyboardEvent) {
      const isPress = event.key === 'Enter' || event.key === ' ';
      if (!isPress || event.target !== event.currentTarget) return;
      event.preventDefault();
      onAbrir(event);
    },
  };
  const drag = dragged && {
    draggable: true,
    'data-arrastra': 'tarea',
    onDragStart(event: DragEvent) {
      event.stopPropagation();
      setDraggedConcept(event.dataTransfer, dragged.concepto());
      event.dataTransfer.effectAllowed = 'move';
      dragged.alEmpezar?.();
    },
    onDragEnd: () => dragged.alTerminar?.(),
  };
  const onContextMenu = (event: MouseEvent) => {
    if (!hasMenu) return;
    event.preventDefault();
    event.stopPropagation();
    setMenu({ x: event.clientX, y: event.clientY });
  };
  const look = densa ? styles.dense : classes(styles.row, tarjeta && styles.card);
  return (
    <RowName value={name}>
      <article
        className={classes(look, ocupada && styles.busy)}
        style={fondoDeFila({ hecha, wip, urgente, backlog, provisoria })}
        title={title}
        aria-label={name || undefined}
        onContextMenu={onContextMenu}
        {...press}
        {...drag}
      >
        {(dragged || (props.conAsa && !densa)) && (
          <span className={styles.grip}>
            <DragHandleIcon size={11} alPasar />
          </span>
        )}
        <DoneMark {...props} />
        <div className={styles.body}>
          <Title {...props} />
          {!densa && <Details {...props} />}
        </div>
        {densa && props.derecha}
        {hasMenu && (
          <span className={styles.options}>
            <BotonOpcionesDeTarea abierto={menu !== null} onAbrir={setMenu} />
          </span>
        )}
      </article>
      {hasMenu && menu && renderMenu(menu, () => setMenu(null))}
    </RowName>
  );
}

function Title(props: CompactTaskRowProps) {
  const { titulo, hecha, cancelada, provisoria, paraDueMark, densa, estiloTitulo } = props;
  const isClosed = hecha || cancelada;
  return (
    <div className={styles.line}>
      {provisoria && (
        <span className={styles.ghost} style={{ color: COLOR_PROVISORIA }}>
          <NotebookPen size={densa ? 12 : 13} aria-hidden="true" />
          {!densa && traducir('Provisoria')}
        </span>
      )}
      {!isClosed && paraDueMark && <MarcaDeUrgencia task={paraDueMark} />}
      <p
        className={classes(styles.title, isClosed && styles.closed, cancelada && styles.cancelled)}
        style={estiloTitulo}
        data-cortable={densa ? '' : undefined}
      >
        {titulo}
      </p>
      {props.clave && <ClaveBadge />}
      {props.backlog && <BacklogBadge />}
      {props.wip && <WipBadge desde={props.wipDesde} onClick={props.onQuitarWip} />}
    </div>
  );
}

function DoneMark(props: CompactTaskRowProps) {
  const { hecha = false, cancelada = false, ocupada, naciendo, onHecha, densa } = props;
  if (ocupada || naciendo) {
    return (
      <span className={styles.mark}>
        <Spinner size="xs" label={traducir('Guardando…')} />
      </span>
    );
  }
  return (
    <TaskDoneButton
      allowUndo={Boolean(onHecha)}
      isConfirmed={hecha}
      isCancelled={!onHecha && cancelada}
      soloLectura={!onHecha}
      titulo={props.motivoSoloLectura}
      size={densa ? 15 : undefined}
      onConfirm={() => onHecha?.(!hecha)}
    />
  );
}

/** What the task hangs together with. Each chip does something of its own. */
function Details({ fecha, recap, entidades, antes, despues }: CompactTaskRowProps) {
  const due = etiquetaDeVencimiento(fecha) ?? fecha?.slice(0, 10);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps what its chips hear from the row.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the row hears no keys of what stands in it.
    <div className={styles.details} onClick={(event) => event.stopPropagation()}>
      {antes}
      {recap && <RecapLink {...recap} />}
      {due && <ChipConIcono Icono={CalendarDays} texto={due} />}
      {entidades && <ChipsDeEntidades entidades={entidades} />}
      {despues}
    </div>
  );
}
