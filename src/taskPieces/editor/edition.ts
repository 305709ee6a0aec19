import { isoDay } from '../../records/days';
import {
  comoEstadoExterno,
  type EstadosDeTareaExterna,
  type ExternalStatus,
  esElMismoEstado,
  estadoLocalDe,
} from '../../records/outsideTools';
import {
  CAMPOS_DE_ESTADO,
  type EstadoExterno,
  estadoDeTarea,
  type RelatedEntities,
  type ScreenTask,
} from '../../records/task';
import { senalDeUrgencia } from '../../records/taskUrgency';

/** The fields of a task that its editor holds until they are saved. */
const CAMPOS = [
  'title',
  'description',
  'due_date',
  'start_date',
  'end_date',
  'status',
  'backlog',
  'urgent',
  'assignee_entity_id',
  'owner',
  'plan_bucket',
  'plan_snooze_until',
] as const satisfies readonly (keyof ScreenTask)[];

export type CamposDeTarea = Pick<ScreenTask, (typeof CAMPOS)[number]>;

export interface EdicionDeTarea extends CamposDeTarea {
  /** Of a new task. Of another one they are saved as they change, but for the tools proposed for it. */
  related_entities?: RelatedEntities;
  /** The status that it shall have in its outside tool. */
  estadoExternoPedido?: EstadoExterno | undefined;
  /** What the description was when somebody began to change it here. */
  description_base?: string | null | undefined;
}

export const edicionNueva = (title = '', due_date: string | null = isoDay()): EdicionDeTarea => ({
  title,
  due_date,
  status: 'pending',
  related_entities: {},
});

export const edicionDe = (task: ScreenTask): EdicionDeTarea =>
  Object.fromEntries(CAMPOS.map((name) => [name, task[name]])) as unknown as CamposDeTarea;

/** What somebody has changed; an emptied field and one that never held anything are the same. */
export function cambiosDeEdicion(
  before: CamposDeTarea,
  edited: CamposDeTarea,
): Partial<CamposDeTarea> {
  const changes = CAMPOS.filter((name) => (before[name] || null) !== (edited[name] || null));
  return Object.fromEntries(changes.map((name) => [name, edited[name] ?? null]));
}

/** Whether an editor holds anything that it didn't open with. */
export const hayCambios = (before: EdicionDeTarea, edited: EdicionDeTarea): boolean =>
  Object.keys(cambiosDeEdicion(before, edited)).length > 0 ||
  edited.estadoExternoPedido !== undefined ||
  JSON.stringify(edited.related_entities) !== JSON.stringify(before.related_entities);

type Fecha = 'due_date' | 'start_date' | 'end_date';

/** A span begins before it ends, and the task is due on its last day. */
export function conFecha(
  edition: EdicionDeTarea,
  field: Fecha,
  date: string | null,
): EdicionDeTarea {
  const changed = { ...edition, [field]: date };
  if (field === 'due_date' && edition.end_date) changed.end_date = date;
  if (field === 'end_date' && date) changed.due_date = date;
  const { start_date: start, end_date: end } = changed;
  if (start && end && start > end) {
    const moved = field === 'start_date' ? start : end;
    return { ...changed, start_date: moved, end_date: moved, due_date: moved };
  }
  return changed;
}

/** Only what differs from what the date and the title say by themselves is kept. */
export function conUrgencia(edition: EdicionDeTarea, wanted: boolean): EdicionDeTarea {
  const isUrgent = senalDeUrgencia(edition)?.kind === 'urgent';
  return { ...edition, urgent: wanted === isUrgent ? null : wanted };
}

/** With a status of the outside tool, and the state here that it stands for. The present one is none to ask for. */
export function conEstadoExterno(
  edition: EdicionDeTarea,
  catalogo: EstadosDeTareaExterna,
  status: ExternalStatus,
  actual: string | undefined,
): EdicionDeTarea {
  const isPresent = esElMismoEstado(status.nombre, actual);
  return {
    ...edition,
    backlog: false,
    ...CAMPOS_DE_ESTADO[estadoLocalDe(catalogo, status)],
    estadoExternoPedido: isPresent ? undefined : comoEstadoExterno(status, catalogo.herramienta),
  };
}

/** With another state here. A status that was asked for in the tool goes where it doesn't say the same. */
export function conEstado(
  edition: EdicionDeTarea,
  change: Pick<CamposDeTarea, 'status' | 'backlog'>,
  catalogo: EstadosDeTareaExterna | null,
): EdicionDeTarea {
  const { estadoExternoPedido: asked, ...changed } = { ...edition, ...change };
  const isSame = asked && catalogo && estadoLocalDe(catalogo, asked) === estadoDeTarea(changed);
  return isSame ? { ...changed, estadoExternoPedido: asked } : changed;
}
