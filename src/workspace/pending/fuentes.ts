import { getMeeting } from '../../backend/calls/recaps';
import type { Token } from '../../backend/calls/request';
import type { RowId } from '../../backend/events';
import type { NavItem } from '../../backend/windowEvents';
import { escribirFecha, fechaCorta } from '../../i18n';
import { isoDay } from '../../records/days';
import { linesOfContent } from '../../records/plainText';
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
  /** What is written in one of them. */
  texto?: (id: RowId, workspaceId: string, token: Token) => Promise<string>;
}

export type NombreDeFuente =
  'recap' | 'documento' | 'canvas' | 'archivo' | 'clip' | 'tarea' | 'entidad' | 'dia';

export const FUENTES: Record<NombreDeFuente, Fuente> = {
  recap: {
    nav: 'recap',
    lista: ({ meetings }) =>
      meetings.map(({ id, name, date }) => ({ id, nombre: name, detalle: fechaCorta(date, '') })),
    texto: async (id, _, token) => {
      const recap = await getMeeting(id, token);
      return recap?.summary || lineas(recap?.notes);
    },
  },
  documento: {
    nav: 'doc',
    lista: ({ documents }) => documents.map(({ id, name }) => ({ id, nombre: name })),
  },
  canvas: {
    lista: ({ canvases }) => canvases.map(({ id, name }) => ({ id, nombre: name })),
  },
  archivo: {
    lista: ({ files }) => files.map(({ id, file_name }) => ({ id, nombre: file_name })),
  },
  clip: {
    nav: 'clip',
    lista: ({ clips }) =>
      clips.map(({ id, title, domain }) => ({ id, nombre: title, detalle: domain })),
  },
  tarea: {
    lista: ({ tasks }) =>
      tasks.map(({ id, title, due_date }) => ({
        id,
        nombre: title,
        detalle: fechaCorta(due_date, ''),
      })),
  },
  entidad: {
    nav: 'entidad',
    lista: ({ entities }) =>
      entities.map(({ canonical_name: name }) => ({ id: name, nombre: name })),
  },
  /** Every day exists; today's is the one to begin with. */
  dia: {
    lista: () => [fichaDeDia(isoDay())],
  },
};

const DIA_ENTERO = { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' } as const;

export function fichaDeDia(date: RowId): Ficha {
  return { id: date, nombre: escribirFecha(String(date), DIA_ENTERO) ?? String(date) };
}

const lineas = (content: string | null | undefined) => linesOfContent(content ?? '').join('\n');
