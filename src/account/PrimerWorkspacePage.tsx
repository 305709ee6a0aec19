import { useRef } from 'react';
import { useNavigate } from 'react-router';
import { useWorkspace } from '../backend/workspace';
import { traducir } from '../i18n';
import { removeKey, writeText } from '../platform/storage';
import type { WorkspaceRecord } from '../records/workspace';
import { WORKSPACE } from './destination';
import { Welcome } from './entry/Welcome';
import { AsistenteDeAlta, type CierreDeAlta } from './onboarding/AsistenteDeAlta';
import styles from './PrimerWorkspacePage.module.css';

interface PrimerWorkspaceProps {
  /** An administrator walks through it on an account of their own; nothing is saved. */
  ensayo?: { workspaceId: string };
}

/** What a signed-in person without any workspace sees: the set-up, over a short welcome. */
export function PrimerWorkspacePage({ ensayo }: PrimerWorkspaceProps) {
  const navigate = useNavigate();
  const { addWorkspaceToList, switchWorkspace, loadUserWorkspaces } = useWorkspace();
  const creado = useRef<WorkspaceRecord>(null);
  const goToWorkspace = () => navigate(WORKSPACE, { replace: true });

  function finish(cierre?: CierreDeAlta) {
    if (cierre?.tour) writeText('qv_offer_tour', 'start');
    else if (cierre) removeKey('qv_offer_tour');
    // Only now: as soon as the list holds the workspace, its screen takes this page's place.
    if (creado.current && !ensayo) {
      addWorkspaceToList(creado.current);
      switchWorkspace(creado.current.id);
      void loadUserWorkspaces({ silencioso: true });
    }
    goToWorkspace();
  }

  return (
    <div className={styles.page}>
      <Welcome
        titulo={traducir('Te damos la bienvenida a Quorvanelle')}
        linea={traducir('Tu espacio de conocimiento personal, más simple.')}
        puntos={[
          ['🚀', traducir('Creá tu primer workspace para empezar')],
          ['💡', traducir('Ordená pensamientos, ideas y conocimiento')],
          [
            '🌟',
            traducir('Compartí documentos, con los canvas que tengan dentro, con quien quieras'),
          ],
        ]}
      />
      <AsistenteDeAlta
        isOnboardingMode
        ensayo={ensayo}
        onCreated={(workspace) => {
          creado.current = workspace;
        }}
        onClose={finish}
      />
    </div>
  );
}
