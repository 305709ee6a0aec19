import { type ReactNode, useState } from 'react';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { isPhone } from '../../platform/detect';
import { puede } from '../../records/roles';
import { useCmdHeld } from '../../ui/CmdHeld';
import { classes } from '../../ui/classes';
import { fondoDeSuperficie } from '../../ui/colours';
import { useTheme } from '../../ui/theme';
import {
  AvisosDelWorkspace,
  BarraSuperior,
  MenuDeUsuario,
  PestaniasDeSecciones,
  RielConReunionAhora,
  useMarcoDeVentana,
} from '../chrome';
import { hayAlgoAbierto, vistaActual } from '../navigation/place';
import { useAvisosDelWorkspace } from '../notices';
import { PhoneFilters, PhoneTabBar } from '../phone/PhoneTabs';
import { QuickActions } from '../phone/QuickActions';
import type { MenusAlPasar, NavegacionProps } from '../types';
import styles from './Marco.module.css';
import { accionesRapidas } from './useIntenciones';
import type { Pantalla } from './usePantalla';
import { useVeWorkstreams } from './useServicios';

interface MarcoProps {
  pantalla: Pantalla;
  menus: MenusAlPasar;
  /** The sections. */
  children: ReactNode;
}

/**
 * The bars around the sections: the top bar with the tabs, or with a rail at the left. A phone has the tabs
 * at its lower edge, and what is open there has all the room.
 */
export function Marco({ pantalla, menus, children }: MarcoProps) {
  const { workspace, workspaceId, grabador, dialogos, lugar } = pantalla;
  const { userWorkspaces, switchWorkspace } = useWorkspace();
  const { token } = useAuth();
  const { theme, isDark, uiZoom, navegacion: posicion } = useTheme();
  const navegacion = useNavegacionDeBarras(pantalla, menus);
  const avisos = useAvisosDelWorkspace({
    selectedWorkspaceId: workspaceId,
    warnings: workspace?.settings.warnings,
    token,
  });

  // A device that is turned is still the same one.
  const [enTelefono] = useState(isPhone);
  const conPestanias = enTelefono && !hayAlgoAbierto(lugar);
  const conRiel = posicion === 'izquierda' && !enTelefono;
  // What a reader recorded could be saved nowhere.
  const puedeEscribir = !workspace || puede(workspace.role, 'write');
  const puedeGrabar = grabador.grabando || puedeEscribir;
  const fondo = conRiel ? fondoDeSuperficie(theme, isDark) : null;
  const abrirCuenta = () => dialogos.abrirCuenta();
  return (
    <div
      className={classes(
        'qv-shell',
        conRiel && 'qv-con-marco',
        enTelefono && 'qv-mobile',
        styles.shell,
      )}
      style={{ background: fondo ?? undefined }}
    >
      <BarraSuperior
        marco={useMarcoDeVentana(theme)}
        uiZoom={uiZoom}
        conRiel={conRiel}
        fondoMarco={fondo}
        setCmdkOpen={() => dialogos.mostrar('paleta', true)}
        onAbrirCompartidos={() => dialogos.mostrar('compartidos', true)}
        onGrabar={puedeGrabar ? () => grabador.grabar() : undefined}
        grabando={grabador.grabando}
        onDictar={() => dialogos.mostrar('dictado', true)}
        workspaces={userWorkspaces}
        currentWorkspace={workspace}
        handleSelectWorkspace={({ id }) => switchWorkspace(id)}
        setOnboardingWorkspace={() => dialogos.mostrar('alta', true)}
        setWsFormOpen={() => dialogos.mostrar('ajustes', { tab: 'general', view: null })}
        setSettingsOpen={abrirCuenta}
      >
        {!conRiel && !enTelefono && <PestaniasDeSecciones {...navegacion} />}
      </BarraSuperior>
      <AvisosDelWorkspace {...avisos} />
      {conPestanias && <PhoneFilters {...navegacion} />}
      <div className={styles.body}>
        {conRiel && (
          <RielConReunionAhora
            {...navegacion}
            workspaceId={workspaceId}
            puntos={grabador.grabando ? GRABANDO : undefined}
            fondo={fondo}
            pie={<MenuDeUsuario enRiel onSettingsOpen={abrirCuenta} />}
          />
        )}
        <main id="qv-main-content" className={styles.content}>
          {children}
        </main>
      </div>
      {enTelefono && (
        <QuickActions
          workspaceId={workspaceId}
          isShown={conPestanias && puedeEscribir}
          hacer={(action) => accionesRapidas(pantalla)[action](false)}
        />
      )}
      {conPestanias && <PhoneTabBar {...navegacion} />}
    </div>
  );
}

const GRABANDO = { transcriber: 'grabando' } as const;

function useNavegacionDeBarras(pantalla: Pantalla, menus: MenusAlPasar): NavegacionProps {
  const { lugar, abrir, flags, setPulseSubtab, setAtlasPedido } = pantalla;
  return {
    veWorkstreams: useVeWorkstreams(pantalla),
    activeTab: lugar.seccion,
    setActiveTab: abrir.seccion,
    pulseSubtab: lugar.pulseSubtab,
    setPulseSubtab,
    atlasVista: vistaActual(lugar),
    setAtlasPedido,
    flags,
    cmdHeld: useCmdHeld().cmdHeld,
    menus,
  };
}
