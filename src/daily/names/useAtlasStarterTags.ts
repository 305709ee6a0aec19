import { skipToken, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { getRecentNoteEntities } from '../../backend/calls/days';
import { ENTITIES, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useMayIn } from '../../backend/workspace';
import { useCrearEntidad } from '../../entities/picker/useCrearEntidad';
import { sessionText, writeSessionText } from '../../platform/storage';
import type { DetectedEntities } from '../../records/dailyNote';
import { estaVacio, type StarterTag, starterTags } from './starterTags';

/**
 * What an empty atlas could begin with, until somebody doesn't want to hear of it in this tab: the names of one
 * day, or without them those of the last notes.
 */
export function useAtlasStarterTags(workspaceId: string, detected?: DetectedEntities) {
  const { getToken } = useAuth();
  const crear = useCrearEntidad(workspaceId);
  const { rows: atlas, isPending } = useRows(ENTITIES, workspaceId);
  const [isDismissed, dismiss] = useDismissed(`qv_atlas_hints_sdismiss_${workspaceId}`);
  const [adding, setAdding] = useState<ReadonlySet<string>>(new Set());
  const mayWrite = useMayIn(workspaceId, 'write');
  const isWanted = mayWrite && !isDismissed && !isPending && estaVacio(atlas);
  const { data: recent = [] } = useQuery({
    queryKey: ['note-entities', workspaceId],
    queryFn:
      isWanted && !detected ? () => getRecentNoteEntities(workspaceId, getToken()) : skipToken,
  });

  async function addEntity({ canonical_name: name, type }: StarterTag) {
    setAdding((names) => new Set(names).add(name));
    await crear(name, type).catch((error) =>
      console.error('[atlas] no se pudo agregar la entidad:', name, error),
    );
    setAdding((names) => new Set([...names].filter((each) => each !== name)));
  }
  const tags = isWanted ? starterTags(detected ? [detected] : recent, atlas) : [];
  return { tags, adding, addEntity, dismiss };
}

/** For as long as the tab lives. */
function useDismissed(key: string): [boolean, () => void] {
  const [isDismissed, setDismissed] = useState(() => sessionText(key) === '1');
  const dismiss = () => {
    setDismissed(true);
    writeSessionText(key, '1');
  };
  return [isDismissed, dismiss];
}
