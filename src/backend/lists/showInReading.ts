import type { QueryClient, QueryKey } from '@tanstack/react-query';

/**
 * Shows what is known by now in something that isn't a list. A reading that is under way may have begun
 * before that: it is made anew.
 */
export async function showInReading<Data>(
  client: QueryClient,
  queryKey: QueryKey,
  next: Data | ((shown: Data | undefined) => Data | undefined),
): Promise<void> {
  const isBeingRead = client.isFetching({ queryKey, exact: true }) > 0;
  if (isBeingRead) await client.cancelQueries({ queryKey, exact: true });
  client.setQueryData<Data>(queryKey, next as Data);
  if (isBeingRead) void client.invalidateQueries({ queryKey, exact: true });
}
