import { escribirFecha, momentoDe, traducir } from '../../i18n';
import type { DocumentFile } from '../../records/document';
import { normalizarTipoDeEntidad } from '../../records/entity';
import type { WorkspaceNames } from '../../records/search';
import { estadoDeTarea } from '../../records/task';
import type { FilaDePaleta } from './filas';
import type { IconoDeFila } from './iconos';

/** How the palette shows each thing that a workspace holds. */

type De<Kind extends keyof WorkspaceNames> = WorkspaceNames[Kind][number];
type Carpeta = ((id: number | null | undefined) => string | undefined) | undefined;

const nombrado = (name: string) => name.trim() || traducir('Sin título');

export const filaDeDocumento = (
  { id, name, parent_document_id }: De<'documents'>,
  carpeta: Carpeta,
): FilaDePaleta => ({
  kind: 'doc',
  id,
  title: nombrado(name),
  icono: 'doc',
  destino: carpeta?.(parent_document_id),
});

export const filaDeRecap = ({ id, name, date }: De<'meetings'>): FilaDePaleta => ({
  kind: 'recap',
  id,
  title: nombrado(name),
  icono: 'recap',
  destino: fechaDeFila(date),
});

export function filaDeTarea(task: De<'tasks'>): FilaDePaleta {
  const { id, title, due_date: dueDate } = task;
  return {
    kind: 'task',
    id,
    title,
    icono: 'task',
    destino: estadoAlaVista(task) ?? (dueDate ? fechaDeFila(dueDate) : undefined),
    tarea: task,
  };
}

/** An open task is told by its date. */
function estadoAlaVista(task: De<'tasks'>): string | undefined {
  switch (estadoDeTarea(task)) {
    case 'done':
      return traducir('Hecha');
    case 'cancelled':
      return traducir('Cancelada');
    case 'wip':
      return traducir('En curso');
    case 'backlog':
      return traducir('Backlog');
    default:
      return undefined;
  }
}

export function filaDeEntidad({ id, canonical_name, type }: De<'entities'>): FilaDePaleta {
  const [icono, destino] = tipoDeEntidad(type);
  return { kind: 'person', id, name: canonical_name, icono, destino };
}

function tipoDeEntidad(type: De<'entities'>['type']): [IconoDeFila, string?] {
  switch (normalizarTipoDeEntidad(type)) {
    case 'person':
      return ['person'];
    case 'organization':
      return ['organization', traducir('Organización')];
    case 'project':
      return ['project', traducir('Proyecto')];
    case 'category':
      return ['entity', traducir('Tópico')];
    case 'entity':
      return ['entity', traducir('Etiqueta')];
  }
}

export const filaDeCanvas = (
  { id, name, parent_document_id }: De<'canvases'>,
  carpeta: Carpeta,
): FilaDePaleta => ({
  kind: 'canvas',
  id,
  title: nombrado(name),
  icono: 'canvas',
  destino: carpeta?.(parent_document_id),
});

export const filaDeArchivo = (archivo: DocumentFile, carpeta: Carpeta): FilaDePaleta => ({
  kind: 'file',
  id: archivo.id,
  title: archivo.file_name,
  icono: 'file',
  destino: carpeta?.(archivo.document_id),
  archivo,
});

export const filaDeClip = ({ id, title, domain }: De<'clips'>): FilaDePaleta => ({
  kind: 'clip',
  id,
  title: nombrado(title),
  icono: 'clip',
  destino: domain || undefined,
});

export const filaDeNota = ({ date, line }: { date: string; line: string }): FilaDePaleta => ({
  kind: 'note',
  id: date,
  title: line,
  icono: 'note',
  destino: fechaDeFila(date),
});

/** The year is told only where the day could be taken for one of another year. */
function fechaDeFila(time: string): string | undefined {
  const age = Date.now() - (momentoDe(time)?.getTime() ?? 0);
  const also = Math.abs(age) > HALF_A_YEAR ? YEAR : WEEKDAY;
  return escribirFecha(time, { day: 'numeric', month: 'short', ...also }) ?? undefined;
}

const HALF_A_YEAR = 180 * 86_400_000;
const YEAR = { year: 'numeric' } as const;
const WEEKDAY = { weekday: 'short' } as const;
