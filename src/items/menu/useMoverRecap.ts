import { moveMeetingToWorkspace } from '../../backend/calls/recaps';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { cambioOptimista } from '../../ui/kit';
import { useChangeItem } from '../changes';
import { useArchivar } from '../move/useArchivar';
import type { EntidadElegida } from '../move/useElegirDestino';
import type { FilaDeRecap } from './itemMenus';

/** For a screen that shows the recap in something of its own: how it changes there, leaves it, and comes back. */
export interface ListaDeRecaps {
  parchear?: (id: FilaDeRecap['id'], patch: Partial<FilaDeRecap>) => void;
  quitar?: (id: FilaDeRecap['id']) => void;
  volver?: (recap: FilaDeRecap) => void;
}

interface Cambio {
  /** What it shows at once; null where it leaves the list. */
  patch: Partial<FilaDeRecap> | null;
  guardar: () => Promise<unknown>;
  /** The sentence for when it could not be saved. */
  error: string;
}

/** Where a recap can go. Each move shows at once, in every list that has it. */
export function useMoverRecap(workspaceId: string, lista: ListaDeRecaps = {}) {
  const { getToken } = useAuth();
  const { saveItem } = useChangeItem(workspaceId);
  const { archivar } = useArchivar();
  const error = traducir('No se pudo mover el recap.');

  const cambiar = (recap: FilaDeRecap, { patch, guardar, error }: Cambio) => {
    const { id } = recap;
    const { parchear, quitar, volver } = lista;
    return cambioOptimista({
      error,
      aplicar: () => (patch ? parchear?.(id, { ...patch, guardando: true }) : quitar?.(id)),
      async guardar() {
        await guardar();
        if (patch) parchear?.(id, { guardando: false });
      },
      deshacer: () =>
        patch ? parchear?.(id, { ...before(recap, patch), guardando: false }) : volver?.(recap),
    });
  };
  const refOf = ({ id }: FilaDeRecap) => ({ type: 'recap' as const, id });

  return {
    async aEntidad(recap: FilaDeRecap, entidad: EntidadElegida) {
      const { id, entities = [], workspace_id } = recap;
      if (entities.some((entity) => String(entity.id) === String(entidad.id))) return;
      const patch = {
        entities: [...entities, { id: entidad.id, type: entidad.tipo, name: entidad.nombre }],
      };
      const concepto = {
        tipo: 'recap',
        id,
        workspace_id: workspace_id || workspaceId,
        titulo: recap.name,
      };
      const file = () => archivar(concepto, entidad);
      await cambiar(recap, {
        error,
        patch,
        guardar: () => saveItem(refOf(recap), { fields: patch, save: file }),
      });
    },
    aCarpeta(recap: FilaDeRecap, folderId: string | null) {
      const folder = folderId === null ? null : Number(folderId);
      return cambiar(recap, {
        error,
        patch: { parent_document_id: folder },
        guardar: () => saveItem(refOf(recap), { folder }),
      });
    },
    aWorkspace: (recap: FilaDeRecap, { id, name }: { id: string; name?: string }) =>
      cambiar(recap, {
        error: traducir('No se pudo mover el recap a «{{ws}}».', { ws: name || 'Workspace' }),
        patch: null,
        guardar: () =>
          saveItem(refOf(recap), {
            gone: true,
            save: () => moveMeetingToWorkspace(recap.id, id, getToken()),
          }),
      }),
  };
}

const before = (recap: FilaDeRecap, patch: Partial<FilaDeRecap>): Partial<FilaDeRecap> =>
  Object.fromEntries(Object.keys(patch).map((key) => [key, recap[key as keyof FilaDeRecap]]));
