import { useQueryClient } from '@tanstack/react-query';
import { useCallback } from 'react';
import { changeRows, type List, MEETINGS } from '../../backend/lists';
import type { Meeting } from '../../records/meeting';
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

/** Where the recap shows: a list that is read as the workspace's others are, or one of a screen's own. */
export type DondeEstaElRecap = List<Meeting> | ListaDeRecaps;

const isRead = (lista: DondeEstaElRecap): lista is List<Meeting> => 'read' in lista;

/** Changes a recap at once and puts it back where that can't be saved. */
export function useCambiarRecap(workspaceId: string, lista: DondeEstaElRecap = MEETINGS) {
  const client = useQueryClient();
  return useCallback(
    (recap: FilaDeRecap, { patch, guardar, error }: Cambio) => {
      const { id } = recap;
      if (isRead(lista)) {
        const change = inRows(id, patch);
        const save = () => changeRows(client, lista, workspaceId, { ...change, save: guardar });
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
