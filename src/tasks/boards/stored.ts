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

/** Hears of what other pages of this browser do to them. */
export function alCambiarTableros(workspaceId: string, listener: () => void): () => void {
  const onStorage = ({ key }: StorageEvent) => {
    if (key === `qv_tableros_${workspaceId}`) listener();
  };
  window.addEventListener('storage', onStorage);
  return () => window.removeEventListener('storage', onStorage);
}

/** As the server had them when this device last heard of them. */
export const leerTablerosDelServidor = (workspaceId: string): Tablero[] =>
  tablerosDe(readJson(`qv_tableros_servidor_${workspaceId}`));

export function guardarTablerosDelServidor(workspaceId: string, boards: readonly Tablero[]): void {
  writeJson(`qv_tableros_servidor_${workspaceId}`, boards);
}

interface Versiones {
  /** What both sides had. */
  antes: readonly Tablero[];
  aca: readonly Tablero[];
  alla: readonly Tablero[];
}

/**
 * What was changed, made and deleted here and on other devices since both had the same boards. Of one that
 * was changed on both sides the version of this device stays.
 */
export function unirTableros({ antes, aca, alla }: Versiones): Tablero[] {
  const find = (boards: readonly Tablero[], id: string) => boards.find((board) => board.id === id);
  const kept = aca.flatMap((board) => {
    const before = find(antes, board.id);
    const isTouched = !before || JSON.stringify(before) !== JSON.stringify(board);
    return isTouched ? [board] : (find(alla, board.id) ?? []);
  });
  return [...kept, ...alla.filter(({ id }) => !find(aca, id) && !find(antes, id))];
}

const activeKey = (workspaceId: string) => `qv_tablero_activo_${workspaceId}`;

export const leerTableroActivo = (workspaceId: string): string | null =>
  readText(activeKey(workspaceId)) || null;

export function guardarTableroActivo(workspaceId: string, id: string | null): void {
  if (id) writeText(activeKey(workspaceId), id);
  else removeKey(activeKey(workspaceId));
}
