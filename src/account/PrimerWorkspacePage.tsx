import { useNavigate } from 'react-router';
import { useWorkspace } from '../backend/workspace';
import { traducir } from '../i18n';
import { removeKey, writeText } from '../platform/storage';
import { Button } from '../ui/Button';
import { LAYERS } from '../ui/layers';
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
  const { loadUserWorkspaces } = useWorkspace();
  const goToWorkspace = () => navigate(WORKSPACE, { replace: true });

  async function finish(cierre?: CierreDeAlta) {
    if (cierre?.tour) writeText('qv_offer_tour', 'start');
    else if (cierre) removeKey('qv_offer_tour');
    // Only now: as soon as the list holds the workspace, its screen takes this page's place.
    if (!ensayo) await loadUserWorkspaces({ silencioso: true });
    goToWorkspace();
  }

  return (
    <div className={styles.page}>
      <Welcome
        titulo="Welcome to Quorvanelle"
        linea="Your personal knowledge workspace, simplified."
        puntos={[
          ['🚀', 'Create your first workspace to get started'],
          ['💡', 'Organize thoughts, ideas, and knowledge'],
          ['🌟', 'Share documents and canvases with whoever you want'],
        ]}
      />
      <AsistenteDeAlta
        isOnboardingMode
        ensayo={ensayo}
        onCreated={() => !ensayo && removeKey('selectedWorkspaceId')}
        onClose={finish}
      />
      {ensayo && (
        <p className={styles.rehearsal} style={{ zIndex: LAYERS.rehearsalPill }}>
          {traducir('Ensayo de usuario nuevo · no se guarda nada')}
          <Button size="sm" onClick={goToWorkspace}>
            {traducir('Salir')}
          </Button>
        </p>
      )}
    </div>
  );
}
