/*
 * Builds the question asked before a removal and, once confirmed, hands the items to the remove
 * action. A single item gets wording for its type, its own name and, for a folder, the number of
 * folders below it. Any other number gets the wording for several folders. The deletion itself
 * happens in the actions taken from the context.
 */
import { traducir } from '../../i18n';
import type { TipoDeItem } from '../../items/folder';
import { afterRemoval } from '../../items/removal';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import { ConfirmarAccionModal } from '../../ui/kit';
import { useFilesActions } from '../contexts';
import { type FilesItem, nameOf } from '../items/items';

/**
 * Functions rather than strings, so each title is translated when the dialog is drawn and not when
 * the module loads.
 */
const TITLES: Record<TipoDeItem, () => string> = {
  document: () => traducir('Eliminar carpeta'),
  recap: () => traducir('Eliminar recap'),
  canvas: () => traducir('Eliminar canvas'),
  clip: () => traducir('Eliminar clip'),
  file: () => traducir('Eliminar archivo'),
  artifact: () => traducir('Eliminar artefacto'),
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
  // With no items there is nothing to ask, and the lines below need a first one.
  if (!first) return null;
  // The subtree includes the folder itself, hence the minus one: a subtree of 3 gives a childCount
  // of 2.
  const one = {
    title: TITLES[first.type](),
    message: afterRemoval(first.type),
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
        // The dialog closes and the selection is cleared before the removal starts, so neither
        // waits for it.
        onClose();
        choose(null);
        remove(items);
      }}
    />
  );
}
