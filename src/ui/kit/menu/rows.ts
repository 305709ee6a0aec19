import type { AccionDeMenu, Vacio } from './types';

export const pasoDe = ({ key, label }: AccionDeMenu) => key ?? label;

/**
 * The entries at the end of a path of submenus, and the entry that opened them. Where a step has
 * disappeared meanwhile, the path ends before it; `andado` is how far it goes.
 */
export function filasEn(
  acciones: readonly (AccionDeMenu | Vacio)[],
  camino: readonly string[],
): { filas: AccionDeMenu[]; padre: AccionDeMenu | null; andado: readonly string[] } {
  let filas = sinVacios(acciones);
  let padre: AccionDeMenu | null = null;
  let steps = 0;
  for (const paso of camino) {
    const next = filas.find((fila) => fila.submenu && pasoDe(fila) === paso);
    if (!next?.submenu) break;
    padre = next;
    filas = sinVacios(next.submenu);
    steps += 1;
  }
  return { filas, padre, andado: camino.slice(0, steps) };
}

export function llevaSeparador(fila: AccionDeMenu, anterior: AccionDeMenu | undefined): boolean {
  return Boolean(fila.grupo && anterior?.grupo && fila.grupo !== anterior.grupo);
}

const sinVacios = (acciones: readonly (AccionDeMenu | Vacio)[]) =>
  acciones.filter((accion): accion is AccionDeMenu => Boolean(accion));
