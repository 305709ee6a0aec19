import type { CSSProperties, ReactNode } from 'react';
import type { WorkspaceRecord } from '../../../records/workspace';
import { classes } from '../../../ui/classes';
import { LAYERS } from '../../../ui/layers';
import type { MarcoDeVentana } from '../../types';
import { MenuDeUsuario } from '../user/MenuDeUsuario';
import styles from './BarraSuperior.module.css';
import { BotonCompartidos } from './BotonCompartidos';
import { altoMinimo, despejeDerecho, despejeIzquierdo } from './despeje';
import { GrupoOmnibox } from './GrupoOmnibox';
import { Omnibox } from './Omnibox';
import { SelectorDeWorkspace } from './SelectorDeWorkspace';

export interface BarraSuperiorProps {
  marco: MarcoDeVentana;
  uiZoom: number;
  /** The section tabs, when they stand here and not in the rail. */
  children?: ReactNode;
  conRiel: boolean;
  /** The background around the framed sections of the rail layout. */
  fondoMarco: string | null;
  setCmdkOpen: (open: boolean) => void;
  onAbrirCompartidos?: () => void;
  onGrabar?: () => void;
  grabando?: boolean;
  onDictar?: () => void;
  workspaces: readonly WorkspaceRecord[];
  currentWorkspace: WorkspaceRecord | null;
  handleSelectWorkspace: (workspace: WorkspaceRecord) => void;
  /** Starts the wizard for a new workspace. */
  setOnboardingWorkspace: (wanted: boolean) => void;
  setWsFormMode: (mode: 'edit') => void;
  setWsFormOpen: (open: boolean) => void;
  setSettingsOpen: (open: boolean) => void;
}

/** The bar across the top of the workspace screen, and its title bar in a window of its own. */
export function BarraSuperior({
  marco,
  uiZoom,
  children,
  conRiel,
  fondoMarco,
  ...bar
}: BarraSuperiorProps) {
  const { isWCO, esVarianteSinMarco, controlesEnLaBarra } = marco;
  const style: CSSProperties & Record<`--${string}`, string> = {
    zIndex: LAYERS.topBar,
    minHeight: altoMinimo(marco),
    paddingLeft: despejeIzquierdo(marco),
    paddingRight: despejeDerecho(marco),
    background: fondoMarco ?? undefined,
    // The window's controls don't grow with the interface.
    zoom: controlesEnLaBarra && uiZoom !== 1 ? 1 / uiZoom : undefined,
  };
  return (
    <header
      className={classes(
        styles.bar,
        conRiel && styles.withRail,
        !fondoMarco && styles.bordered,
        !isWCO && !esVarianteSinMarco && styles.belowSafeArea,
        (isWCO || esVarianteSinMarco) && styles.draggable,
        marco.anularDespejeDelShell && 'qv-nav-clearance',
      )}
      data-drag-region={esVarianteSinMarco || undefined}
      style={style}
    >
      {children}
      <div className={styles.spacer} />
      <div className={styles.centre}>
        <Omnibox conRiel={conRiel} onAbrir={() => bar.setCmdkOpen(true)} />
        {(bar.onGrabar || bar.onDictar) && (
          <GrupoOmnibox
            conRiel={conRiel}
            onGrabar={bar.onGrabar}
            grabando={bar.grabando}
            onDictar={bar.onDictar}
          />
        )}
      </div>
      <div className={styles.right}>
        {conRiel && bar.onAbrirCompartidos && (
          <BotonCompartidos fondoMarco={fondoMarco} onAbrir={bar.onAbrirCompartidos} />
        )}
        <SelectorDeWorkspace
          workspaces={bar.workspaces}
          currentWorkspace={bar.currentWorkspace}
          onSelect={bar.handleSelectWorkspace}
          onCreate={() => bar.setOnboardingWorkspace(true)}
          onEdit={() => {
            bar.setWsFormMode('edit');
            bar.setWsFormOpen(true);
          }}
          conLugar={conRiel}
          alignRight
        />
        {!conRiel && (
          <>
            <span className={styles.divider} />
            <MenuDeUsuario onSettingsOpen={() => bar.setSettingsOpen(true)} />
          </>
        )}
      </div>
    </header>
  );
}
