import { useEffect, useState } from 'react';
import { ServerFunctionError } from '../../../backend/caller';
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
import type { ToldOfMerge } from '../../../records/entity';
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
  const [asking, setAsking] = useState<Asking | null>(null);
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

  const change = async (row: TrashRow, send: () => Promise<unknown>) => {
    setBusy(row);
    try {
      await send();
      setRows((current) => current?.filter((other) => other !== row) ?? null);
    } finally {
      setBusy(null);
    }
  };
  const restore = async (row: TrashRow, told?: ToldOfMerge) => {
    setAsking(null);
    try {
      await change(row, () => manageTrashRestore(workspaceId, row.type, row.id, null, told));
    } catch (error) {
      const seen = seenMore(error);
      if (seen) setAsking({ row, told: seen });
      else mostrarError(textoDeError(error, traducir('No se pudo restaurar.')));
    }
  };
  /** Raises the failure, for the dialog that asked. */
  const purge = (row: TrashRow) =>
    change(row, () => manageTrashPurge(workspaceId, row.type, row.id));

  return { rows, failed, retry, busy, restore, purge, asking, forget: () => setAsking(null) };
}

/** Something comes back as a part of what has its name now, and others would see more. */
interface Asking {
  row: TrashRow;
  told: ToldOfMerge;
}

function seenMore(error: unknown): ToldOfMerge | null {
  if (!(error instanceof ServerFunctionError) || error.code !== 'sin_avisar') return null;
  const { account, guests } = error.data as ToldOfMerge;
  return { account, guests };
}

function rowsOf(list: TrashList): TrashRow[] {
  return LISTS.flatMap(([type, name]) =>
    (list[name] ?? []).map((item) => ({ ...item, type })),
  ).sort((a, b) => b.deleted_at.localeCompare(a.deleted_at));
}
