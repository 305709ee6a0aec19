import { useQuery } from '@tanstack/react-query';
import { getDocumentsWithin } from '../../backend/calls/documents';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { TipoDeItem } from '../../items/folder';
import { afterRemoval } from '../../items/removal';
import { documentTree } from '../../records/documentTree';
import { ConfirmarAccionModal } from '../../ui/kit';
import { useDocsActions, useDocsHost, useDocsLists } from '../contexts';
import type { ItemToOpen } from '../items';

const TITLES: Record<TipoDeItem, () => string> = {
  document: () => traducir('Eliminar documento'),
  recap: () => traducir('Eliminar recap'),
  canvas: () => traducir('Eliminar canvas'),
  clip: () => traducir('Eliminar clip'),
  file: () => traducir('Eliminar adjunto'),
  artifact: () => traducir('Eliminar artefacto'),
};

interface ConfirmRemovalProps {
  items: readonly ItemToOpen[];
  onClose: () => void;
}

/** Asks before one item is deleted, or several. */
export function ConfirmRemoval({ items, onClose }: ConfirmRemovalProps) {
  const { remove } = useDocsActions();
  const [first] = items;
  const below = useCountBelow(items.length === 1 ? first : undefined);
  if (!first) return null;
  const one = {
    title: TITLES[first.type](),
    message: afterRemoval(first.type),
    itemName: first.name || traducir('Sin título'),
    childCount: below,
    childLabel: traducir('documentos hijos'),
  };
  const several = {
    title: traducir('Eliminar elementos'),
    message: traducir('Documentos, canvas y recaps van a la papelera (los adjuntos se borran).'),
    itemName: traducir('{{n}} elementos', { n: items.length }),
  };
  return (
    <ConfirmarAccionModal
      isOpen
      {...(items.length === 1 ? one : several)}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        void remove(items);
      }}
    />
  );
}

/** How many documents go with one, as the server has it now: colleagues may have put some in. */
function useCountBelow(item: ItemToOpen | undefined): number {
  const { workspaceId } = useDocsHost();
  const { documents } = useDocsLists();
  const { getToken } = useAuth();
  const listed = documents.find(({ id }) => item?.type === 'document' && id === item.id);
  const { data } = useQuery({
    queryKey: ['documents below', listed?.id],
    queryFn: () => getDocumentsWithin(workspaceId, Number(listed?.id), getToken()),
    enabled: listed !== undefined && !listed.shared,
    staleTime: 0,
    gcTime: 0,
  });
  if (!listed) return 0;
  return (data?.length ?? documentTree(documents).subtree(listed.id).size) - 1;
}
