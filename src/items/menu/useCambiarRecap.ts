import { useQueryClient } from '@tanstack/react-query';
import { useCallback } from 'react';
import { changeRows, MEETINGS } from '../../backend/lists';
import { cambioOptimista } from '../../ui/kit';
import type { FilaDeRecap } from './itemMenus';

/** For a screen with a list of its own: how a recap changes in it, leaves it, and comes back. */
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

/**
 * Changes a recap at once and puts it back where that can't be saved: in the workspace's own list, or
 * in the one that is given.
 */
export function useCambiarRecap(workspaceId: string, lista: ListaDeRecaps | null) {
  const client = useQueryClient();
  return useCallback(
    (recap: FilaDeRecap, { patch, guardar, error }: Cambio) => {
      const { id } = recap;
      if (!lista) {
        const change = inRows(id, patch);
        const save = () => changeRows(client, MEETINGS, workspaceId, { ...change, save: guardar });
        return cambioOptimista({ guardar: save, error });
      }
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
    },
    [client, workspaceId, lista],
  );
}

function inRows(id: FilaDeRecap['id'], patch: Partial<FilaDeRecap> | null) {
  const merge =
    (fields: Partial<FilaDeRecap>) =>
    <Row extends { id: number }>(rows: Row[]): Row[] =>
      rows.map((row) => (row.id === id ? { ...row, ...fields } : row));
  if (!patch) {
    return {
      apply: <Row extends { id: number }>(rows: Row[]) => rows.filter((row) => row.id !== id),
    };
  }
  return { apply: merge({ ...patch, guardando: true }), settle: merge({ guardando: false }) };
}

const before = (recap: FilaDeRecap, patch: Partial<FilaDeRecap>): Partial<FilaDeRecap> =>
  Object.fromEntries(Object.keys(patch).map((key) => [key, recap[key as keyof FilaDeRecap]]));
