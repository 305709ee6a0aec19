import type { ReactNode } from 'react';
import type { WorkspaceRecord } from '../../../records/workspace';
import { useAbrirTeams } from '../../../sharing/center/useAbrirTeams';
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
  setWsFormOpen: (open: boolean) => void;
  setSettingsOpen: (open: boolean) => void;
}

/** The bar across the top of the workspace screen, which is the title bar of a window without one. */
export function BarraSuperior({
  marco,
  uiZoom,
  children,
  conRiel,
  fondoMarco,
  setCmdkOpen,
  onAbrirCompartidos,
  onGrabar,
  grabando,
  onDictar,
  workspaces,
  currentWorkspace,
  handleSelectWorkspace,
  setOnboardingWorkspace,
  setWsFormOpen,
  setSettingsOpen,
}: BarraSuperiorProps) {
  const centroDeCompartidos = useAbrirTeams();
  const esTitulo = marco.isWCO || marco.esVarianteSinMarco;
  return (
    <header
      className={classes(
        styles.bar,
        esTitulo ? styles.titleBar : styles.belowSafeArea,
        !fondoMarco && styles.bordered,
        marco.anularDespejeDelShell && 'qv-nav-clearance',
      )}
      data-drag-region={marco.esVarianteSinMarco || undefined}
      style={{
        zIndex: LAYERS.topBar,
        background: fondoMarco ?? undefined,
        // The window's controls don't grow with the interface, so what stands beside them doesn't.
        zoom: marco.controlesEnLaBarra && uiZoom !== 1 ? 1 / uiZoom : undefined,
      }}
    >
      <div
        className={styles.row}
        data-riel={conRiel || undefined}
        style={{
          minHeight: altoMinimo(marco),
          paddingLeft: despejeIzquierdo(marco),
          paddingRight: despejeDerecho(marco),
        }}
      >
        {children}
        <div className={styles.centre}>
          <Omnibox conRiel={conRiel} onAbrir={() => setCmdkOpen(true)} />
          {(onGrabar || onDictar) && (
            <GrupoOmnibox
              conRiel={conRiel}
              onGrabar={onGrabar}
              grabando={grabando}
              onDictar={onDictar}
            />
          )}
        </div>
        <div className={styles.right}>
          {onAbrirCompartidos && (
            <BotonCompartidos
              fondoMarco={fondoMarco}
              soloConPunto={!conRiel}
              onAbrir={onAbrirCompartidos}
            />
          )}
          <SelectorDeWorkspace
            workspaces={workspaces}
            currentWorkspace={currentWorkspace}
            onSelect={handleSelectWorkspace}
            onCreate={() => setOnboardingWorkspace(true)}
            onEdit={() => setWsFormOpen(true)}
            conLugar={conRiel}
            alignRight
          />
          {centroDeCompartidos}
          {!conRiel && (
            <>
              <span className={styles.divider} />
              <MenuDeUsuario onSettingsOpen={() => setSettingsOpen(true)} />
            </>
          )}
        </div>
      </div>
    </header>
  );
}
