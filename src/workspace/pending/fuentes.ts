import type { RowId } from '../../backend/events';
import type { NavItem } from '../../backend/windowEvents';
import type { WorkspaceNames } from '../../records/search';

/** One thing that a workspace holds, as far as a section that is still missing can tell. */
export interface Ficha {
  id: RowId;
  nombre: string;
  detalle?: string;
}

interface Fuente {
  /** Its place in the address, where it has one. */
  nav?: NavItem;
  lista: (names: WorkspaceNames) => Ficha[];
}

export type NombreDeFuente = 'canvas' | 'clip';

export const FUENTES: Record<NombreDeFuente, Fuente> = {
  canvas: {
    lista: ({ canvases }) => canvases.map(({ id, name }) => ({ id, nombre: name })),
  },
  clip: {
    nav: 'clip',
    lista: ({ clips }) =>
      clips.map(({ id, title, domain }) => ({ id, nombre: title, detalle: domain })),
  },
};
