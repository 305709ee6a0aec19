import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { isRefusal } from '../../backend/caller';
import { getArtifact, manageArtifact } from '../../backend/calls/artifacts';
import { ARTIFACTS, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { useChangeItem } from '../../items/changes';
import type { Artifact } from '../../records/artifact';
import { useDocsHost } from '../contexts';

/** An artifact with its versions, and what is done to it besides what can be done to every item. */
export function useArtifact(id: number) {
  const { workspaceId } = useDocsHost();
  const { getToken } = useAuth();
  const { rows } = useRows(ARTIFACTS, workspaceId);
  const { changeItem } = useChangeItem(workspaceId);
  const row = rows.find((artifact) => artifact.id === id);
  // It stays as it was known last until the server says whether it is gone.
  const [known, setKnown] = useState(row);
  if (row && row !== known) setKnown(row);
  const { data, error, refetch } = useQuery({
    // A new version changes the row, whoever made it.
    queryKey: ['artifact', id, known?.version_actual, known?.updated_at, known && !row],
    queryFn: async () => {
      const detail = await getArtifact(workspaceId, id, getToken());
      if (!detail) throw new Error('No artifact came');
      return detail;
    },
    placeholderData: (before) => (before?.artifact.id === id ? before : undefined),
  });

  const act = (fields: Partial<Artifact>, save: () => Promise<unknown>) =>
    changeItem(
      { type: 'artifact', id },
      { fields, save },
      traducir('No se pudo completar la acción.'),
    );
  return {
    // The list hears of names, folders and versions at once.
    detail: data && { ...data, artifact: { ...data.artifact, ...known } },
    isGone: isRefusal(error),
    error,
    again: refetch,
    restore: (version: number) =>
      act({ version_actual: version }, () =>
        manageArtifact(workspaceId, id, 'restore', { version }, getToken()),
      ),
    follow: (seguir: boolean) =>
      act({ externo_seguir: seguir }, () =>
        manageArtifact(workspaceId, id, 'seguir', { seguir }, getToken()),
      ),
  };
}
