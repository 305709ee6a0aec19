import { traducir } from '../../i18n';
import type { TipoDeItem } from '../../items/folder';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { ConfirmarAccionModal } from '../../ui/kit';
import { useFilesActions } from '../contexts';
import { type FilesItem, nameOf } from '../items/items';

const TO_TRASH = () => traducir('Se moverá a la papelera. Podés restaurarlo después.');
const FOR_GOOD = () => traducir('Esta acción no se puede deshacer.');

const TEXTS: Record<TipoDeItem, { title: () => string; message: () => string }> = {
  document: { title: () => traducir('Eliminar carpeta'), message: TO_TRASH },
  recap: { title: () => traducir('Eliminar recap'), message: TO_TRASH },
  canvas: { title: () => traducir('Eliminar canvas'), message: TO_TRASH },
  clip: { title: () => traducir('Eliminar clip'), message: TO_TRASH },
  file: { title: () => traducir('Eliminar archivo'), message: FOR_GOOD },
  artifact: { title: () => traducir('Eliminar artefacto'), message: FOR_GOOD },
};

interface ConfirmRemovalProps {
  items: readonly FilesItem[];
  folders: readonly Document[];
  onClose: () => void;
}

/** Asks before an item is deleted, or several folders. */
export function ConfirmRemoval({ items, folders, onClose }: ConfirmRemovalProps) {
  const { remove, choose } = useFilesActions();
  const [first] = items;
  if (!first) return null;
  const one = {
    title: TEXTS[first.type].title(),
    message: TEXTS[first.type].message(),
    itemName: nameOf(first) || traducir('Sin título'),
    ...(first.type === 'document' && {
      childCount: documentTree(folders).subtree(first.record.id).size - 1,
      childLabel: traducir('subcarpetas hijas'),
    }),
  };
  const several = {
    title: traducir('Eliminar carpetas'),
    message: traducir('Se moverán a la papelera. Podés restaurarlas después.'),
    itemName: traducir('{{n}} carpetas seleccionadas', { n: items.length }),
  };
  return (
    <ConfirmarAccionModal
      isOpen
      {...(items.length === 1 ? one : several)}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        choose(null);
        remove(items);
      }}
    />
  );
}
