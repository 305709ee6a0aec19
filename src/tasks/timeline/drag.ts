import type { Dimension, Subnivel } from '../../records/board';
import type { ScreenTask } from '../../records/task';
import type { Movimiento } from '../editing/useLinkActions';
import { esGrupoVacio } from '../model/vocabulary';
import { type FilaDeTimeline, TODO } from './rows';
import { estirarTramo, moverTramo, type TaskSpan, tramoNuevo } from './spans';

/** By where it is pressed: a bar, one of its ends, an empty lane, or the name of the task. */
export type ModoDeArrastre = 'mover' | 'izq' | 'der' | 'nuevo' | 'fila';

/** A row, by its column and group; the header of a column stands for no group. */
export interface Lugar {
  colId: string;
  grupoId: string;
}

export interface ArrastreDeTimeline {
  task: ScreenTask;
  modo: ModoDeArrastre;
  /** Sideways it changes the dates, up and down the row. Null until the pointer has gone somewhere. */
  eje: 'x' | 'y' | null;
  /** As it was pressed, and as it would be stored now. */
  base: TaskSpan | null;
  tramo: TaskSpan | null;
  desde: Lugar;
  destino: Lugar | null;
  /** Let go, and being saved: it stays where it was dropped. */
  soltado: boolean;
}

/** Nothing happens while the pointer stays nearer than this. */
const UMBRAL_ARRASTRE = 5;

export function ejeDe(modo: ModoDeArrastre, dx: number, dy: number): 'x' | 'y' | null {
  if (Math.max(Math.abs(dx), Math.abs(dy)) < UMBRAL_ARRASTRE) return null;
  if (modo === 'fila') return 'y';
  return modo === 'nuevo' || Math.abs(dx) >= Math.abs(dy) ? 'x' : 'y';
}

export function tramoArrastrado(modo: ModoDeArrastre, base: TaskSpan, dias: number): TaskSpan {
  if (modo === 'nuevo') return tramoNuevo(base.desde, dias);
  if (modo === 'izq' || modo === 'der') return estirarTramo(base, modo, dias);
  return moverTramo(base, dias);
}

interface Niveles {
  /** What the columns are. */
  nivel: Dimension;
  subgrupo: Subnivel;
  filas: readonly FilaDeTimeline[];
}

/**
 * What changes about a task that is taken from one row to another. On the header of a column it joins
 * the column, and whoever has it in charge keeps it.
 */
export function movimientosEntreFilas(
  desde: Lugar,
  destino: Lugar,
  { nivel, subgrupo, filas }: Niveles,
): Movimiento[] {
  const fila = filas.find(({ col }) => col.id === destino.colId);
  if (!fila) return [];
  const moves: Movimiento[] = [];
  const move = (dimension: Dimension, from: string, to: string, name: string | null) =>
    moves.push({
      dimension,
      de: esGrupoVacio(from) ? null : from,
      a: esGrupoVacio(to) ? null : { id: Number(to), name: name ?? '' },
    });
  if (desde.colId !== destino.colId) move(nivel, desde.colId, destino.colId, fila.col.label);
  const { grupoId } = destino;
  if (subgrupo !== 'ninguno' && grupoId !== TODO && grupoId !== desde.grupoId) {
    const group = fila.grupos.find(({ id }) => id === grupoId);
    move(subgrupo, desde.grupoId, grupoId, group?.nombre ?? null);
  }
  return moves;
}
