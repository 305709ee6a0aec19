import { MoveItemDialog } from '../../items/folder';
import { type Parent, useDocsActions, useDocsLists } from '../contexts';
import type { ItemToOpen } from '../items';

interface DocsMoveDialogProps {
  item: ItemToOpen;
  /** Where it lies now. */
  parent: Parent;
  onClose: () => void;
}

/** Files an item in another document. */
export function DocsMoveDialog({ item, parent, onClose }: DocsMoveDialogProps) {
  const { documents } = useDocsLists();
  const { place, expand } = useDocsActions();
  return (
    <MoveItemDialog
      item={{ ...item, name: item.name ?? '', parent_document_id: parent }}
      documents={documents}
      onClose={onClose}
      onMover={(id) => {
        onClose();
        const into = id === null ? null : Number(id);
        expand(into);
        void place(item, into);
      }}
    />
  );
}
