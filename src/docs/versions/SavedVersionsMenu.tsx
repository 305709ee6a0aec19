import { useQuery } from '@tanstack/react-query';
import { getDocumentBackups } from '../../backend/calls/documents';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { momentOf, type SavedVersion, shownVersions, timeSince } from './savedVersions';

interface SavedVersionsMenuProps {
  documentId: number;
  ancla: Ancla;
  onChoose: (version: SavedVersion) => void;
  onClose: () => void;
}

/** The earlier texts of a document. */
export function SavedVersionsMenu({
  documentId,
  ancla,
  onChoose,
  onClose,
}: SavedVersionsMenuProps) {
  const { getToken } = useAuth();
  const { data, isError } = useQuery({
    queryKey: ['document versions', documentId],
    queryFn: async () => shownVersions(await getDocumentBackups(documentId, getToken())),
    staleTime: 0,
    gcTime: 0,
  });
  const texto = () => {
    if (isError) return traducir('No pudimos leer las versiones.');
    if (!data) return traducir('Cargando…');
    return data.length > 0
      ? traducir('Versiones guardadas')
      : traducir('No hay backups disponibles');
  };
  return (
    <MenuDeOpciones
      forma="lista"
      ancla={ancla}
      etiqueta={traducir('Versiones guardadas')}
      aviso={{ texto: texto() }}
      acciones={data?.map((version) => ({
        key: version.slot,
        label: timeSince(version.saved_at),
        detalle: momentOf(version.saved_at),
        // The dialog takes the menu's place.
        mantenerAbierto: true,
        onClick: () => onChoose(version),
      }))}
      onCerrar={onClose}
    />
  );
}
