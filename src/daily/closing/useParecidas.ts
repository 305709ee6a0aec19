import { useEffect, useEffectEvent, useState } from 'react';
import { findSimilarTasks, type SimilarTask } from '../../backend/calls/tasks';
import { useAuth } from '../../backend/session';
import { estaCerrada } from '../../records/task';
import type { Entrada } from './revision';

const MOST_SHOWN = 3;

/** Open tasks that the new ones may repeat, by entry. They are looked for once. */
export function useParecidas(
  workspaceId: string,
  entradas: readonly Entrada[],
): Record<number, SimilarTask[]> {
  const { getToken } = useAuth();
  const [found, setFound] = useState<Record<number, SimilarTask[]>>({});
  const find = useEffectEvent(async (isOpen: () => boolean) => {
    const tasks = entradas.filter(({ tipo }) => tipo === 'task');
    const lists = await Promise.all(
      tasks.map(async ({ id, title, related_entities }): Promise<[number, SimilarTask[]]> => {
        const about = [workspaceId, title, related_entities, getToken()] as const;
        const options = { threshold: 0.7, limit: 5 };
        const similar = await findSimilarTasks(...about, options).catch(() => []);
        return [id, similar.filter((task) => !estaCerrada(task)).slice(0, MOST_SHOWN)];
      }),
    );
    if (isOpen()) setFound(Object.fromEntries(lists));
  });
  useEffect(() => {
    let isOpen = true;
    void find(() => isOpen);
    return () => {
      isOpen = false;
    };
  }, []);
  return found;
}
