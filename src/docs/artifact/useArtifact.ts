import { useQuery } from '@tanstack/react-query';
import { isRefusal } from '../../backend/caller';
import { getArtifact, manageArtifact } from '../../backend/calls/artifacts';
import { ARTIFACTS, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { enSuTurno } from '../../backend/turns';
import { traducir } from '../../i18n';
import type { Artifact } from '../../records/artifact';
import { cambioOptimista } from '../../ui/kit';
import { useDocsHost } from '../contexts';
import { keyOf } from '../items';

/** An artifact with its versions, and what is done to it besides what can be done to every item. */
export function useArtifact(id: number) {
  const { workspaceId } = useDocsHost();
  const { getToken } = useAuth();
  const { rows, change } = useRows(ARTIFACTS, workspaceId);
  const row = rows.find((artifact) => artifact.id === id);
  const { data, error, refetch } = useQuery({
    // A new version changes the row, whoever made it.
    queryKey: ['artifact', id, row?.version_actual, row?.updated_at],
    queryFn: async () => {
      const detail = await getArtifact(workspaceId, id, getToken());
      if (!detail) throw new Error('No artifact came');
      return detail;
    },
    placeholderData: (before) => (before?.artifact.id === id ? before : undefined),
  });

  const act = async (fields: Partial<Artifact>, save: () => Promise<unknown>) => {
    const { ok } = await cambioOptimista({
      error: traducir('No se pudo completar la acción.'),
      guardar: () =>
        change({
          apply: (all) => all.map((each) => (each.id === id ? { ...each, ...fields } : each)),
          save: () => enSuTurno(keyOf({ type: 'artifact', id }), save),
        }),
    });
    return ok;
  };
  return {
    // The list hears of names, folders and versions at once.
    detail: data && { ...data, artifact: { ...data.artifact, ...row } },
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
