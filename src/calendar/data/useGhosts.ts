/*
 * Reads the events and tasks of the person's workspaces other than the given one, with one query
 * for each, and folds the answers into a single result. Nothing is fetched by these queries while
 * `isWanted` is false.
 */
import { useQueries } from '@tanstack/react-query';
import { listCalendarEvents } from '../../backend/calls/calendar';
import { TASKS } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import type { Span } from '../days';
import type { GhostWorkspace } from '../maps/ghosts';

const FRESH_MS = 60_000;

/** What takes the person's time in their other workspaces, for as long as somebody wants to know. */
export function useGhosts(workspaceId: string, { from, to }: Span, isWanted: boolean) {
  const { getToken } = useAuth();
  const { userWorkspaces } = useWorkspace();
  const others = userWorkspaces.filter(({ id }) => id !== workspaceId);
  return useQueries({
    queries: others.map(({ id, name }) => ({
      queryKey: ['taken elsewhere', id, from, to],
      // Events and tasks are read side by side with one token; if either read fails, the query for
      // that workspace fails.
      queryFn: async (): Promise<GhostWorkspace> => {
        const token = getToken();
        const [events, read] = await Promise.all([
          listCalendarEvents(id, from, to, true, token),
          TASKS.read(id, token),
        ]);
        const tasks = Array.isArray(read) ? read : read.rows;
        return { wsId: id, wsName: name ?? '', events, tasks };
      },
      enabled: isWanted,
      staleTime: FRESH_MS,
    })),
    combine: together,
  });
}

/**
 * Data already held outweighs a refetch or a later error: neither flag is raised by a workspace
 * that has some.
 */
const together = (
  read: readonly { data?: GhostWorkspace | undefined; isFetching: boolean; isError: boolean }[],
) => ({
  workspaces: read.flatMap(({ data }) => data ?? []),
  isReading: read.some(({ isFetching, data }) => isFetching && !data),
  hasFailed: read.some(({ isError, data }) => isError && !data),
});
