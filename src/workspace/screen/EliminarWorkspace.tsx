import { useEffect, useRef } from 'react';
import { useNavigate } from 'react-router';
import { deleteWorkspace } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { WorkspaceRecord } from '../../records/workspace';
import { ConfirmarAccionModal } from '../../ui/kit';

interface EliminarWorkspaceProps {
  workspace: WorkspaceRecord | undefined;
  onClose: () => void;
}

export function EliminarWorkspace({ workspace, onClose }: EliminarWorkspaceProps) {
  const { getToken } = useAuth();
  const { userWorkspaces, selectedWorkspaceId, removeWorkspaceFromList, switchWorkspace } =
    useWorkspace();
  const navigate = useNavigate();
  // Another one may be selected while the server is at work.
  const latest = useRef({ userWorkspaces, selectedWorkspaceId });
  useEffect(() => {
    latest.current = { userWorkspaces, selectedWorkspaceId };
  });
  if (!workspace) return null;

  async function eliminar({ id }: WorkspaceRecord) {
    await deleteWorkspace(id, getToken());
    onClose();
    salir(id);
  }

  function salir(id: string) {
    const next = latest.current.userWorkspaces.find((left) => left.id !== id);
    if (latest.current.selectedWorkspaceId === id) switchWorkspace(next?.id ?? null);
    removeWorkspaceFromList(id);
    if (!next) void navigate('/workspace', { replace: true });
  }

  return (
    <ConfirmarAccionModal
      isOpen
      title={traducir('Eliminar workspace')}
      message={traducir(
        'Esta acción es permanente e irreversible. Se eliminarán todas las notas, tareas, etiquetas y datos del workspace.',
      )}
      confirmPhrase={workspace.name}
      primaryButtonLabel={traducir('Eliminar workspace')}
      onConfirm={() => eliminar(workspace)}
      onCancel={onClose}
    />
  );
}
