/** Which tasks enter a board. A root without children lets every task of the workspace in. */
export type CondicionDeTablero = { raiz: GrupoDeCondicion };

export type GrupoDeCondicion = { id: string; op: 'all' | 'any'; hijos: NodoDeCondicion[] };

/** Holds for the tasks about one atlas entity; without a `clave` nobody has chosen it yet. */
export type HojaDeCondicion = { id: string; tipo: string | null; clave: string | null };

export type NodoDeCondicion = GrupoDeCondicion | HojaDeCondicion;
