import { stopsIn } from '../../ui/focusOnwards';

const TASK = '[data-task-id]';
/** What scrolls in a column of the board. */
const COLUMN = '[data-col-scroll]';

/**
 * Leads from the task that has the focus to the next one, and on a board to the one beside it, always to
 * the same button. Answers whether there was one.
 */
export function irATareaVecina(key: string, from: Element | null): boolean {
  const task = from?.closest(TASK);
  const place = task?.parentElement?.closest<HTMLElement>(`${COLUMN}, [data-layout]`);
  if (!task || !place) return false;
  const own = stopsIn(task).indexOf(from as HTMLElement);
  const target = targetOf(key, task, place);
  const stops = target ? stopsIn(target) : [];
  const stop = stops[own] ?? stops[0];
  stop?.focus();
  return stop !== undefined;
}

function targetOf(key: string, task: Element, place: Element): Element | undefined {
  const tasks = [...place.querySelectorAll(TASK)];
  const at = tasks.indexOf(task);
  if (key === 'ArrowDown') return tasks[at + 1];
  if (key === 'ArrowUp') return tasks[at - 1];
  if (!place.matches(COLUMN)) return undefined;
  const columns = [...document.querySelectorAll(COLUMN)].filter((each) => each.querySelector(TASK));
  const column = columns[columns.indexOf(place) + (key === 'ArrowRight' ? 1 : -1)];
  const beside = [...(column?.querySelectorAll(TASK) ?? [])];
  return beside[Math.min(at, beside.length - 1)];
}
