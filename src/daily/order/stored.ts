import { readJson, readText, removeKey, writeJson, writeText } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';
import { oneLine } from '../../records/oneLine';

/** What this device keeps of the ordering of a day's note. */

interface Copia {
  /** The note as it was before. */
  backup: string;
  /** The words of the ordered note: only those can be taken back. */
  huella: string;
}

const VALID_MS = 24 * 3_600_000;

const copyKey = (workspaceId: string, date: string) => `qv_orden_backup_v1_${workspaceId}_${date}`;
const refusedKey = (workspaceId: string, date: string) =>
  `qv_orden_sugerido_v1_${workspaceId}_${date}`;

export function leerCopia(workspaceId: string, date: string): Copia | null {
  const key = copyKey(workspaceId, date);
  const stored = readJson(key);
  if (!isRecord(stored)) return null;
  const { backup, huella, at } = stored;
  const isValid = typeof backup === 'string' && Date.now() - Number(at) < VALID_MS;
  if (isValid) return { backup, huella: String(huella) };
  removeKey(key);
  return null;
}

export const guardarCopia = (workspaceId: string, date: string, copia: Copia) =>
  writeJson(copyKey(workspaceId, date), { ...copia, at: Date.now() });

export const borrarCopia = (workspaceId: string, date: string) =>
  removeKey(copyKey(workspaceId, date));

export const noSeOfrece = (workspaceId: string, date: string) =>
  readText(refusedKey(workspaceId, date)) === 'no';

export const noOfrecerMas = (workspaceId: string, date: string) =>
  writeText(refusedKey(workspaceId, date), 'no');

/** By its words alone: the editor may write the same text in another way. */
export const huellaDe = (text: string) => oneLine(text);
