import { createContext, useContext, useSyncExternalStore } from 'react';
import { createSignal } from '../../platform/signal';
import type { ScreenTask } from '../../records/task';
import type { Occurrence } from '../maps/events';

/** What is being dragged in the calendar, and where it is. */
export interface DragState {
  /** A task out of a day or out of the undated ones. */
  task: ScreenTask | null;
  /** A block of the week planner, and what becomes of it where it is dropped. */
  block: { durMin: number; drop: (day: string, startMin: number) => void } | null;
  /** The day under it. */
  overDay: string | null;
  /** What would become of it there. */
  dropPreview: DropPreview | null;
  /** The event over which it is held, by `keyOf`. */
  evDwell: EventDwell | null;
  /** An event that is moved or resized, and then waits for a word of confirmation. */
  evMove: EventMove | null;
}

export interface DropPreview {
  dateStr: string;
  min: number;
  durMin: number;
}

export interface EventDwell {
  key: string;
  title: string;
  ready: boolean;
}

export interface EventMove {
  key: string;
  ev: Occurrence;
  dateStr: string;
  startMin: number;
  durMin: number;
}

/** One repetition of an event: another one of the same series is another block. */
export const keyOf = ({ id, _occDate }: Pick<Occurrence, 'id' | '_occDate'>) => `${id} ${_occDate}`;

const IDLE: DragState = {
  task: null,
  block: null,
  overDay: null,
  dropPreview: null,
  evDwell: null,
  evMove: null,
};

export interface DragStore {
  get: () => DragState;
  set: (change: Partial<DragState>) => void;
  subscribe: (listener: () => void) => () => void;
}

/** Outside of React: with each movement of the pointer only the parts are drawn again that it concerns. */
export function createDragStore(): DragStore {
  let state = IDLE;
  const changed = createSignal();
  return {
    get: () => state,
    set(change) {
      state = { ...state, ...change };
      changed.tell();
    },
    subscribe: changed.listen,
  };
}

export const DragContext = createContext<DragStore>(createDragStore());

export const useDragStore = () => useContext(DragContext);

/** `select` answers a part of the state as it is, or something that is compared by its value. */
export function useDrag<Part>(select: (state: DragState) => Part): Part {
  const { get, subscribe } = useDragStore();
  return useSyncExternalStore(subscribe, () => select(get()));
}
