/*
 * Returns a function that sends each kind of folder item to its own view through the host. Five
 * kinds go there directly by id; for a file the host wants the record itself, so that is fetched
 * first and navigation waits for the answer.
 */
import { useMutation } from '@tanstack/react-query';
import { getFile } from '../../../backend/calls/files';
import type { RowId } from '../../../backend/events';
import { useAuth } from '../../../backend/session';
import { traducir } from '../../../i18n';
import { mostrarError } from '../../../ui/kit';
import { textoDeError } from '../../../ui/textoDeError';
import { useAtlasHost } from '../../contexts';
import type { KindedItem } from '../folder';

/** Opens something of a folder where it lives. */
export function useOpenItem(): (item: KindedItem) => void {
  const host = useAtlasHost();
  const { getToken } = useAuth();
  const { mutate: findFile } = useMutation({
    // The token is read when the request runs, not when the hook renders.
    mutationFn: (id: RowId) => getFile(host.workspaceId, id, getToken()),
  });
  return ({ tipo, id }) => {
    switch (tipo) {
      case 'docs':
        return host.onNavigateToDocument(id);
      case 'recaps':
        return host.onNavigateToRecap(id);
      case 'canvas':
        return host.onNavigateToCanvas(id);
      case 'clips':
        return host.onNavigateToClip(id);
      case 'artefactos':
        return host.onNavigateToArtifact(id);
      case 'archivos':
        // Whoever has left the atlas meanwhile stays where they are.
        findFile(id, {
          // Callbacks given to `mutate`, unlike those given to useMutation, are skipped once the
          // component has unmounted. If two files are clicked in a row, only the last one's
          // callbacks run.
          onSuccess(file) {
            if (file) host.onNavigateToFile(file);
            else mostrarError(traducir('No existe o ya no está.'));
          },
          onError: (error) =>
            mostrarError(textoDeError(error, traducir('No se pudo abrir el archivo.'))),
        });
    }
  };
}
