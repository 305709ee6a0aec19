/*
 * Draws the dialog or menu that the overlay state asks for, choosing by its "what" field. The
 * state lives in the screen above, and closing means showing null. Dialogs report back through
 * callbacks, which are turned here into the shared actions for moving and removing. The item menu
 * is mounted at all times, with null when it isn't the one open, because it also holds elements
 * that must outlast it.
 */
import { traducir } from '../../i18n';
import { ConfirmRemoval } from '../../items/ConfirmRemoval';
import { MoveItemDialog } from '../../items/folder';
import type { Document } from '../../records/document';
import { type FilesOverlay, useFilesActions, useFilesHost } from '../contexts';
import { folderOf, nameOf } from '../items/items';
import { FilesItemMenu } from './FilesItemMenu';
import { FolderMenu } from './FolderMenu';
import { NewFolderDialog } from './NewFolderDialog';
import { OpenChooser } from './OpenChooser';

/**
 * The folders serve the removal and move dialogs, which need the tree around an item as well as
 * the item.
 */
interface FilesOverlaysProps {
  overlay: FilesOverlay | null;
  folders: readonly Document[];
}

/** What lies over the section: one thing at a time. */
export function FilesOverlays({ overlay, folders }: FilesOverlaysProps) {
  const { workspaceId } = useFilesHost();
  const { show, move, remove, choose } = useFilesActions();
  const close = () => show(null);
  // What a menu opened by itself stays once the menu is gone.
  const menu = <FilesItemMenu menu={overlay?.what === 'menu' ? overlay : null} />;
  // Testing "what" also narrows the type, so each spread passes the fields of that one kind of
  // overlay.
  return (
    <>
      {menu}
      {overlay?.what === 'folderMenu' && <FolderMenu {...overlay} />}
      {overlay?.what === 'open' && <OpenChooser {...overlay} onClose={close} />}
      {overlay?.what === 'newFolder' && <NewFolderDialog {...overlay} onClose={close} />}
      {overlay?.what === 'remove' && (
        <ConfirmRemoval
          areFolders
          workspaceId={workspaceId}
          documents={folders}
          items={overlay.items.map((item) => ({
            type: item.type,
            id: item.record.id,
            name: nameOf(item),
          }))}
          onConfirm={() => {
            // The selection is cleared first, so it doesn't go on pointing at items that are being
            // removed.
            choose(null);
            remove(overlay.items);
          }}
          onClose={close}
        />
      )}
      {overlay?.what === 'move' && (
        <MoveItemDialog
          item={{
            id: overlay.item.record.id,
            type: overlay.item.type,
            name: nameOf(overlay.item) || traducir('Sin título'),
            parent_document_id: folderOf(overlay.item),
          }}
          documents={folders}
          onClose={close}
          onMover={(folder) => {
            // Closing comes first: the move may wait on the server, and the dialog doesn't stay
            // open for it.
            close();
            // Null means no folder and must skip the conversion: Number(null) is 0, which would
            // name a folder with id 0. Otherwise "12" becomes 12.
            move(overlay.item, folder === null ? null : Number(folder));
          }}
        />
      )}
    </>
  );
}
