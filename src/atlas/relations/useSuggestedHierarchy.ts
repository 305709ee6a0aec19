/*
 * Asks the server which projects may be parent or child of the given one, and hides the pairs that
 * have been dealt with. The answer stays in the query cache, while the hidden pairs live in the
 * component's state and are filtered out on render.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { sugerirJerarquia, sugerirJerarquiaDescartar } from '../../backend/calls/atlas';
import { useAuth } from '../../backend/session';
import type { SugerenciaDeJerarquia } from '../../records/atlas';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { useAtlasHost } from '../contexts';

/**
 * Ten minutes, in milliseconds.
 */
const FRESH_MS = 10 * 60_000;

/**
 * The order matters: child 4 under parent 7 is '4:7', the reverse is '7:4', another hint.
 */
export const keyOfHint = ({ hijo, padre }: SugerenciaDeJerarquia) => `${hijo.id}:${padre.id}`;

/** Projects that seem to be part of this one, or the other way round. */
export function useSuggestedHierarchy(entity: KnowledgeEntity) {
  const { workspaceId } = useAtlasHost();
  const { getToken } = useAuth();
  const [gone, setGone] = useState<ReadonlySet<string>>(new Set());
  const { data = [] } = useQuery({
    queryKey: ['jerarquia-sugerida', workspaceId, String(entity.id)],
    queryFn: () => sugerirJerarquia(workspaceId, entity.id, getToken()),
    enabled: tipoDeEntidad(entity) === 'project',
    staleTime: FRESH_MS,
  });
  // A new Set each time, since React skips the render when the state is the same object.
  const sacar = (hint: SugerenciaDeJerarquia) =>
    setGone((keys) => new Set(keys).add(keyOfHint(hint)));
  return {
    sugerencias: data.filter((hint) => !gone.has(keyOfHint(hint))),
    sacar,
    /** Where the server doesn't hear of it, the pair may be suggested again some day. */
    descartar(hint: SugerenciaDeJerarquia) {
      // Hidden before the server answers; a failed call is logged and the hint stays hidden here.
      sacar(hint);
      const { hijo, padre } = hint;
      sugerirJerarquiaDescartar(workspaceId, hijo.id, padre.id, getToken()).catch((error) =>
        console.error('[Atlas] descartar jerarquía:', error),
      );
    },
  };
}
