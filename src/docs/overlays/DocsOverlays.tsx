import { ConfirmRemoval } from '../../items/ConfirmRemoval';
import { useSeenTrees } from '../../items/seen';
import { TrashDialog } from '../../ui/kit';
import { useIsPageOpen } from '../../ui/useIsPageOpen';
import { type DocsOverlay, useDocsActions, useDocsHost, useDocsLists } from '../contexts';
import { FromFileModal } from '../making/fromFiles/FromFileModal';
import { LooseFilesDialog } from '../making/LooseFilesDialog';
import { WhereToCreateDialog } from '../making/WhereToCreateDialog';
import { DocsContentSearch } from '../search/DocsContentSearch';
import { DocsMoveDialog } from './DocsMoveDialog';

/** The one thing that lies over the section. */
export function DocsOverlays({ overlay }: { overlay: DocsOverlay | null }) {
  const { workspaceId, canWrite } = useDocsHost();
  const { documents } = useDocsLists();
  const { show, remove } = useDocsActions();
  const close = () => show(null);
  // Whoever makes something presses Enter at once: who would see it is known by then.
  useSeenTrees(useIsPageOpen() && canWrite ? workspaceId : null);
  switch (overlay?.what) {
    case 'create':
      return <WhereToCreateDialog {...overlay} onClose={close} />;
    case 'remove':
      return (
        <ConfirmRemoval
          workspaceId={workspaceId}
          documents={documents}
          items={overlay.items}
          onConfirm={() => void remove(overlay.items)}
          onClose={close}
        />
      );
    case 'move':
      return <DocsMoveDialog {...overlay} onClose={close} />;
    case 'files':
      return <FromFileModal {...overlay} onClose={close} />;
    case 'loose':
      return <LooseFilesDialog {...overlay} onClose={close} />;
    case 'search':
      return <DocsContentSearch onClose={close} />;
    case 'trash':
      return <TrashDialog isOpen mayWrite={canWrite} workspaceId={workspaceId} onClose={close} />;
    default:
      return null;
  }
}
