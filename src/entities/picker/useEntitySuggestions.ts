import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { suggestEntities } from '../../backend/calls/atlasEntity';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { EntitySuggestions, SugerenciaDeEntidad } from '../../records/entitySuggestions';
import type { RelatedEntities } from '../../records/task';
import { entidadesDeTarea } from '../../records/taskRelations';

/** The item that is being linked, by what is known of it so far. */
export interface ContextoDeSugerencias {
  title?: string;
  relatedEntities?: RelatedEntities | null;
  excludeTaskId?: number | string | null;
}

const FRESH_MS = 5 * 60_000;
/** Typing asks for nothing until it rests. */
const PAUSE_MS = 350;

const NONE: EntitySuggestions = { person: [], organization: [], project: [], entity: [] };

/** What an item may be about, asked once for the same title and links whoever wants to know. */
function suggestionsFor(
  workspaceId: string,
  { title = '', relatedEntities, excludeTaskId = null }: ContextoDeSugerencias,
  token: string | null,
) {
  const related = [...entidadesDeTarea({ related_entities: relatedEntities })].sort();
  return queryOptions({
    queryKey: ['ws', workspaceId, 'sugerencias', title.trim().toLowerCase(), related],
    queryFn: async (): Promise<EntitySuggestions> => {
      const task = { title, relatedEntities: relatedEntities ?? {}, excludeTaskId, limit: 2 };
      return { ...NONE, ...(await suggestEntities(workspaceId, task, token)) };
    },
    staleTime: FRESH_MS,
    retry: false,
  });
}

export function useEntitySuggestions(
  workspaceId: string | null,
  context: ContextoDeSugerencias | null,
) {
  const { getToken } = useAuth();
  const asked = useRested(context);
  const { data, isFetching } = useQuery({
    ...suggestionsFor(workspaceId ?? '', asked ?? {}, getToken()),
    enabled: workspaceId !== null && asked !== null,
  });
  return { byType: data ?? NONE, loading: isFetching };
}

/** Fills the cache for a picker that will probably be opened. */
export function usePrecargarSugerencias(workspaceId: string) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return useCallback(
    (context: ContextoDeSugerencias) =>
      void client.prefetchQuery(suggestionsFor(workspaceId, context, getToken())),
    [client, workspaceId, getToken],
  );
}

/** The first context at once, later ones when nothing has changed for a moment. */
function useRested(context: ContextoDeSugerencias | null): ContextoDeSugerencias | null {
  const [rested, setRested] = useState(context);
  const take = useEffectEvent(() => setRested(context));
  const key = JSON.stringify(context);
  // biome-ignore lint/correctness/useExhaustiveDependencies: callers make the context anew each time.
  useEffect(() => {
    const timer = setTimeout(() => take(), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [key]);
  return rested;
}

export function motivoDeSugerencia({ reason, via }: SugerenciaDeEntidad): string {
  switch (reason) {
    case 'mention':
      return traducir('está en el título');
    case 'graph':
      return via ? traducir('relacionado con {{via}}', { via }) : traducir('por el grafo');
    case 'cooc':
      return via ? traducir('suele ir con {{via}}', { via }) : traducir('suelen ir juntos');
    case 'simTask':
      return traducir('en tareas parecidas');
    case 'centroid':
      return traducir('por el tema');
    case 'prior':
      return traducir('lo que más usás');
    default:
      return '';
  }
}
