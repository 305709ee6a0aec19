import { CalendarDays, Check, Lock, SquareArrowOutUpRight, Users, X } from 'lucide-react';
import { type DragEvent, memo, useEffect, useRef } from 'react';
import { ChipConIcono } from '../../entities/ChipConIcono';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import { esProvisoria, estadoDeTarea, type ScreenTask, type Urgencia } from '../../records/task';
import { esSoloLectura, herramientaDeTarea } from '../../records/taskReadOnly';
import { isTaskUrgent } from '../../records/taskUrgency';
import { BotonOpcionesDeTarea } from '../../taskPieces/BotonOpcionesDeTarea';
import { MarcaDelDiario } from '../../taskPieces/badges/ambiguity';
import {
  BacklogBadge,
  MarcaDeRecordatorio,
  RecapLink,
  WipBadge,
} from '../../taskPieces/badges/states';
import { MarcaDeUrgencia } from '../../taskPieces/badges/urgency';
import { ChipsDeEntidades } from '../../taskPieces/ChipsDeEntidades';
import { diaDeTarea, etiquetaDeVencimiento } from '../../taskPieces/dates';
import { movimientoDeTareaCompleto } from '../../taskPieces/moving';
import { abrirOrigen, origenDeTarea, textoDeOrigen } from '../../taskPieces/origin';
import { ChipDeEstadoExterno, rutaExterna } from '../../taskPieces/outsideStatus';
import { PareceHechaDeTarea } from '../../taskPieces/PareceHecha';
import { textoSoloLectura } from '../../taskPieces/readOnly';
import { fondoDeFila } from '../../taskPieces/rowLook';
import { TaskDoneButton } from '../../taskPieces/TaskDoneButton';
import { DragHandleIcon, setDraggedConcept } from '../../ui/drag';
import { RowName } from '../../ui/rowName';
import { abrirRecap } from '../rows/abrirRecap';
import { useTaskActions, useTaskOverlays, useTasksHost } from '../screen/contexts';
import { TarjetaProvisoria } from './TarjetaProvisoria';
import styles from './TaskCard.module.css';

interface TaskCardProps {
  task: ScreenTask;
  columnaId: string;
  /** Also what was closed, which is opened again by dragging it. */
  cerradasSeMueven: boolean;
}

export const TaskCard = memo(function TaskCard({
  task,
  columnaId,
  cerradasSeMueven,
}: TaskCardProps) {
  const { workspaceId, hoy } = useTasksHost();
  const { cambiarEstado } = useTaskActions();
  const { abrirMenu, abrirEditor } = useTaskOverlays();
  const onPress = useClicks();

  if (esProvisoria(task)) return <TarjetaProvisoria task={task} columnaId={columnaId} />;
  const estado = estadoDeTarea(task);
  const isClosed = estado === 'done' || estado === 'cancelled';
  const isReadOnly = esSoloLectura(task);
  const isDraggable = isClosed ? cerradasSeMueven && !task.read_only : !isReadOnly;
  const isUrgent = isTaskUrgent(task, hoy);
  const herramienta = herramientaDeTarea(task);
  const why = isClosed ? null : textoSoloLectura(task);
  const due = etiquetaDeVencimiento(diaDeTarea(task), hoy);
  const look = fondoDeFila({ wip: estado === 'wip', urgente: isUrgent });

  const onDragStart = (event: DragEvent) => {
    const concept = movimientoDeTareaCompleto(task, { desde: `col:${columnaId}`, workspaceId });
    setDraggedConcept(event.dataTransfer, concept);
    event.dataTransfer.effectAllowed = 'move';
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button for options does the same.
    <article
      className={styles.card}
      style={look}
      data-task-id={task.id}
      data-estado={estado}
      data-arrastra={isDraggable ? 'tarea' : undefined}
      draggable={isDraggable}
      onDragStart={onDragStart}
      onClick={({ currentTarget }) =>
        onPress(
          () => abrirMenu(task, currentTarget.getBoundingClientRect()),
          () => abrirEditor(task),
        )
      }
      onContextMenu={(event) => {
        event.preventDefault();
        event.stopPropagation();
        abrirMenu(task, { x: event.clientX, y: event.clientY });
      }}
    >
      {isDraggable && (
        <span className={styles.grip}>
          <DragHandleIcon alPasar />
        </span>
      )}
      <div className={styles.head}>
        <p className={styles.title}>
          <Marcas task={task} isUrgent={isUrgent} isClosed={isClosed} why={why} />
          {herramienta && <MarcaDeHerramienta herramienta={herramienta} />}{' '}
          <span>{task.title}</span>
        </p>
        {rutaExterna(task) && <span className={styles.path}>{rutaExterna(task)}</span>}
        <RowName value={task.title}>
          <TaskDoneButton
            taskId={task.id}
            isConfirmed={estado === 'done'}
            isCancelled={estado === 'cancelled'}
            soloLectura={isReadOnly}
            titulo={why}
            onConfirm={() => cambiarEstado(task, 'done')}
          />
        </RowName>
      </div>
      <div className={styles.details}>
        {!isClosed && <MarcaDelDiario task={task} isReadOnly={isReadOnly} />}
        {!isClosed && <PareceHechaDeTarea taskId={task.id} />}
        <ChipDeEstadoExterno task={task} />
        {estado === 'backlog' && <BacklogBadge />}
        {estado === 'wip' && <WipBadge desde={task.wip_since} />}
        {task.source_meeting_id && (
          <RecapLink
            nombre={task.source_meeting_name}
            title={`${[traducir('Desde el recap'), task.source_meeting_name].filter(Boolean).join(': ')}${traducir(' — ir al recap')}`}
            onClick={abrirRecap(task.source_meeting_id)}
          />
        )}
        <ChipsDeEntidades task={task} />
        <MarcaDeRecordatorio task={task} />
        {due && <ChipConIcono Icono={CalendarDays} texto={due} />}
      </div>
      <Herramientas task={task} />
    </article>
  );
});

