import { useQuery } from '@tanstack/react-query';
import { getDocumentsWithin } from '../backend/calls/documents';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import type { Document } from '../records/document';
import { documentTree } from '../records/documentTree';
import { ConfirmarAccionModal } from '../ui/kit';
import type { TipoDeItem } from './folder';

interface Removed {
  type: TipoDeItem;
  id: number | string;
  name?: string;
}

interface ConfirmRemovalProps {
  workspaceId: string;
  items: readonly Removed[];
  /** What lies in one of these goes with it. */
  documents: readonly Document[];
  /** A section in which documents are there for what lies in them calls them so. */
  areFolders?: boolean;
  onConfirm: () => void;
  onClose: () => void;
}

/** Asks before one item is deleted, or several. */
export function ConfirmRemoval({
  workspaceId,
  items,
  documents,
  areFolders = false,
  onConfirm,
  onClose,
}: ConfirmRemovalProps) {
  const [first, ...others] = items;
  const isAlone = others.length === 0;
  const listed = documents.find(({ id }) => first?.type === 'document' && id === first.id);
  const childCount = useCountBelow(workspaceId, isAlone ? listed : undefined, documents);
  if (!first) return null;
  const words = areFolders ? ofFolders(items.length) : ofItems(items.length);
  const one = {
    title: words[first.type],
    message: afterRemoval(first.type),
    itemName: first.name || traducir('Sin título'),
    childCount,
    childLabel: childCount === 1 ? words.oneBelow : words.below,
  };
  return (
    <ConfirmarAccionModal
      isOpen
      {...(isAlone ? one : words.several)}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        onConfirm();
      }}
    />
  );
}

const ofItems = (n: number) => ({
  document: traducir('Eliminar documento'),
  recap: traducir('Eliminar recap'),
  canvas: traducir('Eliminar canvas'),
  clip: traducir('Eliminar clip'),
  file: traducir('Eliminar adjunto'),
  artifact: traducir('Eliminar artefacto'),
  oneBelow: traducir('documento hijo'),
  below: traducir('documentos hijos'),
  several: {
    title: traducir('Eliminar elementos'),
    message: traducir('Documentos, canvas y recaps van a la papelera (los adjuntos se borran).'),
    itemName: traducir('{{n}} elementos', { n }),
  },
});

const ofFolders = (n: number) => ({
  ...ofItems(n),
  document: traducir('Eliminar carpeta'),
  file: traducir('Eliminar archivo'),
  oneBelow: traducir('subcarpeta hija'),
  below: traducir('subcarpetas hijas'),
  several: {
    title: traducir('Eliminar carpetas'),
    message: traducir('Se moverán a la papelera. Podés restaurarlas después.'),
    itemName: traducir('{{n}} carpetas seleccionadas', { n }),
  },
});

const afterRemoval = (type: TipoDeItem): string =>
  type === 'file' || type === 'artifact'
    ? traducir('Esta acción no se puede deshacer.')
    : traducir('Se moverá a la papelera. Podés restaurarlo después.');

/** How many documents go with one, as the server has it now: colleagues may have put some in. */
function useCountBelow(
  workspaceId: string,
  document: Document | undefined,
  documents: readonly Document[],
): number {
  const { getToken } = useAuth();
  const { data } = useQuery({
    queryKey: ['documents below', document?.id],
    queryFn: () => getDocumentsWithin(workspaceId, Number(document?.id), getToken()),
    enabled: document !== undefined && !document.shared,
    staleTime: 0,
    gcTime: 0,
  });
  if (!document) return 0;
  return (data?.length ?? documentTree(documents).subtree(document.id).size) - 1;
}
