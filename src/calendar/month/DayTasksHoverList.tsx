import { GripVertical } from 'lucide-react';
import { traducir } from '../../i18n';
import { estaCerrada, type ScreenTask } from '../../records/task';
import { boxOf, windowSize } from '../../ui/floating';
import { Portal } from '../../ui/Portal';
import { useTaskDrag } from '../chips/CalendarTaskChip';
import chips from '../chips/chips.module.css';
import { useTaskTint } from '../chips/look';
import { useTaskMenu } from '../chips/useTaskMenu';
import styles from './Month.module.css';
import { useHover } from './useHoveredDay';

const WIDTH = 200;

/** All tasks of a day that has no room for them, under it. */
export function DayTasksHoverList() {
  const { shown, enter, leave } = useHover();
  if (!shown) return null;
  const { left, bottom } = boxOf(shown.cell);
  return (
    <Portal>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the pointer may stay on it. */}
      <div
        className={styles.hoverList}
        style={{ top: bottom + 4, left: Math.min(left, windowSize().width - WIDTH - 8) }}
        onMouseEnter={() => enter(shown)}
        onMouseLeave={leave}
      >
        <strong>{traducir('{{n}} tareas', { n: shown.tasks.length })}</strong>
        {shown.tasks.map((task) => (
          <Row key={task.id} task={task} />
        ))}
      </div>
    </Portal>
  );
}

function Row({ task }: { task: ScreenTask }) {
  const { close } = useHover();
  const tint = useTaskTint(task);
  const abrirMenu = useTaskMenu();
  const { onDragStart, ...drag } = useTaskDrag(task);
  return (
    <button
      type="button"
      className={`${chips.chip} ${chips.task}`}
      style={tint}
      title={task.title}
      data-hecha={estaCerrada(task) ? '' : undefined}
      {...drag}
      onDragStart={(event) => {
        onDragStart(event);
        // The list is what is dragged: it goes once the browser has its picture.
        setTimeout(close);
      }}
      onClick={({ currentTarget }) => {
        abrirMenu(task, currentTarget.getBoundingClientRect());
        close();
      }}
    >
      <GripVertical size={10} aria-hidden="true" />
      <span className={chips.name}>{task.title}</span>
    </button>
  );
}
