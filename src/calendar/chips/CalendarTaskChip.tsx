import { Bell } from 'lucide-react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { esProvisoria, estaCerrada, type ScreenTask } from '../../records/task';
import { esSoloLectura, herramientaDeTarea } from '../../records/taskReadOnly';
import { horaDeRecordatorio, textoDeRecordatorio } from '../../taskPieces/dates';
import { movimientoDeTareaCompleto } from '../../taskPieces/moving';
import { rutaExterna } from '../../taskPieces/outsideStatus';
import { textoSoloLectura } from '../../taskPieces/readOnly';
import { setDraggedConcept } from '../../ui/drag';
import { useCalendarHost } from '../contexts';
import { useDrag, useDragStore } from '../gestures/dragState';
import { estaFija } from '../maps/tasks';
import styles from './chips.module.css';
import { useTaskTint } from './look';
import { useTaskMenu } from './useTaskMenu';

/** A task on its day. It is dragged to another one, to an hour or onto an event. */
export function CalendarTaskChip({ task }: { task: ScreenTask }) {
  const abrirMenu = useTaskMenu();
  const drag = useTaskDrag(task);
  const tint = useTaskTint(task);
  const isGhost = esProvisoria(task);
  const isFixed = esSoloLectura(task) && !isGhost;
  const hour = horaDeRecordatorio(task);
  const outside = rutaExterna(task);
  const herramienta = herramientaDeTarea(task);
  const title = [isFixed && textoSoloLectura(task), task.title, textoDeRecordatorio(task), outside];
  return (
    <button
      type="button"
      className={`${styles.chip} ${styles.task}`}
      style={tint}
      title={title.filter(Boolean).join('\n')}
      data-hecha={estaCerrada(task) ? '' : undefined}
      data-provisoria={isGhost ? '' : undefined}
      data-fija={isFixed ? '' : undefined}
      {...drag}
      onClick={(press) => {
        press.stopPropagation();
        abrirMenu(task, press.currentTarget.getBoundingClientRect());
      }}
      onContextMenu={(press) => {
        press.preventDefault();
        abrirMenu(task, { x: press.clientX, y: press.clientY });
      }}
    >
      {herramienta && (
        <MarcaDeHerramienta herramienta={herramienta} style={{ stroke: 'currentcolor' }} />
      )}
      {isFixed && <span aria-hidden="true">🔒</span>}
      {hour && (
        <span className={styles.hour}>
          <Bell size={9} aria-hidden="true" style={{ display: 'inline', marginRight: 2 }} />
          {hour}
        </span>
      )}
      <span className={styles.name}>{task.title}</span>
    </button>
  );
}

/** What makes an element a task that can be dragged within the calendar, and to whatever takes tasks. */
export function useTaskDrag(task: ScreenTask) {
  const { workspaceId, mayWrite } = useCalendarHost();
  const store = useDragStore();
  const isDragged = useDrag((state) => state.task?.id === task.id);
  const isFixed = estaFija(task, mayWrite);
  return {
    draggable: !isFixed,
    'data-arrastra': isFixed ? undefined : 'tarea',
    'data-arrastrada': isDragged ? '' : undefined,
    onDragStart({ dataTransfer }: { dataTransfer: DataTransfer }) {
      const desde = task.due_date ? `dia:${task.due_date.slice(0, 10)}` : 'sin-fecha';
      if (esProvisoria(task)) dataTransfer.setData('text/plain', task.title);
      else setDraggedConcept(dataTransfer, movimientoDeTareaCompleto(task, { desde, workspaceId }));
      // Whatever changes at once would show in the picture that goes with the pointer.
      setTimeout(() => store.set({ task }));
    },
    onDragEnd: () => store.set({ task: null, overDay: null, dropPreview: null }),
  };
}
