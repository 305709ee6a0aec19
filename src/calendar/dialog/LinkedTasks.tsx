/*
 * Lists the tasks linked to an event, says how many are still open, and lets the person close,
 * discard or unlink them. Tasks are looked up by id in the calendar's shared data. Each action
 * goes through `run`, which notes it in `working` so that a task has one action at a time and its
 * row shows which.
 */
import { Ban, Check, Link2Off, TriangleAlert } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { traducir } from '../../i18n';
import type { CalendarEvent } from '../../records/calendar/event';
import { type EstadoDeTarea, estaCerrada } from '../../records/task';
import { useTaskActions } from '../../tasks/elsewhere';
import { Spinner } from '../../ui/Spinner';
import { useCalendarData, useCalendarHost, useCalendarNow, useEventActions } from '../contexts';
import { isOver } from '../maps/events';
import { estaFija } from '../maps/tasks';
import styles from './LinkedTasks.module.css';

/** What is done during an event, and what became of it. */
export function LinkedTasks({ event: opened }: { event: CalendarEvent & { _occDate?: string } }) {
  const { mayWrite } = useCalendarHost();
  const { events, taskById } = useCalendarData();
  const now = useCalendarNow();
  const { cambiarEstado } = useTaskActions();
  const { detachTaskFromEvent } = useEventActions();
  // From task id to the action running for it. Each update builds a new map, as React would not
  // notice a change made inside the old one.
  const [working, setWorking] = useState<ReadonlyMap<string, string>>(new Map());
  // The calendar's current copy comes first, so links changed while the dialog is open show up;
  // the event as opened serves when it isn't among them.
  const event = events.find(({ id }) => id === opened.id) ?? opened;
  const linked = (event.event_tasks ?? []).map(({ task_id: id }) => ({
    id,
    task: taskById.get(id),
  }));
  if (linked.length === 0) return null;

  // Tasks that aren't found count as resolved: of three linked, one closed and one missing, one is
  // pending.
  const pending = linked.filter(({ task }) => task && !estaCerrada(task)).length;
  // A repetition is judged by its own day, not by the first day of the series.
  const isLate = pending > 0 && isOver(event, opened._occDate ?? event.start_date, now);

  // A second press on the same task is ignored while the first runs. Other tasks may run
  // meanwhile: both updates start from the latest map, and the last one removes this id alone.
  const run = async (id: string, action: string, work: () => Promise<unknown>) => {
    if (working.has(id)) return;
    setWorking((now) => new Map(now).set(id, action));
    await work();
    setWorking((now) => new Map([...now].filter(([other]) => other !== id)));
  };
  return (
    <section className={styles.tasks} data-tarde={isLate ? '' : undefined}>
      <h3>
        {isLate && <TriangleAlert size={13} aria-hidden="true" />}
        {titulo(pending, isLate)}
      </h3>
      <ul>
        {linked.map(({ id, task }) => {
          // Without its task the row reads 'Tarea resuelta' and has no buttons to close it, though
          // it can still be unlinked.
          const isDone = !task || estaCerrada(task);
          const action = working.get(id);
          // Takes the state first and returns the click handler, so `close('done')` in the markup
          // runs nothing yet.
          const close = (estado: EstadoDeTarea) => () =>
            run(id, estado, async () => task && cambiarEstado(task, estado));
          return (
            <li key={id} data-hecha={isDone ? '' : undefined} data-trabajando={action}>
              <span>{task?.title ?? traducir('Tarea resuelta')}</span>
              {!isDone && !estaFija(task, mayWrite) && (
                <>
                  <Accion
                    ocupada={action}
                    es="done"
                    onClick={close('done')}
                    title={traducir('Marcar como hecha')}
                    icono={<Check size={12} />}
                  />
                  <Accion
                    ocupada={action}
                    es="cancelled"
                    onClick={close('cancelled')}
                    title={traducir('Descartar la tarea')}
                    icono={<Ban size={12} />}
                  />
                </>
              )}
              {mayWrite && (
                <Accion
                  ocupada={action}
                  es="sacar"
                  title={traducir('Sacarla de este evento (la tarea sigue existiendo)')}
                  icono={<Link2Off size={12} />}
                  onClick={() => run(id, 'sacar', () => detachTaskFromEvent(event.id, id))}
                />
              )}
            </li>
          );
        })}
      </ul>
    </section>
  );
}

function titulo(pending: number, isLate: boolean): string {
  // Lateness goes first, as it already implies that something is pending.
  if (isLate) return traducir('Evento pasado · quedan tareas sin cerrar');
  if (pending === 0) return traducir('Tareas resueltas');
  return pending === 1
    ? traducir('Se hace en este rato (1)')
    : traducir('Se hacen en este rato ({{n}})', { n: pending });
}

interface AccionProps {
  /** The action that is running for this task. */
  ocupada: string | undefined;
  /**
   * Compared with `ocupada`: while 'done' runs, that button shows the spinner, and the task's
   * other buttons are disabled with their icons kept.
   */
  es: string;
  title: string;
  icono: ReactNode;
  onClick: () => void;
}

const Accion = ({ ocupada, es, title, icono, onClick }: AccionProps) => (
  <button
    type="button"
    title={title}
    aria-label={title}
    disabled={Boolean(ocupada)}
    onClick={onClick}
  >
    {ocupada === es ? <Spinner size="xs" color="current" /> : icono}
  </button>
);
