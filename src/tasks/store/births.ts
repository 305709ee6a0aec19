import type { Filtros } from '../model/filters';

/** Where on this page a task was made, and what was looked for there. */
export interface Nacimiento {
  sitio: string;
  filtros?: Filtros;
}

const births = new Map<string, Nacimiento>();

/** Under the id that it has here until the server has answered, and under the server's own. */
export const recordarNacimiento = (id: number | string, birth: Nacimiento) =>
  births.set(String(id), birth);

/** Undefined where it wasn't made on this page. */
export const nacimientoDe = (id: number | string): Nacimiento | undefined => births.get(String(id));
