import {
  type QueryClient,
  queryOptions,
  type UseQueryResult,
  useQueries,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import { useCallback, useEffect, useMemo } from 'react';
import { useIsShown } from '../../ui/shown';
import { useAuth } from '../session';
import { sessionGeneration } from '../tokens';
import { estadoDeLectura } from './estado';
import { followChanges } from './following';
import { lastTold } from './lastTold';
import {
  changeRows,
  type List,
  type Pending,
  pendingKey,
  type Reading,
  type RowsChange,
  rowsKey,
  settlePending,
  showChoice,
  withPending,
} from './rows';

const NONE: never[] = [];

type GetToken = ReturnType<typeof useAuth>['getToken'];

const readingOf = <Row, Beside>(
  client: QueryClient,
  list: List<Row, Beside>,
  id: string,
  getToken: GetToken,
  part?: string,
) =>
  queryOptions<Reading<Row, Beside>>({
    queryKey: rowsKey(list, id, part),
    queryFn: async () => {
      const session = sessionGeneration();
      const answer = await list.read(id, getToken(), part);
      const reading = Array.isArray(answer) ? { rows: answer } : answer;
      const { rows } = reading;
      // Nothing may come back to a device after its person has signed out.
      if (session === sessionGeneration()) list.memory?.save(id, rows);
      settlePending(client, list, id, rows);
      return reading;
    },
    initialData: () => list.memory?.load(id) ?? undefined,
    initialDataUpdatedAt: () => list.memory?.load(id)?.at,
    staleTime: ({ state }) =>
      list.isUntold || state.dataUpdatedAt <= lastTold(list, id) ? 0 : usualStaleTime(client),
  });

const usualStaleTime = (client: QueryClient) => {
  const usual = client.getDefaultOptions().queries?.staleTime;
  return typeof usual === 'number' ? usual : 0;
};

const pendingOf = <Row>(list: List<Row>, id: string) =>
  queryOptions<readonly Pending<Row>[]>({
    queryKey: pendingKey(list, id),
    queryFn: () => NONE,
    enabled: false,
    gcTime: Number.POSITIVE_INFINITY,
  });

/**
 * A list with the changes under way laid over it, kept up to date with what others change. `estado`
 * tells what to show in its place while there are no rows. `change` shows a change at once and throws
 * when it could not be saved; `show` is for switches (`showChoice`). `beside` is there once it has been read. With a part only that part is
 * read; a change lies over every part.
 */
export function useRows<Row, Beside = unknown>(
  list: List<Row, Beside>,
  owner: string | null,
  part?: string,
) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const id = owner ?? '';
  const isShown = useIsShown();
  const { data, isPending, isError, error, isFetching, isFetchedAfterMount, refetch } = useQuery({
    ...readingOf(client, list, id, getToken, part),
    // What is hidden is only marked as changed, and read when people see it again.
    enabled: ({ state }) => owner !== null && (isShown || state.data === undefined),
  });
  const { data: pending = NONE } = useQuery(pendingOf(list, id));

  useEffect(() => {
    if (id) return followChanges(client, list, id, { isShown, getToken });
  }, [client, list, id, getToken, isShown]);

  const rows = useMemo(() => withPending(data?.rows ?? NONE, pending), [data, pending]);
  const change = useCallback(
    <Saved>(wanted: RowsChange<Row, Saved>) => changeRows(client, list, id, wanted),
    [client, list, id],
  );
  const show = useCallback(
    (about: string, apply: (rows: Row[]) => Row[]) => showChoice(client, list, id, about, apply),
    [client, list, id],
  );
  // What the device remembers may be empty because nothing was there then.
  const isReading = isPending || (isFetching && !isFetchedAfterMount);
  const estado = estadoDeLectura({ isPending: isReading, isError }, rows.length);
  return {
    rows,
    estado,
    isPending,
    isError,
    error,
    isFetching,
    isFetchedAfterMount,
    beside: data?.beside,
    refetch,
    change,
    show,
  };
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
        rows: withPending(data?.rows ?? NONE, pending[index] ?? NONE),
      })),
    [read, pending],
  );
}

const readings = <Row>(results: UseQueryResult<Reading<Row>>[]) =>
  results.map(({ data, isPending, isError, isFetching }) => ({
    data,
    isPending,
    isError,
    isFetching,
  }));

const dataOfEach = <Data>(results: UseQueryResult<Data>[]) => results.map(({ data }) => data);
