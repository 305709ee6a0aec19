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
    if (tasks.length === 0) return;
    const titles = tasks.map(({ title }) => title);
    const options = { threshold: 0.7, limit: 5 };
    const similar = await findSimilarTasks(workspaceId, titles, getToken(), options).catch(
      () => [],
    );
    const open = tasks.map(({ id }, index) => {
      const found = similar[index] ?? [];
      return [id, found.filter((task) => !estaCerrada(task)).slice(0, MOST_SHOWN)];
    });
    if (isOpen()) setFound(Object.fromEntries(open));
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