/** A click opens the menu, two the editor: the first waits to see whether another follows. */
function useClicks() {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return (once: () => void, twice: () => void) => {
    const isSecond = timer.current !== undefined;
    clearTimeout(timer.current);
    timer.current = undefined;
    if (isSecond) twice();
    else {
      timer.current = setTimeout(() => {
        timer.current = undefined;
        once();
      }, 220);
    }
  };
}

const COLOR_DE_PUNTO: Partial<Record<Urgencia, string>> = {
  hoy: 'var(--red)',
  manana: 'var(--orange)',
  esta_semana: 'var(--yellow)',
  proxima_semana: 'var(--blue)',
};

interface MarcasProps {
  task: ScreenTask;
  isUrgent: boolean;
  isClosed: boolean;
  /** Why it is read-only. */
  why: string | null;
}

function Marcas({ task, isUrgent, isClosed, why }: MarcasProps) {
  const dot = !isUrgent && !isClosed && COLOR_DE_PUNTO[task.urgency ?? 'sin_fecha'];
  const marks = [
    dot && <i key="dot" className={styles.dot} style={{ background: dot }} />,
    why && <Senal key="lock" Icono={Lock} title={why} />,
    task.status === 'completed' && (
      <Senal key="done" Icono={Check} title={traducir('Hecha')} color="var(--green)" />
    ),
    task.status === 'cancelled' && (
      <Senal key="cancelled" Icono={X} title={traducir('Cancelada')} color="var(--red)" />
    ),
    task.private && (
      <Senal key="private" Icono={Lock} title={traducir('Privada — sólo vos la ves')} />
    ),
    task.sharedViaPerson && (
      <Senal
        key="shared"
        Icono={Users}
        title={traducir('Compartida con vos vía una persona vinculada del Atlas')}
      />
    ),
    !isClosed && <MarcaDeUrgencia key="urgency" task={task} />,
  ];
  return <span className={styles.marks}>{marks}</span>;
}

function Senal({ Icono, title, color }: { Icono: typeof Lock; title: string; color?: string }) {
  return (
    <span role="img" aria-label={title} title={title} style={{ color }}>
      <Icono size={11} strokeWidth={2.6} />
    </span>
  );
}

function Herramientas({ task }: { task: ScreenTask }) {
  const { abrirMenu } = useTaskOverlays();
  const source = origenDeTarea(task);
  return (
    <RowName value={task.title}>
      <div className={styles.tools}>
        {source.destino && (
          <button
            type="button"
            className={styles.source}
            title={textoDeOrigen(source)}
            aria-label={textoDeOrigen(source)}
            onClick={(event) => {
              event.stopPropagation();
              abrirOrigen(source.destino);
            }}
          >
            <SquareArrowOutUpRight size={12} aria-hidden="true" />
          </button>
        )}
        <BotonOpcionesDeTarea size={13} onAbrir={(rect) => abrirMenu(task, rect)} />
      </div>
    </RowName>
  );
}
