import { useEffect, useRef, useState } from 'react';
import { updateWorkspace } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { useWorkspace } from '../../backend/workspace';
import type { WorkspaceRecord } from '../../records/workspace';
import { AsistenteDeAlta, type CierreDeAlta } from '.';
import { esAltaNueva } from './freshWorkspace';

const TOUR_AFTER_MS = 900;

/** Offers the set-up, once, over the only workspace of a person who hasn't used it yet. */
export function Alta({ workspaceId }: { workspaceId: string }) {
  const { getToken } = useAuth();
  const { userWorkspaces, workspaceData, patchWorkspaceSettings, loadUserWorkspaces } =
    useWorkspace();
  const [existente, setExistente] = useState<WorkspaceRecord | null>(null);
  const offered = useRef(new Set<string>());
  const renamed = useRef(false);

  useEffect(() => {
    if (existente || offered.current.has(workspaceId)) return;
    const workspace = userWorkspaces.find(({ id }) => id === workspaceId);
    if (!workspace || !esAltaNueva(workspace, workspaceData, Date.now(), userWorkspaces.length)) {
      return;
    }
    offered.current.add(workspaceId);
    setExistente(workspace);
  }, [existente, workspaceId, userWorkspaces, workspaceData]);

  async function close(id: string, cierre?: CierreDeAlta) {
    setExistente(null);
    const settings = { alta_app: new Date().toISOString() };
    patchWorkspaceSettings(id, settings);
    if (cierre?.tour) setTimeout(() => sendWindowEvent('qv:start-onboarding-tour'), TOUR_AFTER_MS);
    await updateWorkspace(id, { settings }, getToken()).catch((error) =>
      console.warn('[Alta] no se pudo guardar la marca:', error.message),
    );
    if (!renamed.current) return;
    renamed.current = false;
    await loadUserWorkspaces({ silencioso: true });
  }

  if (!existente) return null;
  return (
    <AsistenteDeAlta
      isOnboardingMode
      existente={existente}
      onActualizado={() => {
        renamed.current = true;
      }}
      onClose={(cierre) => void close(existente.id, cierre)}
    />
  );
}
