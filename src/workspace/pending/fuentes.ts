import { getKnowledge } from '../../backend/calls/atlas';
import { getCanvases } from '../../backend/calls/canvases';
import { getDailyNote } from '../../backend/calls/days';
import { getDocument, getDocumentsWithAssociations } from '../../backend/calls/documents';
import { getAllFiles } from '../../backend/calls/files';
import { getMeeting, getMeetings } from '../../backend/calls/recaps';
import { getLastReports } from '../../backend/calls/reports';
import { type Token, tableRead } from '../../backend/calls/request';
import { getTasks } from '../../backend/calls/tasks';
import type { RowId } from '../../backend/events';
import type { NavItem } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { plainTextOfContent } from '../../records/plainText';

/** One thing that a workspace holds, as far as a section that is still missing can tell. */
export interface Ficha {
  id: RowId;
  nombre: string;
  detalle?: string;
}

interface Fuente {
  /** Its place in the address, where it has one. */
  nav?: NavItem;
  lista(workspaceId: string, token: Token): Promise<Ficha[]>;
  /** What is written in one of them. */
  texto?(id: RowId, workspaceId: string, token: Token): Promise<string>;
  /** For what exists without being in any list. */
  suelta?(id: RowId): Ficha;
}

export type NombreDeFuente =
  'recap' | 'documento' | 'canvas' | 'archivo' | 'tarea' | 'entidad' | 'digest' | 'dia';

export const FUENTES: Record<NombreDeFuente, Fuente> = {
  recap: {
    nav: 'recap',
    lista: async (workspaceId, token) =>
      (await getMeetings(workspaceId, { light: true, limit: 200 }, token)).map(
        ({ id, name, date }) => ({ id, nombre: name, detalle: fecha(date) }),
      ),
    texto: async (id, _, token) => {
      const recap = await getMeeting(id, token);
      return recap?.summary || plainTextOfContent(recap?.notes);
    },
  },
  documento: {
    nav: 'doc',
    lista: async (workspaceId, token) =>
      (await getDocumentsWithAssociations(workspaceId, token)).documents.map(
        ({ id, name, updated_at }) => ({ id, nombre: name, detalle: fecha(updated_at) }),
      ),
    texto: async (id, _, token) =>
      plainTextOfContent((await getDocument(Number(id), token))?.content),
  },
  canvas: {
    lista: async (workspaceId, token) =>
      (await getCanvases(workspaceId, token)).map(({ id, name, updated_at }) => ({
        id,
        nombre: name,
        detalle: fecha(updated_at),
      })),
  },
  archivo: {
    lista: async (workspaceId, token) =>
      (await getAllFiles(workspaceId, token)).map(({ id, file_name, created_at }) => ({
        id,
        nombre: file_name,
        detalle: fecha(created_at),
      })),
  },
  tarea: {
    lista: async (workspaceId, token) =>
      ((await getTasks(workspaceId, {}, token)).data?.tasks?.flat ?? []).map(
        ({ id, title, due_date }) => ({ id, nombre: title, detalle: fecha(due_date) }),
      ),
  },
  entidad: {
    nav: 'entidad',
    lista: async (workspaceId, token) =>
      (await getKnowledge(workspaceId, null, token)).map(({ canonical_name, description }) => ({
        id: canonical_name,
        nombre: canonical_name,
        detalle: description ?? undefined,
      })),
  },
  digest: {
    lista: async (workspaceId, token) =>
      (await getLastReports(workspaceId, token)).map(({ report_id, report_date }) => ({
        id: report_id,
        nombre: fecha(report_date, 'long') ?? report_date,
      })),
  },
  dia: {
    lista: async (workspaceId, token) => {
      const days = await tableRead<{ date: string }>(
        'daily_notes',
        [
          ['select', 'date'],
          ['workspace_id', `eq.${workspaceId}`],
          ['order', 'date.desc'],
        ],
        token,
      );
      return days.map(({ date }) => dia(date));
    },
    texto: async (id, workspaceId, token) =>
      plainTextOfContent((await getDailyNote(String(id), workspaceId, token))?.content),
    suelta: dia,
  },
};

function dia(date: RowId): Ficha {
  return { id: date, nombre: fecha(String(date), 'long') ?? String(date) };
}

function fecha(time: string | null | undefined, form: 'short' | 'long' = 'short') {
  // A day alone would be read as midnight in London.
  const date = new Date(time?.length === 10 ? `${time}T12:00:00` : (time ?? ''));
  if (Number.isNaN(date.getTime())) return undefined;
  return date.toLocaleDateString(traducir('es-AR'), {
    weekday: form === 'long' ? 'long' : undefined,
    day: 'numeric',
    month: form,
    year: 'numeric',
  });
}
