import { useRef } from 'react';
import { AsistenteDeAlta, type CierreDeAlta } from '../../account/onboarding';
import { Alta } from '../../account/onboarding/Alta';
import { sendWindowEvent } from '../../backend/windowEvents';
import { useWorkspace } from '../../backend/workspace';
import type { WorkspaceRecord } from '../../records/workspace';

const TOUR_AFTER_MS = 900;

interface AltaDeWorkspaceProps {
  /** Somebody wants a new workspace. */
  pedida: boolean;
  workspaceId: string | null;
  onClose: () => void;
}

/** The wizard for a new workspace, and else the one that a fresh workspace is offered once. */
export function AltaDeWorkspace({ pedida, workspaceId, onClose }: AltaDeWorkspaceProps) {
  if (pedida) return <AltaPedida onClose={onClose} />;
  return workspaceId && <Alta workspaceId={workspaceId} />;
}

function AltaPedida({ onClose }: Pick<AltaDeWorkspaceProps, 'onClose'>) {
  const { addWorkspaceToList, switchWorkspace, loadUserWorkspaces } = useWorkspace();
  const creado = useRef(false);

  function alCrear(workspace: WorkspaceRecord) {
    creado.current = true;
    addWorkspaceToList(workspace);
    switchWorkspace(workspace.id);
  }

  function alCerrar({ tour }: CierreDeAlta = {}) {
    onClose();
    if (tour === false || (!tour && !creado.current)) return;
    const detail = tour ? {} : { offer: true as const };
    setTimeout(() => sendWindowEvent('qv:start-onboarding-tour', detail), TOUR_AFTER_MS);
  }

  return (
    <AsistenteDeAlta
      onCreated={alCrear}
      onActualizado={() => void loadUserWorkspaces({ silencioso: true })}
      onClose={alCerrar}
    />
  );
}
