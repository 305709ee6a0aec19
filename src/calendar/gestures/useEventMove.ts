/*
 * Turns a press on an event block into a move or a resize by pointer. The press is measured once
 * into a fixed starting place, and movedTo computes every later place from that one, so rounding
 * never adds up. The current place is kept in the closure and copied into the drag store as
 * evMove. A release at a changed place hands the times before and after to confirmarMovimiento.
 */
import { type PointerEvent as ReactPointerEvent, useCallback } from 'react';
import { between } from '../../records/between';
import {
  beginConceptDrag,
  endDrag,
  followPress,
  rememberDraggedConcept,
  startPointerAutoScroll,
} from '../../ui/drag';
import { useCalendarHost, useCalendarOverlays } from '../contexts';
import { type ModoDeMovimiento, whenAt } from '../events/changes';
import type { Occurrence } from '../maps/events';
import { type DragStore, keyOf, useDragStore } from './dragState';
import { minuteAt, snapped } from './useTaskDrops';

const DAY = 24 * 60;
const SHORTEST = 15;
const STARTS_AT = 4;

/** Where an event was when it was taken. */
export interface Taken {
  day: string;
  start: number;
  length: number;
  /** The minutes between its beginning and the pointer. */
  grip: number;
}

interface At {
  day: string;
  minute: number;
}

/** Where an event goes for a pointer at a minute of a day. */
export function movedTo(modo: ModoDeMovimiento, { day, start, length, grip }: Taken, at: At) {
  const end = start + length;
  switch (modo) {
    case 'mover':
      // The event keeps its length and the pointer its hold on it. Taken at 10:10, an event of
      // 10:00 has a grip of 10; a pointer at 11:23 (683) gives 673, which snaps to 675, so it
      // begins at 11:15. The upper limit keeps its end within the day.
      return {
        dateStr: at.day,
        startMin: between(snapped(at.minute - grip), 0, DAY - length),
        durMin: length,
      };
    case 'abajo': {
      // Only the end moves and the pointer's day is ignored. With a start at 600, a pointer at 605
      // snaps to 600 and is raised to 615.
      const wanted = between(snapped(at.minute), start + SHORTEST, DAY);
      return { dateStr: day, startMin: start, durMin: wanted - start };
    }
    case 'arriba': {
      const wanted = between(snapped(at.minute), 0, end - SHORTEST);
      return { dateStr: day, startMin: wanted, durMin: end - wanted };
    }
  }
}

/** The block that was pressed is another one as soon as the event is on another day. */
const underWay = new WeakMap<DragStore, () => void>();

/**
 * Does nothing for a store in which no press was followed. An entry outlives its gesture until the
 * next press replaces it.
 */
export const abandonEventMove = (store: DragStore) => underWay.get(store)?.();

/** Moves an event by the pointer, or one of its ends. Nothing is saved before somebody has confirmed it. */
export function useEventMove() {
  const store = useDragStore();
  const { workspaceId } = useCalendarHost();
  const { confirmarMovimiento } = useCalendarOverlays();

  return useCallback(
    (
      press: ReactPointerEvent<HTMLElement>,
      ev: Occurrence,
      day: string,
      modo: ModoDeMovimiento,
    ) => {
      const isButton =
        press.target instanceof Element && press.target.closest('button:not([data-abre])');
      const column = press.currentTarget.closest('[data-dia]');
      const week = column?.parentElement;
      // Only the primary button begins a gesture, and none begins while evMove still holds
      // another.
      if (press.button !== 0 || isButton || !week || !column || store.get().evMove) return;
      press.stopPropagation();

      const start = ev._from;
      // An event of 5 minutes is handled as one of 15. The comparison in onDrop uses this same
      // length, so the adjustment alone never counts as a change.
      const length = between(ev._to - start, SHORTEST, DAY);
      const grip = between(minuteAt(column, press.clientY) - start, 0, length);
      const taken = { day, start, length, grip };
      const key = keyOf(ev);
      let at = { dateStr: day, startMin: start, durMin: length };

      const abandon = followPress(press, {
        startsAt: STARTS_AT,
        onStart() {
          if (modo === 'mover') {
            beginConceptDrag('evento');
            const { id, title: titulo, related_entities } = ev;
            rememberDraggedConcept({
              tipo: 'evento',
              id,
              workspace_id: workspaceId,
              titulo,
              desde: day,
              related_entities,
            });
          } else startPointerAutoScroll();
          store.set({ evMove: { key, ev, ...at } });
        },
        onMove({ x, y }) {
          // Columns are measured anew on each move because scrolling shifts them. The right edge
          // is excluded, so a shared edge belongs to one day; outside all columns the last day
          // stays.
          const under = [...week.querySelectorAll<HTMLElement>(':scope > [data-dia]')].find(
            (each) => {
              const { left, right } = each.getBoundingClientRect();
              return x >= left && x < right;
            },
          );
          const place = { day: under?.dataset.dia ?? at.dateStr, minute: minuteAt(column, y) };
          const next = movedTo(modo, taken, place);
          const isSame = JSON.stringify(next) === JSON.stringify(at);
          at = next;
          if (!isSame) store.set({ evMove: { key, ev, ...at } });
        },
        onEnd() {
          endDrag();
          store.set({ evMove: null });
        },
        onDrop() {
          const { dateStr, startMin, durMin } = at;
          // An event brought back to where it was needs no confirmation.
          if (dateStr === day && startMin === start && durMin === length) return;
          store.set({ evMove: { key, ev, ...at } });
          confirmarMovimiento({
            ev,
            modo,
            antes: whenAt(day, start, length),
            ahora: whenAt(dateStr, startMin, durMin),
            alcance: 'this',
          });
        },
      });
      underWay.set(store, abandon);
    },
    [store, workspaceId, confirmarMovimiento],
  );
}
