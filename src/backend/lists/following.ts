import type { QueryClient } from '@tanstack/react-query';
import { ROWS_AT_ONCE } from '../../records/kinds';
import { onDataChanged } from '../dataChanged';
import { eventBus } from '../events';
import { firstReadings, type List, refreshRows, rowsKey } from './rows';

/** A component that shows a list. */
interface Viewer {
  /** What is hidden is only marked as changed. */
  isShown: boolean;
  getToken(): string | null;
}

interface Following {
  viewers: Set<Viewer>;
  stop(): void;
}

const followed = new WeakMap<QueryClient, Map<string, Following>>();

/** Has a list follow what others change for as long as somebody shows it: read once, however many do. */
export function followChanges<Row, Beside>(
  client: QueryClient,
  list: List<Row, Beside>,
  owner: string,
  viewer: Viewer,
): () => void {
  const lists = followed.get(client) ?? new Map<string, Following>();
  followed.set(client, lists);
  const name = rowsKey(list, owner).join(' ');
  const following = lists.get(name) ?? follow(client, list, owner);
  lists.set(name, following);
  following.viewers.add(viewer);
  return () => {
    following.viewers.delete(viewer);
    if (following.viewers.size > 0) return;
    following.stop();
    lists.delete(name);
  };
}

function follow<Row, Beside>(
  client: QueryClient,
  list: List<Row, Beside>,
  owner: string,
): Following {
  const viewers = new Set<Viewer>();
  const { event, kind, readSome } = list;
  const queryKey = rowsKey(list, owner);
  const reload = () => void client.invalidateQueries({ queryKey });
  // One after the other, so that an older answer never comes last.
  let refreshed = Promise.resolve();
  const stops = [
    event &&
      eventBus.on(event, ({ workspaceId, filas, ids = filas }) => {
        // Without a workspace it is about all of them.
        if (workspaceId && workspaceId !== owner) return;
        refreshed = refreshed.then(async () => {
          await firstReadings(client, list, owner);
          if (!ids || ids.length > ROWS_AT_ONCE || !readSome) return reload();
          const viewer = [...viewers].find(({ isShown }) => isShown);
          if (!viewer) return client.invalidateQueries({ queryKey, refetchType: 'none' });
          return refreshRows(client, list, owner, ids, (part) =>
            readSome(owner, viewer.getToken(), ids, part),
          );
        });
      }),
    kind && onDataChanged([kind], reload, { workspaceId: owner, withoutFeed: true }),
  ];
  return {
    viewers,
    stop() {
      for (const stop of stops) stop?.();
    },
  };
}
