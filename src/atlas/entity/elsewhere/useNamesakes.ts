/*
 * Reads which entities of the user's other workspaces share a name with this one, and lets one be
 * separated from it. The separation shows at once in the cached reading and is saved after.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { getNamesakes, separateNamesakes } from '../../../backend/calls/atlasEntity';
import { showInReading } from '../../../backend/lists';
import { useAuth } from '../../../backend/session';
import { traducir } from '../../../i18n';
import type { Namesakes } from '../../../records/atlas';
import type { KnowledgeEntity } from '../../../records/entity';
import { cambioOptimista } from '../../../ui/kit';
import { useAtlasHost } from '../../contexts';

export type Namesake = Namesakes[string][number];

/** An entity as the person's other workspaces have it. */
export function useNamesakes({ id }: KnowledgeEntity) {
  const { workspaceId } = useAtlasHost();
  const { getToken } = useAuth();
  const client = useQueryClient();
  // Without the entity's id: one reading holds the whole workspace, by id, and everything that
  // uses this hook shares it.
  const queryKey = ['namesakes', workspaceId];
  const { data } = useQuery({ queryKey, queryFn: () => getNamesakes(workspaceId, getToken()) });

  // Builds new objects and leaves the cached ones as they are. An entity without a list gets an
  // empty one.
  const without = (all: Namesakes = {}, otherId: number): Namesakes => ({
    ...all,
    [id]: (all[id] ?? []).filter((other) => other.id !== otherId),
  });
  return {
    otros: data?.[id] ?? [],
    /** From now on they count as two. */
    separar: (other: Namesake) =>
      cambioOptimista({
        aplicar: () =>
          void showInReading<Namesakes>(client, queryKey, (all) => without(all, other.id)),
        guardar: () => separateNamesakes(workspaceId, id, other.id, getToken()),
        // Reads again instead of putting the old list back, so changes made meanwhile are kept.
        deshacer: () => void client.invalidateQueries({ queryKey }),
        error: traducir('No se pudieron separar.'),
      }),
  };
}
