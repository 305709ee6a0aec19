import { addDays, daysBetween, isoDay } from './days';
import { type EntityTypeKey, type KnowledgeEntity, normalizarTipoDeEntidad } from './entity';

export const taskStatuses = ['pending', 'wip', 'completed', 'cancelled'] as const;
export type TaskStatus = (typeof taskStatuses)[number];

/** How soon a task is due, the most pressing first. */
export const URGENCIAS = [
  'vencidas',
  'hoy',
  'manana',
  'esta_semana',
  'proxima_semana',
  'sin_fecha',
] as const;
export type Urgencia = (typeof URGENCIAS)[number];

/** A task as the server sends it. Days are texts such as "2026-03-09". */
export type Task = {
  id: number;
  workspace_id: string;
  title: string;
  description?: string | null;
  /** The list had no room for all of it: this is its beginning. */
  description_cut?: boolean;
  status: TaskStatus;
  /** Set aside: still open, but out of every list. */
  backlog?: boolean;
  /** Of its due date, when the server answered. */
  urgency?: Urgencia;
  /** True or false overrule the date; null follows it. */
  urgent?: boolean | null;
  due_date?: string | null;
  start_date?: string | null;
  end_date?: string | null;
  /** An hour of the due day, such as "09:30". */
  remind_time?: string | null;
  /** The day under which a closed task is filed. */
  date?: string | null;
  wip_since?: string | null;
  completed_at?: string | null;
  created_at?: string;
  updated_at?: string;

  assignee_entity_id?: number | string | null;
  /** Who carries it out: "otro" is somebody that the user follows up. */
  owner?: 'yo' | 'otro' | null;
  plan_bucket?: 'critico' | 'medio' | 'operativa' | null;
  plan_snooze_until?: string | null;
  related_entities?: RelatedEntities | null;
  /** How clear it is what there is to do: 0, 1 or 2. */
  action_clarity?: number | null;

  source_type?: string;
  source?: string | null;
  source_id?: number | string | null;
  source_meeting_id?: number | null;
  source_meeting_name?: string | null;
  source_date?: string | null;
  read_only?: boolean;
  /** It lives in another workspace, whose atlas knows the user as a person that it is about. */
  sharedViaPerson?: boolean;
  private?: boolean;
  /** It came out of what the meeting was mainly about. */
  clave?: boolean;
  /** The user's own connection with that tool is down. */
  conexionCaida?: Herramienta;
  /** It belongs to an outside tool and is seen through a shared board; `edicion` says what keeps the user from changing it. */
  externa?: { herramienta: Herramienta; edicion: string };
  deleted?: boolean;
};

/** The tools that tasks can also live in. */
export type Herramienta = 'clickup' | 'jira';

/**
 * A task as the screens hold it. Besides what the server sends there are those on their way to it
 * ("tmp-…") and lines of a daily note that become tasks when the day is closed ("ghost-…").
 */
export type ScreenTask = Omit<Task, 'id' | 'workspace_id'> & {
  id: number | string;
  workspace_id?: string;
  /** A closed task out of the done list, whatever its status says. */
  hecha?: boolean;
  ghost?: boolean;
};

/** Whom and what a line of a note names. */
export interface NombresDeRenglon {
  /** Whom it gives something to do. */
  doers?: string[] | undefined;
  relatedPersons?: string[] | undefined;
  relatedOrganizations?: string[] | undefined;
  relatedProjects?: string[] | undefined;
  relatedLabels?: string[] | undefined;
}

export type GhostTask = ScreenTask & {
  ghost: true;
  /** The day whose note it stands in. */
  ghostDate: string;
  /** Ticked off in the note. */
  ghostDone?: boolean;
  /** The line of the note; without both there is nothing to write back to. */
  noteDate?: string;
  segmentId?: number | string;
  /** Whom and what the line names. */
  _payload?: NombresDeRenglon;
};

export const esProvisoria = (task: { ghost?: boolean } | null | undefined): task is GhostTask =>
  task?.ghost === true;

export type RelatedEntity = {
  id: number | string;
  name?: string;
  canonical_name?: string;
  aliases?: string[];
  clickup_locked?: boolean;
  jira_locked?: boolean;
  external_source?: 'clickup' | 'jira';
};

