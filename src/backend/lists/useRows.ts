import {
  type QueryClient,
  queryOptions,
  type UseQueryResult,
  useQueries,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import { useCallback, useEffect, useMemo } from 'react';
import { onDataChanged } from '../dataChanged';
import { eventBus } from '../events';
import { useAuth } from '../session';
import { sessionGeneration } from '../tokens';
import {
  changeRows,
  type List,
  type Pending,
  pendingKey,
  type RowsChange,
  refreshRows,
  rowsKey,
  settlePending,
  withPending,
} from './rows';

const NONE: never[] = [];

type GetToken = ReturnType<typeof useAuth>['getToken'];

const readingOf = <Row>(client: QueryClient, list: List<Row>, id: string, getToken: GetToken) =>
  queryOptions<Row[]>({
    queryKey: rowsKey(list, id),
    queryFn: async () => {
      const session = sessionGeneration();
      const rows = await list.read(id, getToken());
      // Nothing may come back to a device after its person has signed out.
      if (session === sessionGeneration()) list.memory?.save(id, rows);
      settlePending(client, list, id, rows);
      return rows;
    },
    initialData: () => list.memory?.load(id)?.rows,
    initialDataUpdatedAt: () => list.memory?.load(id)?.at,
  });

const pendingOf = <Row>(list: List<Row>, id: string) =>
  queryOptions<readonly Pending<Row>[]>({
    queryKey: pendingKey(list, id),
    queryFn: () => NONE,
    enabled: false,
    gcTime: Number.POSITIVE_INFINITY,
  });

/**
 * A list of a workspace with the changes under way laid over it, kept up to date with what others
 * change. `change` shows a change at once and throws when it could not be saved.
 */
export function useRows<Row>(list: List<Row>, workspaceId: string | null) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const id = workspaceId ?? '';
  const { data, isPending, isError, error, isFetching, isFetchedAfterMount, refetch } = useQuery({
    ...readingOf(client, list, id, getToken),
    enabled: workspaceId !== null,
  });
  const { data: pending = NONE } = useQuery(pendingOf(list, id));

  const { event, kind } = list;
  useEffect(() => {
    if (!id) return;
    // One after the other, so that an older answer never comes last.
    let refreshed = Promise.resolve();
    const reload = () => void client.invalidateQueries({ queryKey: rowsKey(list, id) });
    const stops = [
      event &&
        eventBus.on(event, ({ workspaceId, filas }) => {
          // Without a workspace it is about all of them.
          if (workspaceId && workspaceId !== id) return;
          if (!filas || !list.readSome) return reload();
          const read = list.readSome;
          refreshed = refreshed.then(() =>
            refreshRows(client, list, id, filas, () => read(id, getToken(), filas)),
          );
        }),
      kind && onDataChanged([kind], reload, { workspaceId: id }),
    ];
    return () => {
      for (const stop of stops) stop?.();
    };
  }, [client, list, id, event, kind, getToken]);

  const rows = useMemo(() => withPending(data ?? NONE, pending), [data, pending]);
  const change = useCallback(
    <Saved>(wanted: RowsChange<Row, Saved>) => changeRows(client, list, id, wanted),
    [client, list, id],
  );
  return { rows, isPending, isError, error, isFetching, isFetchedAfterMount, refetch, change };
}

/**
 * One list of each of several owners, such as what every recap of a day left behind, with the changes
 * under way laid over it. Whoever shows them says when they are to be read again.
 */
export function useRowsOfEach<Row>(list: List<Row>, ids: readonly string[]) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const read = useQueries({
    queries: ids.map((id) => readingOf(client, list, id, getToken)),
    combine: readings,
  });
  const pending = useQueries({
    queries: ids.map((id) => pendingOf(list, id)),
    combine: dataOfEach,
  });
  return useMemo(
    () =>
      read.map(({ data, ...state }, index) => ({
        ...state,
        rows: withPending(data ?? NONE, pending[index] ?? NONE),
      })),
    [read, pending],
  );
}

const readings = <Row>(results: UseQueryResult<Row[]>[]) =>
  results.map(({ data, isPending, isError, isFetching }) => ({
    ...{ data, isPending, isError, isFetching },
  }));

const dataOfEach = <Data>(results: UseQueryResult<Data>[]) => results.map(({ data }) => data);
