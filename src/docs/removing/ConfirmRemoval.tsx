import { traducir } from '../../i18n';
import type { TipoDeItem } from '../../items/folder';
import { ConfirmarAccionModal } from '../../ui/kit';
import { useDocsActions, useDocsLists } from '../contexts';
import type { ItemToOpen } from '../items';
import { goneWith } from './goneWith';

const TO_TRASH = () => traducir('Se moverá a la papelera. Podés restaurarlo después.');
const FOR_GOOD = () => traducir('Esta acción no se puede deshacer.');

const TEXTS: Record<TipoDeItem, { title: () => string; message: () => string }> = {
  document: { title: () => traducir('Eliminar documento'), message: TO_TRASH },
  recap: { title: () => traducir('Eliminar recap'), message: TO_TRASH },
  canvas: { title: () => traducir('Eliminar canvas'), message: TO_TRASH },
  clip: { title: () => traducir('Eliminar clip'), message: TO_TRASH },
  file: { title: () => traducir('Eliminar adjunto'), message: FOR_GOOD },
  artifact: { title: () => traducir('Eliminar artefacto'), message: FOR_GOOD },
};

interface ConfirmRemovalProps {
  items: readonly ItemToOpen[];
  onClose: () => void;
}

/** Asks before one item is deleted, or several. */
export function ConfirmRemoval({ items, onClose }: ConfirmRemovalProps) {
  const { remove } = useDocsActions();
  const { documents } = useDocsLists();
  const [first] = items;
  if (!first) return null;
  const below = goneWith(items, documents).topmost.reduce((sum, { ids }) => sum + ids.size - 1, 0);
  const one = {
    title: TEXTS[first.type].title(),
    message: TEXTS[first.type].message(),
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
