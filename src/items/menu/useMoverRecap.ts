import { asociarConceptoAEntidad } from '../../backend/calls/atlasEntity';
import { moverItemACarpeta } from '../../backend/calls/folders';
import { moveMeetingToWorkspace } from '../../backend/calls/recaps';
import { notifyDataChanged } from '../../backend/dataChanged';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { EntidadElegida } from '../move/useElegirDestino';
import type { FilaDeRecap } from './itemMenus';
import { type DondeEstaElRecap, useCambiarRecap } from './useCambiarRecap';

/** Where a recap can go. Each move shows at once. */
export function useMoverRecap(workspaceId: string, lista?: DondeEstaElRecap) {
  const { getToken } = useAuth();
  const cambiar = useCambiarRecap(workspaceId, lista);
  const error = traducir('No se pudo mover el recap.');
  return {
    async aEntidad(recap: FilaDeRecap, entidad: EntidadElegida) {
      const { id, entities = [], workspace_id } = recap;
      if (entities.some((entity) => String(entity.id) === String(entidad.id))) return;
      const added = { id: entidad.id, type: entidad.tipo, name: entidad.nombre };
      await cambiar(recap, {
        error,
        patch: { entities: [...entities, added] },
        async guardar() {
          const concepto = { tipo: 'recap', id, workspace_id: workspace_id || workspaceId };
          const done = await asociarConceptoAEntidad({ concepto, entidad, token: getToken() });
          if (!done) throw new Error('no asociable');
          notifyDataChanged('meeting');
        },
      });
    },
    aCarpeta: (recap: FilaDeRecap, folderId: string | null) =>
      cambiar(recap, {
        error,
        patch: { parent_document_id: folderId === null ? null : Number(folderId) },
        guardar: () =>
          moverItemACarpeta({ tipo: 'recap', id: recap.id }, folderId, workspaceId, getToken()),
      }),
    aWorkspace: (recap: FilaDeRecap, { id, name }: { id: string; name?: string }) =>
      cambiar(recap, {
        error: traducir('No se pudo mover el recap a «{{ws}}».', { ws: name || 'Workspace' }),
        patch: null,
        guardar: () => moveMeetingToWorkspace(recap.id, id, getToken()),
      }),
  };
}
