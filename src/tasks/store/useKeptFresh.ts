import { useEffect, useEffectEvent } from 'react';
import { onBoardChange } from '../../backend/boardChannel';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { readText, sessionText, writeSessionText } from '../../platform/storage';
import { mostrarError } from '../../ui/kit';

const EVERY_MS = 30_000;

const STAMP_MS = 500;

/** Guests of a board change it in bursts. */
const REST_MS = 600;

interface Options {
  workspaceId: string | null;
  tableroId: string | null;
  recargar: () => unknown;
}

/** Reads the tasks again while somebody looks at them, and whenever something says that they changed. */
export function useKeptFresh({ workspaceId, tableroId, recargar }: Options): void {
  const { getToken } = useAuth();
  const again = useEffectEvent(() => void recargar());
  useWindowEvents({
    'qv:day-closed': () => again(),
    'clickup-sync-complete': () => again(),
    'jira-sync-complete': () => again(),
    'qv:tarea-externa-rechazada': ({ mensaje }) => {
      if (mensaje) mostrarError(mensaje);
      again();
    },
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a board has other tasks.
  useEffect(() => {
    if (!workspaceId) return;
    // What is shown at first may be as old as the last visit, or as the opening of a board.
    again();
    const timer = setInterval(() => {
      if (document.visibilityState === 'visible') again();
    }, EVERY_MS);
    const onVisible = () => {
      if (document.visibilityState === 'visible') again();
    };
    document.addEventListener('visibilitychange', onVisible);
    return () => {
      clearInterval(timer);
      document.removeEventListener('visibilitychange', onVisible);
    };
  }, [workspaceId, tableroId]);

  useEffect(() => {
    if (!tableroId) return;
    let timer: ReturnType<typeof setTimeout>;
    const stop = onBoardChange(tableroId, getToken(), () => {
      clearTimeout(timer);
      timer = setTimeout(() => again(), REST_MS);
    });
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [tableroId, getToken]);

  // Whoever made what is shown worthless, on this page or another one, leaves a new stamp.
  useEffect(() => {
    if (!workspaceId) return;
    const check = () => {
      const stamp = readText(`tasks_merge_invalidation_${workspaceId}`);
      if (!stamp || stamp === sessionText(`_last_merge_${workspaceId}`)) return;
      writeSessionText(`_last_merge_${workspaceId}`, stamp);
      again();
    };
    check();
    const timer = setInterval(check, STAMP_MS);
    return () => clearInterval(timer);
  }, [workspaceId]);
}
