import type { ArrastreDeTimeline } from './drag';
import type { FilaDeTimeline, GrupoDeTimeline, ItemDeTimeline } from './rows';

const ALTOS_DE_FILA = { col: 34, nueva: 26, grupo: 26, tarea: 26 } as const;

/** One line of the grid, from the top of the rows. */
export type Linea = { clave: string; y: number; fila: FilaDeTimeline } & (
  | { tipo: 'col' }
  | { tipo: 'nueva'; texto: string }
  | { tipo: 'grupo'; grupo: GrupoDeTimeline }
  | { tipo: 'tarea'; grupo: GrupoDeTimeline; item: ItemDeTimeline }
);

/** A new task that is being written. */
export interface Nueva {
  colId: string;
  /** What was typed before, where it could not be created. */
  texto: string;
}

export const claveDeNueva = (nueva: Nueva | null) => nueva && `${nueva.colId} nueva`;

interface Abiertas {
  /** Ids of columns whose rows are hidden. */
  plegadas: readonly string[];
  nueva: Nueva | null;
}

export function lineasDelTimeline(
  filas: readonly FilaDeTimeline[],
  { plegadas, nueva }: Abiertas,
): { lista: Linea[]; alto: number } {
  const lista: Linea[] = [];
  let y = 0;
  const add = <Parts extends { tipo: Linea['tipo']; clave: string }>(parts: Parts) => {
    const line = { ...parts, y };
    y += ALTOS_DE_FILA[parts.tipo];
    return line;
  };
  for (const fila of filas) {
    const { id } = fila.col;
    lista.push(add({ tipo: 'col', clave: id, fila }));
    const clave = claveDeNueva(nueva);
    if (clave && nueva?.colId === id) {
      lista.push(add({ tipo: 'nueva', clave, fila, texto: nueva.texto }));
    }
    if (plegadas.includes(id)) continue;
    for (const grupo of fila.grupos) {
      const clave = `${id}|${grupo.id}`;
      if (grupo.nombre !== null) lista.push(add({ tipo: 'grupo', clave, fila, grupo }));
      for (const item of grupo.items) {
        lista.push(add({ tipo: 'tarea', clave: `${clave}|${item.task.id}`, fila, grupo, item }));
      }
    }
  }
  return { lista, alto: y };
}

/** Those that lie between two heights, found without looking at all of them. */
export function lineasEntre(lineas: readonly Linea[], top: number, bottom: number): Linea[] {
  return lineas.slice(firstFrom(lineas, top - ALTOS_DE_FILA.col), firstFrom(lineas, bottom));
}

function firstFrom(lineas: readonly Linea[], y: number): number {
  let [low, high] = [0, lineas.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((lineas[middle]?.y ?? 0) < y) low = middle + 1;
    else high = middle;
  }
  return low;
}

export interface FilaDeTareaProps {
  clave: string;
  y: number;
  item: ItemDeTimeline;
  colId: string;
  grupoId: string;
  /** It stands under a group. */
  honda: boolean;
  /** While it is this task that is dragged. */
  arrastre: ArrastreDeTimeline | null;
  /** Its title is being written. */
  editando: boolean;
}
