import { NotebookPen } from 'lucide-react';
import { traducir } from '../../i18n';
import type { GhostTask } from '../../records/task';
import { ChipsDeEntidades } from '../../taskPieces/ChipsDeEntidades';
import { fondoDeFila } from '../../taskPieces/rowLook';
import { TaskDoneButton } from '../../taskPieces/TaskDoneButton';
import { classes } from '../../ui/classes';
import { RowName } from '../../ui/rowName';
import { useTaskActions, useTaskOverlays, useTasksHost } from '../screen/contexts';
import { NombresSinFicha } from './NombresSinFicha';
import styles from './TaskRow.module.css';

/** A line of a daily note that becomes a task when its day is closed. */
export function FilaProvisoria({ task }: { task: GhostTask }) {
  const { abrirDia } = useTasksHost();
  const { abrirMenu } = useTaskOverlays();
  const { cambiarEstado } = useTaskActions();
  return (
    <article
      className={styles.row}
      style={fondoDeFila({ provisoria: true })}
      data-task-id={task.id}
      data-hecha={task.ghostDone || undefined}
      onContextMenu={(event) => {
        event.preventDefault();
        event.stopPropagation();
        abrirMenu(task, { x: event.clientX, y: event.clientY });
      }}
    >
      <RowName value={task.title}>
        <TaskDoneButton
          taskId={task.id}
          isConfirmed={task.ghostDone}
          allowUndo={!task.read_only}
          soloLectura={task.read_only}
          onConfirm={() => cambiarEstado(task, 'done')}
        />
      </RowName>
      <div className={styles.body}>
        <button
          type="button"
          className={styles.line}
          title={
            task.read_only
              ? traducir('Provisoria: se confirma al cerrar el día en la nota')
              : traducir(
                  'Provisoria: se confirma al cerrar el día en la nota (o tildá para marcarla hecha)',
                )
          }
          onClick={() => abrirDia(task.ghostDate)}
        >
          <span className={styles.provisional}>
            <NotebookPen size={11} aria-hidden="true" />
            {traducir('Provisoria')}
          </span>
          <span className={classes(styles.title, task.ghostDone && styles.closed)} data-cortable="">
            {task.title}
          </span>
        </button>
        <div className={styles.details}>
          <ChipsDeEntidades task={task} />
          <NombresSinFicha task={task} />
        </div>
      </div>
    </article>
  );
}
