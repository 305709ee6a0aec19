import { useEffect, useState } from 'react';
import { eventBus } from '../../backend/events';
import { resyncIgnoredMarks } from '../../backend/ignoredMarks';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useWorkspace } from '../../backend/workspace';
import { everyNight } from '../../platform/everyNight';
import { DailyStore } from './DailyStore';

/** The notes of a workspace, kept in step with what happens elsewhere for as long as they are shown. */
export function useDailyStore(workspaceId: string): DailyStore {
  const { getToken } = useAuth();
  const [store] = useState(() => new DailyStore({ workspaceId, getToken }));
  useEffect(() => store.open(), [store]);
  const brought = useWorkspace().workspaceData?.dailyNote;
  useEffect(() => {
    if (brought) store.bring(brought);
  }, [store, brought]);
  useEffect(() => resyncIgnoredMarks(workspaceId, getToken()), [workspaceId, getToken]);
  useWindowEvents({
    'qv:servidor-de-vuelta': () => resyncIgnoredMarks(workspaceId, getToken()),
  });
  useReturns(store);
  useOutsideChanges(store, workspaceId);
  useClosings(store, workspaceId);
  useSaveKey(store);
  return store;
}

/** Another day has begun, or nobody was here for a while. */
function useReturns(store: DailyStore) {
  useEffect(() => {
    const listening = new AbortController();
    const { signal } = listening;
    const catchUp = () => {
      if (!document.hidden) void store.catchUp();
    };
    document.addEventListener('visibilitychange', catchUp, { signal });
    window.addEventListener('online', catchUp, { signal });
    // A computer that slept through midnight may show the page without telling it.
    window.addEventListener('focus', () => store.isOfYesterday && catchUp(), { signal });
    const stopNights = everyNight(catchUp, 5);
    return () => {
      listening.abort();
      stopNights();
    };
  }, [store]);
}

const QUIET_MS = 500;

function useOutsideChanges(store: DailyStore, workspaceId: string) {
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    let rows: Set<string> | null = new Set();
    const stops = [
      eventBus.on('workspace:dailynotes:changed', ({ workspaceId: changed, filas }) => {
        if (changed !== workspaceId) return;
        rows = rows && filas ? new Set([...rows, ...filas.map(String)]) : null;
        clearTimeout(timer);
        timer = setTimeout(() => {
          store.followChanges(rows && [...rows]);
          rows = new Set();
        }, QUIET_MS);
      }),
      eventBus.on('dailynote:saved', ({ date, source, ...saved }) => {
        if (source === 'main' || saved.workspaceId !== workspaceId) return;
        void store.day(date)?.refresh();
      }),
    ];
    return () => {
      clearTimeout(timer);
      for (const stop of stops) stop();
    };
  }, [store, workspaceId]);
}

/** A day that is being closed has its last words saved first, and takes no more. */
function useClosings(store: DailyStore, workspaceId: string) {
  const dayOf = (closed: { workspaceId: string; date: string }) =>
    closed.workspaceId === workspaceId ? store.day(closed.date) : undefined;
  useWindowEvents({
    'qv:day-closing': ({ esperar, ...closed }) => {
      const day = dayOf(closed);
      if (!day) return;
      day.lock(true);
      esperar(day.saveNow());
      if (day.isInHand) store.onTaken(day);
    },
    'qv:day-closed': async (closed) => {
      const day = dayOf(closed);
      await day?.refresh().catch(() => {});
      day?.lock(false);
    },
    'qv:day-left-open': (closed) => dayOf(closed)?.lock(false),
  });
}

function useSaveKey(store: DailyStore) {
  useEffect(() => {
    const save = (event: KeyboardEvent) => {
      if (event.key.toLowerCase() !== 's' || !event.metaKey) return;
      event.preventDefault();
      void store.saveAll();
    };
    window.addEventListener('keydown', save);
    return () => window.removeEventListener('keydown', save);
  }, [store]);
}
