import { NotebookPen } from 'lucide-react';
import { traducir } from '../../i18n';
import type { GhostTask } from '../../records/task';
import { ChipsDeEntidades } from '../../taskPieces/ChipsDeEntidades';
import { fondoDeFila } from '../../taskPieces/rowLook';
import { TaskDoneButton } from '../../taskPieces/TaskDoneButton';
import { DragHandleIcon, setDraggedConcept } from '../../ui/drag';
import { RowName } from '../../ui/rowName';
import { NombresSinFicha } from '../rows/NombresSinFicha';
import { useTaskActions, useTaskOverlays, useTasksHost } from '../screen/contexts';
import styles from './TaskCard.module.css';

interface TarjetaProvisoriaProps {
  task: GhostTask;
  columnaId: string;
}

/** A line of a daily note. Only the columns take it: for everybody else it is no task yet. */
export function TarjetaProvisoria({ task, columnaId }: TarjetaProvisoriaProps) {
  const { abrirDia } = useTasksHost();
  const { abrirMenu } = useTaskOverlays();
  const { cambiarEstado } = useTaskActions();
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button in it does the same.
    <article
      className={styles.card}
      style={fondoDeFila({ provisoria: true })}
      data-task-id={task.id}
      data-estado={task.ghostDone ? 'done' : 'provisional'}
      data-arrastra={task.read_only ? undefined : 'provisoria'}
      draggable={!task.read_only}
      onDragStart={(event) => {
        const concept = { tipo: 'provisoria', id: task.id, desde: `col:${columnaId}` };
        setDraggedConcept(event.dataTransfer, concept);
        event.dataTransfer.effectAllowed = 'move';
      }}
      onClick={() => abrirDia(task.ghostDate)}
      onContextMenu={(event) => {
        event.preventDefault();
        event.stopPropagation();
        abrirMenu(task, { x: event.clientX, y: event.clientY });
      }}
    >
      {!task.read_only && (
        <span className={styles.grip}>
          <DragHandleIcon alPasar />
        </span>
      )}
      <button
        type="button"
        className={styles.provisional}
        title={traducir('Ir a la nota del día: se confirma al cerrar ese día')}
      >
        <NotebookPen size={11} aria-hidden="true" />
        {traducir('Provisoria · se confirma al cerrar el día')}
      </button>
      <div className={styles.head}>
        <p className={styles.title}>{task.title}</p>
        <RowName value={task.title}>
          <TaskDoneButton
            taskId={task.id}
            isConfirmed={task.ghostDone}
            allowUndo={!task.read_only}
            soloLectura={task.read_only}
            onConfirm={() => cambiarEstado(task, 'done')}
          />
        </RowName>
      </div>
      <div className={styles.details}>
        <ChipsDeEntidades task={task} />
        <NombresSinFicha task={task} />
      </div>
    </article>
  );
}
