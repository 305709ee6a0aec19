import { getArtifact } from '../../backend/calls/artifacts';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { type Artifact, shownVersion } from '../../records/artifact';
import { mostrarError } from '../../ui/kit';
import { useStoredFiles } from '../storedFile/useStoredFiles';

/** Saves the version that an artifact shows on the person's device. */
export function useDownloadArtifact(workspaceId: string) {
  const { getToken } = useAuth();
  const files = useStoredFiles(workspaceId);
  return async ({ id, name }: Pick<Artifact, 'id' | 'name'>) => {
    const detail = await getArtifact(workspaceId, id, getToken()).catch(() => undefined);
    const version = detail && shownVersion(detail);
    if (version) return files.download({ file_name: name, file_url: version.url });
    mostrarError(traducir('No se pudo descargar el archivo'));
  };
}