/** Older copies hold plain names among the records. */
export type RelatedEntities = {
  people?: (RelatedEntity | string)[];
  organizations?: (RelatedEntity | string)[];
  clients?: (RelatedEntity | string)[];
  projects?: (RelatedEntity | string)[];
  entities?: (RelatedEntity | string)[];
  tags?: (RelatedEntity | string)[];
  clickup_list?: { id: string; name: string; space_name?: string };
  clickup_target_list_id?: string | null;
  jira_target_project_id?: string | null;
  jira_issue?: { key: string; url: string; project_id?: string };
  estado_externo?: EstadoExterno;
};

/** What the statuses of every tool have in common. */
export type CategoriaExterna = 'pendiente' | 'en_curso' | 'hecha';

/** The status of a task in the tool that it also lives in. */
export type EstadoExterno = {
  nombre: string;
  color?: string | null;
  categoria?: CategoriaExterna;
  herramienta: Herramienta;
};

/** The list of a task's relations that an entity stands in. */
export const LISTA_DE_TIPO = {
  person: 'people',
  organization: 'organizations',
  project: 'projects',
  category: 'entities',
  entity: 'entities',
} as const satisfies Record<EntityTypeKey, keyof RelatedEntities>;

/** The relations of a task that is about one entity. */
export function relacionadasDeEntidad(entity: KnowledgeEntity): RelatedEntities {
  const type = normalizarTipoDeEntidad(entity.type ?? entity.entity_type);
  return { [LISTA_DE_TIPO[type]]: [{ id: entity.id, name: entity.canonical_name }] };
}

export type TasksByUrgency = { flat: Task[]; byUrgency: Record<Urgencia, Task[]> };

/** A comment on a task. */
export type TaskComment = {
  id: number | string;
  cuerpo: string;
  /** Written by the reader. */
  mio: boolean;
  /** The author's name or address. */
  de: string;
  created_at: string;
};

/** The last day that each urgency reaches, counted from today. */
export const ULTIMO_DIA = {
  vencidas: -1,
  hoy: 0,
  manana: 1,
  esta_semana: 7,
  proxima_semana: 14,
  sin_fecha: null,
} satisfies Record<Urgencia, number | null>;

/** The urgency of a due date. Dates further ahead than two weeks count as none; without one it is null. */
export function urgenciaDeFecha(
  date: string | null | undefined,
  today = isoDay(),
): Urgencia | null {
  if (!date) return null;
  const days = daysBetween(today, date);
  if (days === null) return 'sin_fecha';
  return URGENCIAS.find((key) => days <= (ULTIMO_DIA[key] ?? Infinity)) ?? 'sin_fecha';
}

/** The due date that an urgency stands for: the last one that still belongs to it. */
export function fechaDeUrgencia(urgency: Urgencia, today = isoDay()): string | null {
  const days = ULTIMO_DIA[urgency];
  return days === null ? null : addDays(today, days);
}

export function porUrgencia(tasks: readonly Task[]): TasksByUrgency['byUrgency'] {
  const groups: TasksByUrgency['byUrgency'] = {
    vencidas: [],
    hoy: [],
    manana: [],
    esta_semana: [],
    proxima_semana: [],
    sin_fecha: [],
  };
  for (const task of tasks) groups[task.urgency ?? 'sin_fecha'].push(task);
  return groups;
}

export type EstadoDeTarea = 'backlog' | 'pending' | 'wip' | 'done' | 'cancelled';

const DE_STATUS = { completed: 'done', cancelled: 'cancelled', wip: 'wip' } as const;

type ConEstado = Pick<Partial<ScreenTask>, 'status' | 'backlog' | 'hecha'>;

/** The column that a task belongs in. */
export function estadoDeTarea(task: ConEstado | null | undefined): EstadoDeTarea {
  if (!task) return 'pending';
  if (task.hecha) return task.status === 'cancelled' ? 'cancelled' : 'done';
  if (task.status && task.status !== 'pending') return DE_STATUS[task.status];
  return esBacklog(task) ? 'backlog' : 'pending';
}

/** What each column makes of a task that is put into it. */
export const CAMPOS_DE_ESTADO: Record<EstadoDeTarea, { status: TaskStatus; backlog?: boolean }> = {
  pending: { status: 'pending', backlog: false },
  wip: { status: 'wip', backlog: false },
  backlog: { status: 'pending', backlog: true },
  done: { status: 'completed' },
  cancelled: { status: 'cancelled' },
};

export const estaCerrada = (task: ConEstado | null | undefined): boolean =>
  ['done', 'cancelled'].includes(estadoDeTarea(task));

export const esBacklog = (task: Pick<ConEstado, 'backlog'>): boolean => task.backlog === true;
