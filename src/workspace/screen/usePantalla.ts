import { useQueryClient } from '@tanstack/react-query';
import { useCallback, useEffect, useEffectEvent } from 'react';
import { getFile } from '../../backend/calls/files';
import type { RowId } from '../../backend/events';
import { useFlags } from '../../backend/flags';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { isListed } from '../../items/changes/lists';
import { mostrarError } from '../../ui/kit';
import { vistaActual } from '../navigation/place';
import { useDireccion } from '../navigation/useDireccion';
import { type Caminos, useLugar } from '../navigation/useLugar';
import { useTrabajos } from '../notices';
import { useVistos } from '../palette';
import { useCreacionRapida } from './useCreacionRapida';
import { useDialogos } from './useDialogos';
import { useGrabador } from './useGrabador';
import { useLineasDelDia } from './useLineasDelDia';
import { useOtrosGrabando } from './useOtrosGrabando';
import { useSigueEn } from './useSigueEn';
import { useWorkspaceActual } from './useWorkspaceActual';

/** All that the screen knows and can do; its sections, bars and dialogs are told of it. */
export function usePantalla() {
  const workspace = useWorkspaceActual();
  const workspaceId = workspace?.id ?? null;
  const flags = useFlags();
  const dialogos = useDialogos();
  const navegacion = useNavegacion(workspaceId);
  const { lugar, abrir, setPulseSubtab } = navegacion;
  useVistos(workspaceId, lugar);
  const lineas = useLineasDelDia(workspaceId);
  const grabador = useGrabador(dialogos.presentarApp);
  const { active, recording, meetingId } = grabador.wsRec;
  return {
    workspace,
    workspaceId,
    flags,
    dialogos,
    ...navegacion,
    abrirArchivoDe: useArchivoDeReferencia(workspaceId, abrir.archivo),
    grabador,
    otrosGrabando: useOtrosGrabando(workspaceId, active && recording, meetingId),
    trabajos: useTrabajos({ setActiveTab: abrir.seccion, setPulseSubtab }),
    lineas,
    creacion: useCreacionRapida({ workspaceId, lugar, abrir, anotar: lineas.anotar }),
  };
}

export type Pantalla = ReturnType<typeof usePantalla>;

function useNavegacion(workspaceId: string | null) {
  const navegacion = useLugar(workspaceId);
  const { lugar, abrir } = navegacion;
  const { userWorkspaces, switchWorkspace } = useWorkspace();
  const client = useQueryClient();
  const direccion = useDireccion(lugar, {
    id: workspaceId,
    entrar(id) {
      const isOwn = userWorkspaces.some((workspace) => workspace.id === id);
      if (isOwn) switchWorkspace(id);
      return isOwn;
    },
    tiene: (item) => workspaceId !== null && isListed(client, workspaceId, item),
  });

  // The atlas isn't kept while another section is shown: back in it, its entity opens again.
  const volverALaEntidad = useEffectEvent(() => {
    const { seccion, pulseSubtab, atlasPedido, objetivos, abiertos } = lugar;
    const isAtlas =
      seccion === 'status' && pulseSubtab === 'atlas' && vistaActual(lugar) === 'atlas';
    const isAsked = atlasPedido !== null || objetivos.entidad !== undefined;
    if (!isAtlas || isAsked || direccion.llegando() || !abiertos.entidad) return;
    abrir.entidad(String(abiertos.entidad));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever the atlas comes into view.
  useEffect(() => volverALaEntidad(), [lugar.seccion, lugar.pulseSubtab]);
  return navegacion;
}

/** Canvases know a file by its id alone, while documents open its record. */
function useArchivoDeReferencia(workspaceId: string | null, abrir: Caminos['abrir']['archivo']) {
  const { getToken } = useAuth();
  const sigueEn = useSigueEn(workspaceId);
  return useCallback(
    async ({ id }: { id: RowId }) => {
      if (!workspaceId) return;
      const file = await getFile(workspaceId, id, getToken()).catch(() => null);
      if (!sigueEn(workspaceId)) return;
      if (file) abrir(file);
      else mostrarError(traducir('No se pudo abrir el archivo.'));
    },
    [workspaceId, getToken, abrir, sigueEn],
  );
}
