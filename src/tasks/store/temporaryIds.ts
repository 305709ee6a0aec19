import type { Filtros } from '../model/filters';

/** Where on this page a task was made, and what was looked for there. */
export interface Nacimiento {
  sitio: string;
  filtros?: Filtros;
}

/**
 * A task that is being created has an id of this page until the server answers. Whatever is done to
 * it meanwhile waits for the real one and then finds the same task under it.
 */
const underWay = new Map<string, Promise<number | string>>();
const known = new Map<string, string>();
const births = new Map<string, Nacimiento>();

let count = 0;
export const nuevoIdTemporal = () => `tmp-${Date.now()}-${++count}`;

/** Remembers the creation that will tell the id. */
export function esperarId(
  temporary: string,
  creation: Promise<{ id: number | string }>,
  birth?: Nacimiento,
): void {
  if (birth) births.set(temporary, birth);
  const id = creation.then((task) => {
    known.set(temporary, String(task.id));
    if (birth) births.set(String(task.id), birth);
    return task.id;
  });
  // Whoever created it hears of the failure.
  id.catch(() => {});
  underWay.set(temporary, id);
}

/** What the server calls the task; fails where it could not be created. */
export const idDelServidor = async (id: number | string): Promise<number | string> =>
  underWay.get(String(id)) ?? id;

/** Undefined where it wasn't made on this page. */
export const nacimientoDe = (id: number | string): Nacimiento | undefined => births.get(String(id));

export const esLaMisma = (a: number | string, b: number | string): boolean =>
  currentId(a) === currentId(b);

const currentId = (id: number | string) => known.get(String(id)) ?? String(id);
