import type {
  CategoriaExterna,
  EstadoDeTarea,
  EstadoExterno,
  Herramienta,
  ScreenTask,
} from './task';

/** What matching the tasks with an outside tool did: here and there, new ones and changed ones. */
export type SyncStats = {
  pulled_new: number;
  pulled_upd: number;
  pushed_new: number;
  pushed_upd: number;
  /** Both sides had changed the same. */
  conflicts: number;
  /** One for each change that didn't get through. */
  errors: string[];
};

/** Begins the name by which a project of the atlas is known in the tool, before the id of its place there. */
export const ALIAS_DE_LUGAR: Record<Herramienta, string> = {
  clickup: 'cu_list_',
  jira: 'jira_proj_',
};

/** Where new tasks of a board that somebody shares are also created. */
export type CrearEn = {
  herramienta: Herramienta;
  nombre: string;
  estado: 'caida' | 'conectar' | 'verificar';
};

/** What became of a new task in the outside tool where it was to be created as well. */
export type EnHerramienta = { herramienta: Herramienta; ok: boolean; error?: string | null };

/** A status of a ClickUp list or Jira project; its name is its identity. */
export type ExternalStatus = {
  nombre: string;
  color?: string | null;
  categoria?: CategoriaExterna;
};

/** What a status stands for here, by its name in lower case, where that isn't what its category says. */
export type StatusMap = Record<string, EstadoDeTarea>;

/** "in" only brings tasks here, where they can then be read and not changed. */
export type SyncDirection = 'both' | 'in';

/** A ClickUp list or Jira project. */
export type LugarExterno = {
  id: number;
  /** The tool's own id: tasks name it as the one to be created in. */
  external_id: string;
  account_id: number;
  name: string;
  space_name?: string;
  folder_name?: string;
  /** Of a Jira project, such as ABC. */
  key?: string;
  category?: string;
  sync_enabled: boolean;
  sync_direction?: SyncDirection;
  /** Which Jira issues come. */
  scope?: 'all' | 'mine';
  /** New tasks without another choice go there: one in the workspace. */
  is_default_target: boolean;
  status_map?: StatusMap;
  statuses?: ExternalStatus[];
  /** What Jira asks for in a new issue and tasks don't have. */
  obligatorios?: string[];
  /** How many of its tasks can't be matched. */
  errores?: number;
  tareas?: number;
};

/** A ClickUp workspace or Jira site that the workspace is connected to. */
export type CuentaExterna = {
  id: number;
  /** Any other than "active" asks for connecting it anew. */
  status: 'active' | 'caida';
  display_name?: string;
  sync_error?: string | null;
  created_at: string;
  /** ClickUp. */
  team_name?: string;
  lists?: LugarExterno[];
  /** Jira. */
  site_name?: string;
  site_url?: string;
  webhook_activo?: boolean;
  /** Absent until they have been read. */
  projects?: LugarExterno[];
};

export const lugaresDe = ({ lists, projects }: CuentaExterna): LugarExterno[] =>
  lists ?? projects ?? [];

const POR_CATEGORIA: Record<CategoriaExterna, EstadoDeTarea> = {
  pendiente: 'pending',
  en_curso: 'wip',
  hecha: 'done',
};

export const categoriaDe = ({ categoria }: ExternalStatus): CategoriaExterna =>
  categoria ?? 'pendiente';

/** What a status stands for where nobody chose otherwise. */
export const autoStatusTarget = (status: ExternalStatus): EstadoDeTarea =>
  POR_CATEGORIA[categoriaDe(status)];

export const claveDeEstado = (nombre: string): string => nombre.trim().toLowerCase();

export const esElMismoEstado = (a: string | undefined, b: string | undefined): boolean =>
  claveDeEstado(a ?? '') === claveDeEstado(b ?? '');

/** The statuses of a list or project, and what they stand for here. */
export type CatalogoDeEstados = { statuses: ExternalStatus[]; status_map: StatusMap };

/** The state here that a status of the tool stands for. */
export function estadoLocalDe(
  { status_map }: Pick<CatalogoDeEstados, 'status_map'>,
  status: ExternalStatus,
): EstadoDeTarea {
  const key = claveDeEstado(status.nombre);
  return (Object.hasOwn(status_map, key) && status_map[key]) || autoStatusTarget(status);
}

/** Null lets the status follow its category again. */
export function withStatusMapEntry(
  map: StatusMap,
  { nombre }: ExternalStatus,
  target: EstadoDeTarea | null,
): StatusMap {
  const { [claveDeEstado(nombre)]: _, ...others } = map;
  return target ? { ...others, [claveDeEstado(nombre)]: target } : others;
}

/** Those of every list, or of every project, by the tool's own id of it. */
export type CatalogosDeEstados = ReadonlyMap<string, CatalogoDeEstados>;

export function armarCatalogoDeEstados(
  accounts: readonly CuentaExterna[],
  lugares: 'lists' | 'projects',
): CatalogosDeEstados {
  const places = accounts
    .filter(({ status }) => status === 'active')
    .flatMap((account) => account[lugares] ?? []);
  return new Map(
    places
      .filter(({ statuses }) => statuses?.length)
      .map(({ external_id, statuses = [], status_map = {} }) => [
        external_id,
        { statuses, status_map },
      ]),
  );
}

export type EstadosDeTareaExterna = CatalogoDeEstados & { herramienta: Herramienta };

/** The statuses that a task can take in the tool that it lives in; null where it lives in none. */
export function estadosExternosDeTarea(
  task: Pick<Partial<ScreenTask>, 'related_entities'> | null | undefined,
  clickup: CatalogosDeEstados,
  jira: CatalogosDeEstados,
): EstadosDeTareaExterna | null {
  const { clickup_list, jira_issue } = task?.related_entities ?? {};
  const ofList = clickup_list && clickup.get(String(clickup_list.id));
  if (ofList) return { herramienta: 'clickup', ...ofList };
  const ofProject = jira_issue?.project_id && jira.get(String(jira_issue.project_id));
  return ofProject ? { herramienta: 'jira', ...ofProject } : null;
}

/** A status as tasks keep it. */
export const comoEstadoExterno = (
  { nombre, color = null, categoria = 'pendiente' }: ExternalStatus,
  herramienta: Herramienta,
): EstadoExterno => ({ nombre, color, categoria, herramienta });
