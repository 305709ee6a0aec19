import { useEffect, useState } from 'react';
import {
  manageTrashList,
  manageTrashPurge,
  manageTrashRestore,
  type TrashItem,
  type TrashList,
  type TrashType,
} from '../../../backend/calls/trash';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import { traducir } from '../../../i18n';
import { textoDeError } from '../../textoDeError';
import { mostrarError } from '../notices/avisos';

export interface TrashRow extends TrashItem {
  type: TrashType;
}

const LISTS: [TrashType, keyof TrashList][] = [
  ['document', 'documents'],
  ['meeting', 'meetings'],
  ['canvas', 'canvases'],
  ['clip', 'clips'],
  ['entity', 'entities'],
];

/** What lies in the trash of a workspace, newest first; null until it is known. */
export function useTrash(workspaceId: string, types: readonly TrashType[]) {
  const [rows, setRows] = useState<readonly TrashRow[] | null>(null);
  const [failed, setFailed] = useState(false);
  const [attempt, setAttempt] = useState(0);
  const [busy, setBusy] = useState<TrashRow | null>(null);
  const wanted = types.join();

  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt asks again.
  useEffect(() => {
    let isStale = false;
    setRows(null);
    setFailed(false);
    const load = async () => {
      try {
        const asked = wanted.split(',') as TrashType[];
        const list = await manageTrashList(workspaceId, null, asked);
        if (!isStale) setRows(rowsOf(list));
      } catch (error) {
        console.error('[papelera]', error);
        if (!isStale) setFailed(true);
      }
    };
    load();
    return () => {
      isStale = true;
    };
  }, [workspaceId, wanted, attempt]);

  const retry = () => setAttempt(attempt + 1);
  useWindowEvents({ 'qv:servidor-de-vuelta': () => failed && retry() });

  const change = async (row: TrashRow, send: typeof manageTrashRestore) => {
    setBusy(row);
    try {
      await send(workspaceId, row.type, row.id);
      setRows((current) => current?.filter((other) => other !== row) ?? null);
    } finally {
      setBusy(null);
    }
  };
  const restore = async (row: TrashRow) => {
    try {
      await change(row, manageTrashRestore);
    } catch (error) {
      mostrarError(textoDeError(error, traducir('No se pudo restaurar.')));
    }
  };
  /** Raises the failure, for the dialog that asked. */
  const purge = (row: TrashRow) => change(row, manageTrashPurge);

  return { rows, failed, retry, busy, restore, purge };
}

function rowsOf(list: TrashList): TrashRow[] {
  return LISTS.flatMap(([type, name]) =>
    (list[name] ?? []).map((item) => ({ ...item, type })),
  ).sort((a, b) => b.deleted_at.localeCompare(a.deleted_at));
}
