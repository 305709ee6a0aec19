import { FILES, useRows } from '../../../backend/lists';
import { traducir } from '../../../i18n';
import { mostrarError } from '../../../ui/kit';
import { useAtlasHost } from '../../contexts';
import type { KindedItem } from '../folder';

/** Opens something of a folder where it lives. */
export function useOpenItem(): (item: KindedItem) => void {
  const host = useAtlasHost();
  const { rows: files } = useRows(FILES, host.workspaceId);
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
      case 'archivos': {
        const file = files.find((one) => String(one.id) === String(id));
        if (file) host.onNavigateToFile(file);
        else mostrarError(traducir('No existe o ya no está.'));
      }
    }
  };
}
