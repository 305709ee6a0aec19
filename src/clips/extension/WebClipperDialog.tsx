/*
 * Puts the pairing with the browser extension and the mail address of one workspace into a single
 * dialog. Both parts get the same id, taken from the props or else from the selected workspace.
 */
import { Puzzle } from 'lucide-react';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { MarcoDeModal } from '../../ui/kit';
import { ClipMailAddress } from './ClipMailAddress';
import { Pairing } from './Pairing';

interface WebClipperDialogProps {
  isOpen: boolean;
  onClose: () => void;
  /** Without it, the workspace that is open. */
  workspaceId?: string;
  workspaceName?: string;
}

/** How pages and mail get into the clips of a workspace from outside. */
export function WebClipperDialog({ isOpen, onClose, ...given }: WebClipperDialogProps) {
  const { selectedWorkspaceId, userWorkspaces } = useWorkspace();
  const id = given.workspaceId ?? selectedWorkspaceId ?? '';
  // Looked up by the id settled above, so a caller that gives only an id still gets the matching
  // name.
  const name = given.workspaceName ?? userWorkspaces.find((each) => each.id === id)?.name ?? '';
  // Comes after the hook, which React needs on every render. Closing unmounts both parts and so
  // ends the search for the extension.
  if (!isOpen) return null;
  return (
    <MarcoDeModal
      conCruz
      Icono={Puzzle}
      titulo="Web Clipper"
      bajada={traducir(
        'Guardá cualquier página en Quorvanelle con un clic, desde la barra del navegador.',
      )}
      onCerrar={onClose}
    >
      <Pairing workspace={{ id, name }} />
      <ClipMailAddress workspaceId={id} />
    </MarcoDeModal>
  );
}
