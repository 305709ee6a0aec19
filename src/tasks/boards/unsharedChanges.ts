import { useSyncExternalStore } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import { guardarDefinicionDeTablero } from '../../backend/calls/boards';
import type { Token } from '../../backend/calls/request';
import { onWindowEvent, sendWindowEvent } from '../../backend/windowEvents';
import type { Tablero } from '../../records/board';
import type { ResumenDeExternas } from '../../records/sharing';
import type { Herramienta } from '../../records/task';

export interface PendienteDeCompartir {
  tablero: Tablero;
  resumen: ResumenDeExternas | null;
}

/**
 * Boards whose guests don't have the latest rule: it would bring them tasks of outside tools, and their
 * owner hasn't said yes to that. By the server's id, for as long as the page is open.
 */
const pendientesDeCompartir = new Map<string, PendienteDeCompartir>();

/** False where the owner has to be asked first. */
export async function empujarTableroCompartido(
  boardId: string,
  tablero: Tablero,
  token: Token,
  herramientas: readonly Herramienta[] | null = null,
): Promise<boolean> {
  try {
    await guardarDefinicionDeTablero(boardId, tablero, token, herramientas);
    pendientesDeCompartir.delete(boardId);
    return true;
  } catch (error) {
    if (!(error instanceof ServerFunctionError) || error.code !== 'con_externas') throw error;
    const { resumen = null } = error.data as { resumen?: ResumenDeExternas };
    pendientesDeCompartir.set(boardId, { tablero, resumen });
    return false;
  } finally {
    sendWindowEvent('qv:tablero-compartido', { boardId });
  }
}

export const usePendienteDeCompartir = (boardId: string): PendienteDeCompartir | null =>
  useSyncExternalStore(subscribe, () => pendientesDeCompartir.get(boardId) ?? null);

const subscribe = (listener: () => void) => onWindowEvent('qv:tablero-compartido', listener);
