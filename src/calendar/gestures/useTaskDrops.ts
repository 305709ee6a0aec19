/*
 * Supplies the drag handlers for whole days, for the hours of a day and for events. They read what
 * is dragged from the shared drag store and write overDay, dropPreview and evDwell back to it. A
 * drop on a day sets the task's date, a drop on hours goes on to eventoRapido with a start and an
 * end, and a task held long enough over an event is attached to it. The waiting runs on one timer
 * for each store, and useEndOfDrags clears what a drag leaves behind.
 */
import { type DragEvent, useEffect, useMemo } from 'react';
import { between } from '../../records/between';
import { esProvisoria, type ScreenTask } from '../../records/task';
import { esSoloLectura } from '../../records/taskReadOnly';
import { useTaskActions } from '../../tasks/elsewhere';
import { useCalendarOverlays, useEventActions } from '../contexts';
import type { Occurrence } from '../maps/events';
import { aHora } from '../planner/minutes';
import { type DragStore, keyOf, useDragStore } from './dragState';

/** The length of an event that a task is dropped for. */
const DURACION_AL_SOLTAR = 30;
/** So long a task is held over an event before it belongs to it. */
export const ESPERA_PARA_ASOCIAR = 4000;
const SNAP = 15;
const DAY = 24 * 60;

/** The minute of a day at a height of its column. Measured boxes and pointers hold the same zoom. */
export function minuteAt(column: Element, y: number): number {
  // A pointer 300 px below the top of a column 1200 px high is at minute 360, or 06:00. Beyond the
  // column the result is negative or above 1440, so callers have to limit it.
  const { top, height } = column.getBoundingClientRect();
  return ((y - top) / height) * DAY;
}

export const snapped = (minutes: number) => Math.round(minutes / SNAP) * SNAP;

/** A task that can be planned at an hour, and not only on a day. */
const isSchedulable = (task: ScreenTask | null): task is ScreenTask =>
  task !== null && !esProvisoria(task) && !esSoloLectura(task);

/**
 * The browser also reports a leave when the pointer passes onto a child. The element entered then
 * lies within currentTarget, and nothing was really left.
 */
const leaves = ({ currentTarget, relatedTarget }: DragEvent) =>
  !(relatedTarget instanceof Node && currentTarget.contains(relatedTarget));

