import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { VoiceEnrollmentPortal } from '../../capture/voice';
import { lazyDialog } from '../../ui/lazyWithReload';
import { DictadoDeLaBarra } from '../dictation';
import { PaletaDeComandos } from '../palette';
import { AltaDeWorkspace } from './AltaDeWorkspace';
import { EliminarWorkspace } from './EliminarWorkspace';
import { elegirDeLaPaleta } from './elegirDeLaPaleta';
import { PosponerAviso } from './PosponerAviso';
import type { Pantalla } from './usePantalla';

const AccountSettingsModal = lazyDialog(
  'AccountSettingsModal',
  () => import('../../settings/AccountSettingsModal'),
);
const WorkspaceSettingsModal = lazyDialog(
  'WorkspaceSettingsModal',
  () => import('../../settings/WorkspaceSettingsModal'),
);
const EliminarCuentaModal = lazyDialog(
  'EliminarCuentaModal',
  () => import('../../account/deletion/EliminarCuentaModal'),
);
const PresentacionAppDeEscritorio = lazyDialog(
  'PresentacionAppDeEscritorio',
  () => import('../../capture/recorder'),
);
const SharedModal = lazyDialog('SharedModal', () => import('../../sharing/manager/SharedModal'));

/** What opens over the sections. */
export function Dialogos({ pantalla }: { pantalla: Pantalla }) {
  const { workspace, workspaceId, dialogos } = pantalla;
  const { loadUserWorkspaces, loadWorkspaceData } = useWorkspace();
  const { getToken } = useAuth();
  const { abiertos, mostrar, cerrar } = dialogos;

  async function workspaceGuardado(id: string) {
    cerrar('ajustes');
    await loadUserWorkspaces({ silencioso: true });
    await loadWorkspaceData(id);
  }

  return (
    <>
      <PaletaDeComandos
        open={Boolean(abiertos.paleta)}
        onClose={() => cerrar('paleta')}
        onSelect={(fila) => {
          dialogos.cerrarTodos();
          elegirDeLaPaleta(fila, pantalla);
        }}
      />
      {abiertos.posponer && workspaceId && (
        <PosponerAviso
          workspaceId={workspaceId}
          aviso={abiertos.posponer}
          onCerrar={() => cerrar('posponer')}
        />
      )}
      <AccountSettingsModal
        open={Boolean(abiertos.cuenta)}
        initialTab={abiertos.cuenta?.tab}
        autoVincular={abiertos.cuenta?.autoVincular}
        onClose={() => cerrar('cuenta')}
        onRequestDeleteAccount={() => {
          cerrar('cuenta');
          mostrar('eliminarCuenta', true);
        }}
      />
      <EliminarCuentaModal
        open={Boolean(abiertos.eliminarCuenta)}
        onClose={() => cerrar('eliminarCuenta')}
      />
      {abiertos.ajustes && workspace && (
        <WorkspaceSettingsModal
          key={`${workspace.id} ${abiertos.ajustes.tab} ${abiertos.ajustes.view}`}
          workspace={workspace}
          initialTab={abiertos.ajustes.tab}
          initialView={abiertos.ajustes.view}
          onSuccess={() => void workspaceGuardado(workspace.id)}
          onClose={() => cerrar('ajustes')}
          onRequestDelete={(doomed) => {
            cerrar('ajustes');
            mostrar('eliminarWorkspace', doomed);
          }}
        />
      )}
      <EliminarWorkspace
        workspace={abiertos.eliminarWorkspace}
        onClose={() => cerrar('eliminarWorkspace')}
      />
      <AltaDeWorkspace
        pedida={Boolean(abiertos.alta)}
        workspaceId={workspaceId}
        onClose={() => cerrar('alta')}
      />
      {abiertos.compartidos && (
        <SharedModal
          isOpen
          tabInicial="withme"
          workspaceId={workspaceId}
          onClose={() => cerrar('compartidos')}
        />
      )}
      <PresentacionAppDeEscritorio
        open={Boolean(abiertos.presentacion)}
        onClose={() => cerrar('presentacion')}
      />
      <VoiceEnrollmentPortal
        open={Boolean(abiertos.miVoz)}
        onClose={() => cerrar('miVoz')}
        getToken={getToken}
      />
      {abiertos.dictado && workspaceId && (
        <DictadoDeLaBarra
          key={workspaceId}
          workspaceId={workspaceId}
          crear={pantalla.creacion.crear}
          abrir={pantalla.abrir}
          onClose={() => cerrar('dictado')}
        />
      )}
    </>
  );
}
