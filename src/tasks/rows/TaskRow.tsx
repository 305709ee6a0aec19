import { CalendarDays, SquareArrowOutUpRight } from 'lucide-react';
import { type CSSProperties, type DragEvent, type MouseEvent, memo, useState } from 'react';
import { ChipConIcono } from '../../entities/ChipConIcono';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import { esBacklog, esProvisoria, estadoDeTarea, type ScreenTask } from '../../records/task';
import { esSoloLectura, herramientaDeTarea } from '../../records/taskReadOnly';
import { isTaskUrgent } from '../../records/taskUrgency';
import { BotonOpcionesDeTarea } from '../../taskPieces/BotonOpcionesDeTarea';
import { MarcaDelDiario } from '../../taskPieces/badges/ambiguity';
import {
  BacklogBadge,
  ClaveBadge,
  MarcaDeRecordatorio,
  RecapLink,
  WipBadge,
} from '../../taskPieces/badges/states';
import { MarcaDeUrgencia } from '../../taskPieces/badges/urgency';
import { ChipsDeEntidades } from '../../taskPieces/ChipsDeEntidades';
import { diaDeTarea, etiquetaDeVencimiento } from '../../taskPieces/dates';
import { movimientoDeTareaCompleto } from '../../taskPieces/moving';
import { abrirOrigen, origenDeTarea, textoDeOrigen } from '../../taskPieces/origin';
import { ChipDeEstadoExterno } from '../../taskPieces/outsideStatus';
import { PareceHechaDeTarea } from '../../taskPieces/PareceHecha';
import { textoSoloLectura } from '../../taskPieces/readOnly';
import { fondoDeFila } from '../../taskPieces/rowLook';
import { TaskDoneButton } from '../../taskPieces/TaskDoneButton';
import { classes } from '../../ui/classes';
import { DragHandleIcon, setDraggedConcept } from '../../ui/drag';
import { RowName } from '../../ui/rowName';
import { useTaskActions, useTaskOverlays, useTasksHost } from '../screen/contexts';
import { abrirRecap } from './abrirRecap';
import { BotonesDeVinculo } from './BotonesDeVinculo';
import { FilaProvisoria } from './FilaProvisoria';
import styles from './TaskRow.module.css';
import { TituloEditable } from './TituloEditable';

interface TaskRowProps {
  task: ScreenTask;
  /** The list that it stands in, which it can't be dropped back onto. */
  source: string;
  /** Other tasks have the same title. */
  repetida?: boolean;
}

/** A task in one line, and a second one where there is more to tell. */
export const TaskRow = memo(function TaskRow(props: TaskRowProps) {
  const { task } = props;
  return esProvisoria(task) ? <FilaProvisoria task={task} /> : <FilaDeTarea {...props} />;
});

function FilaDeTarea({ task, source, repetida = false }: TaskRowProps) {
  const { workspaceId, hoy } = useTasksHost();
  const actions = useTaskActions();
  const { abrirMenu, elegirEstadoExterno } = useTaskOverlays();
  const [isRenaming, setRenaming] = useState(false);

  const estado = estadoDeTarea(task);
  const isDone = estado === 'done';
  const isClosed = isDone || estado === 'cancelled';
  const isReadOnly = esSoloLectura(task);
  const isDraggable = !isReadOnly && !isRenaming && !isClosed;
  const herramienta = herramientaDeTarea(task);
  const due = etiquetaDeVencimiento(diaDeTarea(task), hoy);

  const onDragStart = (event: DragEvent<HTMLElement>) => {
    // A link or chip inside is dragged by itself.
    if (event.target !== event.currentTarget) return;
    const concept = movimientoDeTareaCompleto(task, { desde: `grupo:${source}`, workspaceId });
    setDraggedConcept(event.dataTransfer, concept);
    event.dataTransfer.effectAllowed = 'move';
  };
  const onContextMenu = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    abrirMenu(task, { x: event.clientX, y: event.clientY });
  };
  const look: CSSProperties = fondoDeFila({
    hecha: isDone,
    wip: estado === 'wip',
    urgente: isTaskUrgent(task, hoy),
    repetida,
    backlog: esBacklog(task),
  });

  return (
    <RowName value={task.title}>
      <article
        className={styles.row}
        style={look}
        data-task-id={task.id}
        data-arrastra={isDraggable ? 'tarea' : undefined}
        draggable={isDraggable}
        onDragStart={onDragStart}
        onContextMenu={onContextMenu}
      >
        {isDraggable && (
          <span className={styles.grip}>
            <DragHandleIcon alPasar />
          </span>
        )}
        <TaskDoneButton
          taskId={task.id}
          isConfirmed={isDone}
          isCancelled={estado === 'cancelled'}
          soloLectura={isReadOnly}
          titulo={textoSoloLectura(task)}
          onConfirm={() => actions.cambiarEstado(task, 'done')}
        />
        <div className={styles.body}>
          <div className={styles.line}>
            {herramienta && <MarcaDeHerramienta herramienta={herramienta} />}
            {!isClosed && <MarcaDeUrgencia task={task} />}
            {!isClosed && <MarcaDelDiario task={task} isReadOnly={isReadOnly} compact />}
            <TituloEditable
              tareaId={task.id}
              titulo={task.title}
              editando={isRenaming}
              onEditar={isReadOnly ? undefined : setRenaming}
              onGuardar={(title) => void actions.renombrar(task, title)}
              className={classes(
                styles.title,
                isClosed && styles.closed,
                estado === 'cancelled' && styles.cancelled,
              )}
            />
            <ChipDeEstadoExterno
              task={task}
              maxWidth={130}
              onClick={
                isReadOnly
                  ? undefined
                  : ({ currentTarget }) =>
                      elegirEstadoExterno(task, currentTarget.getBoundingClientRect())
              }
            />
            {task.clave && <ClaveBadge />}
            {!isClosed && esBacklog(task) && <BacklogBadge />}
            {estado === 'wip' && (
              <WipBadge
                desde={task.wip_since}
                onClick={isReadOnly ? undefined : () => void actions.cambiarEstado(task, 'pending')}
              />
            )}
          </div>
          <div className={styles.details}>
            {!isClosed && <PareceHechaDeTarea taskId={task.id} />}
            {task.source_meeting_id && (
              <RecapLink
                nombre={task.source_meeting_name}
                onClick={abrirRecap(task.source_meeting_id)}
              />
            )}
            <MarcaDeRecordatorio task={task} />
            <ChipsDeEntidades task={task} />
            {!isReadOnly && !isRenaming && <BotonesDeVinculo task={task} />}
          </div>
          <BarraDeFila task={task} />
        </div>
        {due && (
          <div className={styles.end}>
            <ChipConIcono Icono={CalendarDays} texto={due} />
          </div>
        )}
      </article>
    </RowName>
  );
}

/** What shows beside the date of a row while it is pointed at. */
function BarraDeFila({ task }: { task: ScreenTask }) {
  const { abrirMenu } = useTaskOverlays();
  const source = origenDeTarea(task);
  return (
    <div className={styles.toolbar}>
      {source.destino && (
        <button
          type="button"
          className={styles.origin}
          title={textoDeOrigen(source)}
          onClick={(event) => {
            event.stopPropagation();
            abrirOrigen(source.destino);
          }}
        >
          <SquareArrowOutUpRight size={12} aria-hidden="true" />
          {traducir('Origen')}
        </button>
      )}
      <BotonOpcionesDeTarea onAbrir={(rect) => abrirMenu(task, rect)} />
    </div>
  );
}
