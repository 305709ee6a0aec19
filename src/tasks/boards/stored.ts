import { readJson, readText, removeKey, writeJson, writeText } from '../../platform/storage';
import { normalizarTablero, type Tablero } from '../../records/board';

/** The own boards of a workspace, as this device keeps them, and which one is open. */

export const leerTableros = (workspaceId: string): Tablero[] =>
  tablerosDe(readJson(`qv_tableros_${workspaceId}`));

export const tablerosDe = (stored: unknown): Tablero[] =>
  Array.isArray(stored) ? stored.map(normalizarTablero) : [];

export function guardarTableros(workspaceId: string, boards: readonly Tablero[]): void {
  writeJson(`qv_tableros_${workspaceId}`, boards);
}

const activeKey = (workspaceId: string) => `qv_tablero_activo_${workspaceId}`;

export const leerTableroActivo = (workspaceId: string): string | null =>
  readText(activeKey(workspaceId)) || null;

export function guardarTableroActivo(workspaceId: string, id: string | null): void {
  if (id) writeText(activeKey(workspaceId), id);
  else removeKey(activeKey(workspaceId));
}
