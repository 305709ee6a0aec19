/*
 * Offers the actions for one folder of the tree and passes them to the shared menu component.
 * Opening is there for everyone, while the rest needs write permission. Creation and removal go on
 * to another overlay, so they are put off until the menu has closed; the item menu borrows the
 * same helper for that.
 */
import { FolderPlus, Pencil, SquareArrowOutUpRight } from 'lucide-react';
import { traducir } from '../../i18n';
import { itemEliminar } from '../../items/menu';
import type { Document } from '../../records/document';
import { MenuDeOpciones } from '../../ui/kit';
import { type At, useFilesActions, useFilesHost } from '../contexts';
import { keyOf } from '../items/items';

/** What can be done with a folder of the tree. */
export function FolderMenu({ folder, at }: { folder: Document; at: At }) {
  const { canWrite, onNavigateToDoc } = useFilesHost();
  const { show, startRename } = useFilesActions();
  // The actions take tagged items, so the bare folder is wrapped as one.
  const item = { type: 'document', record: folder } as const;
  return (
    <MenuDeOpciones
      ancla={at}
      forma="lista"
      etiqueta={traducir('Opciones de la carpeta')}
      onCerrar={() => show(null)}
      acciones={[
        {
          label: traducir('Abrir en Docs'),
          Icono: SquareArrowOutUpRight,
          onClick: () => onNavigateToDoc(folder.id),
        },
        ...(canWrite
          ? [
              {
                label: traducir('Renombrar'),
                Icono: Pencil,
                // The prefix tells the tree's row from the card of the same document: "tree
                // document:5" doesn't match "document:5", so only one of them turns into a field.
                onClick: () => startRename(`tree ${keyOf(item)}`),
              },
              {
                label: traducir('Nueva subcarpeta'),
                Icono: FolderPlus,
                // The microtask runs after the current handler ends, so the menu's show(null)
                // can't wipe out the dialog opened here.
                onClick: () => afterwards(() => show({ what: 'newFolder', parent: folder.id })),
              },
              itemEliminar({
                alEliminar: () => afterwards(() => show({ what: 'remove', items: [item] })),
              }),
            ]
          : []),
      ]}
    />
  );
}

/** The menu that was pressed closes first, and takes itself away. */
export const afterwards = (act: () => void): void => queueMicrotask(act);
