import { CalendarOff, FileClock, GripVertical } from 'lucide-react';
import { traducir } from '../../i18n';
import { esProvisoria, estadoDeTarea, type ScreenTask } from '../../records/task';
import { isTaskUrgent } from '../../records/taskUrgency';
import { edicionNueva } from '../../taskPieces/editor/edition';
import { NuevaTareaInput } from '../../taskPieces/NuevaTareaInput';
import { fondoDeFila } from '../../taskPieces/rowLook';
import { useTaskActions } from '../../tasks/elsewhere';
import { EstadoVacio } from '../../ui/kit';
import { useTaskDrag } from '../chips/CalendarTaskChip';
import { useTaskMenu } from '../chips/useTaskMenu';
import { useCalendarData, useCalendarHost } from '../contexts';
import styles from './UndatedTasks.module.css';

/** The tasks that have no day yet. They get one where they are dropped. */
export function UndatedTasksPanel() {
  const { mayWrite } = useCalendarHost();
  const { sinFecha } = useCalendarData();
  const { crear } = useTaskActions();
  return (
    <section className={styles.frame} data-tour="cal-unscheduled">
      <h3>
        <CalendarOff size={13} aria-hidden="true" />
        {traducir('Tareas sin fecha')}
        {sinFecha.length > 0 && <i>{sinFecha.length}</i>}
      </h3>
      {mayWrite && (
        <>
          <p>{traducir('Arrastrá al calendario para asignar fecha')}</p>
          <NuevaTareaInput
            variante="compacta"
            placeholder={traducir('Nueva tarea sin fecha…')}
            onCrear={(title) => crear(edicionNueva(title, null))}
          />
        </>
      )}
      {sinFecha.length === 0 ? (
        <EstadoVacio compact title={traducir('Sin tareas sin fecha')} />
      ) : (
        <ul>
          {sinFecha.map((task) => (
            <li key={task.id}>
              <UndatedTask task={task} />
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}

function UndatedTask({ task }: { task: ScreenTask }) {
  const { mayWrite } = useCalendarHost();
  const abrirMenu = useTaskMenu();
  const drag = useTaskDrag(task);
  const isGhost = esProvisoria(task);
  const estado = estadoDeTarea(task);
  const look = fondoDeFila({
    hecha: estado === 'done' || estado === 'cancelled',
    wip: estado === 'wip',
    urgente: isTaskUrgent(task),
    backlog: estado === 'backlog',
    provisoria: isGhost,
  });
  return (
    <button
      type="button"
      className={styles.task}
      style={look}
      title={mayWrite ? tituloDe(isGhost, estado === 'backlog') : undefined}
      {...drag}
      onClick={({ currentTarget }) => abrirMenu(task, currentTarget.getBoundingClientRect())}
      onContextMenu={(press) => {
        press.preventDefault();
        abrirMenu(task, { x: press.clientX, y: press.clientY });
      }}
    >
      <GripVertical size={12} aria-hidden="true" />
      {isGhost && <FileClock size={12} aria-hidden="true" />}
      <span>{task.title}</span>
    </button>
  );
}

function tituloDe(isGhost: boolean, isBacklog: boolean): string | undefined {
  if (isGhost) {
    return traducir(
      'Tarea provisional — arrastrala para asignarle fecha (se efectiviza al cerrar el día)',
    );
  }
  return isBacklog ? traducir('En el backlog — botón secundario para sacarla') : undefined;
}
