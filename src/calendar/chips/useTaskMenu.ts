import { isoDay } from '../../records/days';
import type { ScreenTask } from '../../records/task';
import { useTaskOverlays } from '../../tasks/elsewhere';
import { type Point, useCalendarHost, useCalendarOverlays } from '../contexts';

/** Opens the menu of a task, which here also gives it an hour, as dropping it on one does. */
export function useTaskMenu() {
  const { abrirMenu } = useTaskOverlays();
  const { eventoRapido } = useCalendarOverlays();
  const { mayWrite } = useCalendarHost();
  return (task: ScreenTask, at: DOMRect | Point) => {
    const dateStr = task.due_date?.slice(0, 10) ?? isoDay(new Date());
    const clickPos = { x: at.x, y: at.y };
    const agendar = () => eventoRapido({ dateStr, clickPos, fromTask: task });
    abrirMenu(task, at, mayWrite ? { agendar } : {});
  };
}