/** What days, hours and events do with a task that is dragged over them. */
export function useTaskDrops() {
  const store = useDragStore();
  const { ponerFecha } = useTaskActions();
  const { attachTaskToEvent } = useEventActions();
  const { eventoRapido } = useCalendarOverlays();
  return useMemo(() => {
    const { get, set } = store;

    function dropOnDay(day: string) {
      const { task } = get();
      // The task was read before this clears it. A task that already has the date isn't written
      // again, and a read-only one is only written if it is provisional.
      set({ task: null, overDay: null, dropPreview: null });
      if (task && task.due_date !== day && !(esSoloLectura(task) && !esProvisoria(task))) {
        void ponerFecha(task, day);
      }
    }

    return {
      /** For a day as a whole. */
      day: (day: string) => ({
        'data-suelta': 'tarea',
        onDragOver(event: DragEvent) {
          if (!get().task) return;
          // A browser allows a drop only where the default of dragover is prevented.
          event.preventDefault();
          if (get().overDay !== day) set({ overDay: day });
        },
        onDragLeave(event: DragEvent) {
          if (leaves(event) && get().overDay === day) set({ overDay: null });
        },
        onDrop(event: DragEvent) {
          if (!get().task) return;
          event.preventDefault();
          dropOnDay(day);
        },
      }),

      /** For the hours of a day. */
      hours: (day: string) => ({
        'data-suelta': 'tarea evento',
        onDragOver(event: DragEvent) {
          const { task, block, overDay, dropPreview } = get();
          if (!task && !block) return;
          event.preventDefault();
          // A schedulable task over an event is stopped there, so a dragover that gets here means
          // that the waiting is over.
          cancelEventDwell(store);
          const min = minuteOf(event);
          const isSame = dropPreview?.dateStr === day && dropPreview.min === min;
          // dragover keeps firing while the pointer rests. The store is left alone as long as the
          // day and the snapped minute are the same.
          if (isSame && overDay === day) return;
          const preview = { dateStr: day, min, durMin: block?.durMin ?? DURACION_AL_SOLTAR };
          // A task that can't have an hour still marks the day but gets no preview, since dropping
          // it only sets a date.
          set({ overDay: day, dropPreview: block || isSchedulable(task) ? preview : null });
        },
        onDragLeave(event: DragEvent) {
          if (leaves(event) && get().overDay === day) set({ overDay: null, dropPreview: null });
        },
        onDrop(event: DragEvent) {
          const { task, block } = get();
          // A dragged block brings its own drop function, which gets the day and the snapped
          // minute.
          if (block) {
            event.preventDefault();
            block.drop(day, minuteOf(event));
          }
          if (!task) return;
          event.preventDefault();
          cancelEventDwell(store);
          if (!isSchedulable(task)) return dropOnDay(day);
          const min = minuteOf(event);
          set({ task: null, overDay: null, dropPreview: null });
          eventoRapido({
            dateStr: day,
            clickPos: { x: event.clientX, y: event.clientY },
            initialTime: { startTime: aHora(min), endTime: aHora(min + DURACION_AL_SOLTAR) },
            fromTask: task,
          });
        },
      }),

      /** For an event: what is held over it long enough is done meanwhile. */
      event: (occurrence: Occurrence) => ({
        'data-suelta': 'tarea',
        onDragOver(event: DragEvent) {
          if (!isSchedulable(get().task)) return;
          event.preventDefault();
          // Without this, the handler for hours would cancel the waiting that is started here.
          event.stopPropagation();
          startEventDwell(store, occurrence);
          // The store is read again because startEventDwell may just have replaced evDwell.
          event.dataTransfer.dropEffect = get().evDwell?.ready ? 'link' : 'move';
        },
        onDragLeave(event: DragEvent) {
          if (leaves(event)) cancelEventDwell(store);
        },
        onDrop(event: DragEvent) {
          const { task, evDwell } = get();
          // Before the waiting is done the drop isn't handled here and goes on to the surrounding
          // element, where the hours can still take it.
          if (!isSchedulable(task) || evDwell?.key !== keyOf(occurrence) || !evDwell.ready) return;
          event.preventDefault();
          event.stopPropagation();
          cancelEventDwell(store);
          set({ task: null, overDay: null, dropPreview: null });
          void attachTaskToEvent(occurrence, task);
        },
      }),
    };
  }, [store, ponerFecha, attachTaskToEvent, eventoRapido]);
}

/**
 * The last minute is 1425, or 23:45, so a pointer at the very bottom doesn't give 24:00 as a
 * start.
 */
const minuteOf = ({ currentTarget, clientY }: DragEvent) =>
  between(snapped(minuteAt(currentTarget, clientY)), 0, DAY - SNAP);

const timers = new WeakMap<DragStore, ReturnType<typeof setTimeout>>();

function startEventDwell(store: DragStore, event: Occurrence) {
  const key = keyOf(event);
  // dragover repeats for the same event; starting the timer afresh each time would keep it from
  // ever running out.
  if (store.get().evDwell?.key === key) return;
  cancelEventDwell(store);
  const evDwell = { key, title: event.title, ready: false };
  store.set({ overDay: null, dropPreview: null, evDwell });
  // Works on the evDwell of this start. cancelEventDwell clears the timer, so an event that was
  // left can't become ready later.
  const end = () => store.set({ evDwell: { ...evDwell, ready: true } });
  timers.set(store, setTimeout(end, ESPERA_PARA_ASOCIAR));
}

function cancelEventDwell(store: DragStore) {
  // Clearing a timer that doesn't exist or has already run has no effect, so this can be called at
  // any time.
  clearTimeout(timers.get(store));
  if (store.get().evDwell) store.set({ evDwell: null });
}

/** Whatever ends a drag, wherever it does, leaves no trace of it. */
export function useEndOfDrags(store: DragStore) {
  useEffect(() => {
    const end = () => {
      cancelEventDwell(store);
      const { overDay, dropPreview } = store.get();
      if (overDay || dropPreview) store.set({ overDay: null, dropPreview: null });
    };
    window.addEventListener('dragend', end);
    window.addEventListener('drop', end);
    // Unmounting in the middle of a drag also runs end, so that no timer goes on writing to the
    // store.
    return () => {
      window.removeEventListener('dragend', end);
      window.removeEventListener('drop', end);
      end();
    };
  }, [store]);
}
