import { createContext, useContext, useSyncExternalStore } from 'react';
import type { DailyStore } from '../store/DailyStore';
import type { Day, DayNote } from '../store/DayNote';

/** What the parts of the daily notes share. It changes with the active day, not with what is typed. */
export interface DailyScreenValue {
  workspaceId: string;
  store: DailyStore;
  /** The member may only read. */
  isReadOnly: boolean;
  /** The day that is being written or looked at: the panel is about it. */
  activeDate: string | null;
  activate: (date: string) => void;
  /** The only day that is shown. */
  focusDate: string | null;
  /** Shows a day, alone if `expand`. */
  goToDate: (date: string, options?: { expand?: boolean }) => Promise<void>;
  hideWeekends: boolean;
  /** In its notes, 2/3 is the third of February. */
  isMonthFirst: boolean;
  abrirEntidad: (name: string) => void;
}

export const DailyScreenContext = createContext<DailyScreenValue | null>(null);

export function useDailyScreen(): DailyScreenValue {
  const value = useContext(DailyScreenContext);
  if (!value) throw new Error('This is a part of the daily notes');
  return value;
}

/** A day as it is now, with what is being typed in it. */
export const useDay = (day: DayNote): Day => useSyncExternalStore(day.subscribe, day.getView);

/** One thing about a day. Other changes draw nothing anew, as typing does at every letter. */
export const useDayFact = <Fact extends string | number | boolean | null>(
  day: DayNote,
  read: (day: Day) => Fact,
): Fact => useSyncExternalStore(day.subscribe, () => read(day.getView()));

/** The active day, where it is loaded. What is typed in it draws nothing anew. */
export function useActiveNote(): DayNote | undefined {
  const { store, activeDate } = useDailyScreen();
  useSyncExternalStore(store.subscribe, store.getView);
  return store.day(activeDate);
}
