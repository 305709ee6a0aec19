import { createContext, useContext } from 'react';
import type { CalendarEvent, NewEvent } from '../records/calendar/event';
import type { ScreenTask } from '../records/task';
import type { Alcance } from '../taskPieces/scope';
import type { Ancla } from '../ui/kit';
import type { CalendarCollection, Collections } from './data/useCollections';
import type { PendingEventChange } from './events/changes';
import type { EventActions } from './events/useEventActions';
import type { EventsByDate, LocalNow, Occurrence } from './maps/events';
import type { GhostByDate, GhostItem } from './maps/ghosts';
import type { PomodoroMark, RecapMarker } from './maps/marks';
import type { LinkedTaskState, TasksByDate } from './maps/tasks';
import type { Layers } from './screen/useLayers';
import type { CalendarPlace } from './screen/usePlace';

/**
 * What the parts of the calendar share. Tasks, their changes and their menus come from `tasks/elsewhere`.
 * What is being dragged is in a store of its own (`gestures/dragState.ts`): it changes with each movement
 * of the pointer. A part takes what it needs by the hooks at the end, and is handed nothing of it.
 *
 * While the week planner is open its panel takes the place of the side panel, and nothing else is changed.
 */

/** Set once, by whoever shows the calendar. */
export interface CalendarHost {
  workspaceId: string;
  /** It shows one project or workstream only. */
  alcance: Alcance | null;
  /** Whoever only reads is offered no changes. */
  mayWrite: boolean;
  isWorkspaceRecording: boolean;
  onStartRecording?: ((pedido: { autoStart: true; evento: CalendarEvent }) => void) | undefined;
  /** Opens the settings of connected calendars. */
  onOpenCalendarSync?: (() => void) | undefined;
  /** The workspace publishes its calendar already. */
  hasIcalToken: boolean;
}

export type { CalendarPlace, Layers };

/** By day, as the views draw it. */
export interface CalendarData {
  events: readonly CalendarEvent[];
  eventsByDate: EventsByDate;
  tasksByDate: TasksByDate;
  recapsByDate: ReadonlyMap<string, readonly RecapMarker[]>;
  pomosByDate: ReadonlyMap<string, readonly PomodoroMark[]>;
  /** What takes the person's time in other workspaces, where that is shown. */
  ghostByDate: GhostByDate;
  /** Days whose note is closed. */
  calClosedDays: ReadonlySet<string>;
  sinFecha: readonly ScreenTask[];
  taskById: ReadonlyMap<string, ScreenTask>;
  /** Null where nothing is done during the event. */
  linkedTaskState: (event: Occurrence) => LinkedTaskState | null;
  /** The recap of an event that was recorded; of a series, that of the day. */
  recapOfEvent: (event: Occurrence) => number | null;
  collections: readonly CalendarCollection[];
  eventColorOf: (event: CalendarEvent) => string;
  /** Why it can't be changed here; null where it can. */
  readOnlyReason: (event: CalendarEvent) => string | null;
  /** What is on the screen may be missing something. */
  hasFailed: boolean;
  isReading: boolean;
  ghostLoading: boolean;
  retry: () => void;
}

/** What opens over the calendar. There is one of each at a time. */
export interface CalendarOverlays {
  abrirEvento: (event: CalendarEvent | Occurrence) => void;
  /** With what is known of it. */
  nuevoEvento: (event: Partial<NewEvent> & { start_date: string }, task?: ScreenTask) => void;
  abrirMenuDeEvento: (event: Occurrence, ancla: Ancla) => void;
  abrirMenuDeRecap: (recap: RecapMarker, ancla: Ancla) => void;
  /** A small window at what was pressed. */
  eventoRapido: (pedido: QuickEvent) => void;
  tareaRapida: (pedido: { dateStr: string | null; clickPos: Point }) => void;
  /** Asks before an event that was dragged goes where it was dropped. */
  confirmarMovimiento: (change: PendingEventChange) => void;
  abrirFantasma: (item: GhostItem, ancla: DOMRect) => void;
}

export interface Point {
  x: number;
  y: number;
}

export interface QuickEvent {
  dateStr: string;
  clickPos: Point | null;
  initialTime?: { startTime: string; endTime: string } | undefined;
  /** It is made for this task. */
  fromTask?: ScreenTask;
}

export const CalendarHostContext = createContext<CalendarHost | null>(null);
export const CalendarNowContext = createContext<LocalNow | null>(null);
export const CalendarPlaceContext = createContext<CalendarPlace | null>(null);
export const LayersContext = createContext<Layers | null>(null);
export const CalendarDataContext = createContext<CalendarData | null>(null);
export const CollectionsContext = createContext<Collections | null>(null);
export const EventActionsContext = createContext<EventActions | null>(null);
export const CalendarOverlaysContext = createContext<CalendarOverlays | null>(null);

/** What there is only inside the calendar. */
export const inside = <Value>(value: Value | null): Value => {
  if (value === null) throw new Error('This is a part of the calendar');
  return value;
};

export const useCalendarHost = () => inside(useContext(CalendarHostContext));
/** The day and minute that it is. It goes on by itself. */
export const useCalendarNow = () => inside(useContext(CalendarNowContext));
export const useCalendarPlace = () => inside(useContext(CalendarPlaceContext));
export const useLayersShown = () => inside(useContext(LayersContext));
export const useCalendarData = () => inside(useContext(CalendarDataContext));
/** The connected calendars, and how they are shown. */
export const useCollectionWays = () => inside(useContext(CollectionsContext));
/** They never change. */
export const useEventActions = () => inside(useContext(EventActionsContext));
export const useCalendarOverlays = () => inside(useContext(CalendarOverlaysContext));
