import type { KnowledgeEntity } from '../../records/entity';
import { ALIAS_DE_LUGAR, type CuentaExterna, lugaresDe } from '../../records/outsideTools';
import type { Herramienta, RelatedEntities, ScreenTask } from '../../records/task';
import { herramientaDeTarea } from '../../records/taskReadOnly';
import { estaBloqueada, type Relacionada, relacionadas } from '../../records/taskRelations';

/** A ClickUp list or Jira project that new tasks can go to. */
export interface DestinoExterno {
  external_id: string;
  name: string;
  space_name: string;
}

export interface Destinos {
  opciones: DestinoExterno[];
  /** Takes the tasks for which nobody chose another one. */
  porDefecto: string | null;
  conectadaDesde: string | null;
}

/** Somebody chose that the task stays in this application. */
export const NINGUNO = 'none';
export const esDestino = (value: string | null | undefined): value is string =>
  Boolean(value) && value !== NINGUNO;

export const CAMPO_DE_DESTINO = {
  clickup: 'clickup_target_list_id',
  jira: 'jira_target_project_id',
} as const satisfies Record<Herramienta, keyof RelatedEntities>;

export function destinosDe(accounts: readonly CuentaExterna[]): Destinos {
  const active = accounts.filter(({ status }) => status === 'active');
  const open = active.flatMap((account) =>
    lugaresDe(account)
      .filter((place) => place.sync_enabled && place.sync_direction !== 'in')
      .map((place) => ({ account, place })),
  );
  const [since = null] = active.map(({ created_at }) => created_at).sort();
  return {
    opciones: open.map(({ account, place: { external_id, name, space_name, key } }) => ({
      external_id,
      name,
      space_name: space_name ?? [key, account.site_name].filter(Boolean).join(' · '),
    })),
    porDefecto: open.find(({ place }) => place.is_default_target)?.place.external_id ?? null,
    conectadaDesde: since,
  };
}

export interface Contexto {
  herramienta: Herramienta;
  destinos: Destinos;
  entidades: readonly KnowledgeEntity[];
}

const existe = ({ opciones }: Destinos, id: string | undefined) =>
  opciones.some(({ external_id }) => external_id === id);

/** The id of the only option with this name; null where several bear it. */
function porNombre({ opciones }: Destinos, name: string, space?: string): string | null {
  const alike = opciones.filter(
    (each) =>
      each.name.trim() === name.trim() && (space === undefined || each.space_name === space),
  );
  return alike.length === 1 ? (alike[0]?.external_id ?? null) : null;
}

/** Where a task that was born in the tool lives, if tasks can go there. */
function lugarActual({ herramienta, destinos }: Contexto, task: ScreenTask): string | null {
  const { clickup_list: list, jira_issue: issue } = task.related_entities ?? {};
  const id = herramienta === 'clickup' ? list?.id : issue?.project_id;
  if (id) return existe(destinos, String(id)) ? String(id) : null;
  return herramienta === 'clickup' && list
    ? porNombre(destinos, list.name, list.space_name ?? '')
    : null;
}

const aliasDe = ({ entidades }: Contexto, project: Relacionada): readonly string[] =>
  project.aliases ?? entidades.find(({ id }) => String(id) === String(project.id))?.aliases ?? [];

/** The list or project that the first of these projects stands for. */
function lugarDeProyectos(contexto: Contexto, projects: readonly Relacionada[]): string | null {
  const { herramienta, destinos } = contexto;
  for (const project of projects) {
    const known = aliasDe(contexto, project)
      .filter((alias) => alias.startsWith(ALIAS_DE_LUGAR[herramienta]))
      .map((alias) => alias.slice(ALIAS_DE_LUGAR[herramienta].length))
      .find((id) => existe(destinos, id));
    const found = known ?? (herramienta === 'clickup' ? porNombre(destinos, project.name) : null);
    if (found) return found;
  }
  return null;
}

/** What the field of a tool shows before somebody chooses; null where nothing is proposed. */
export function destinoInicial(
  contexto: Contexto,
  task: ScreenTask | null,
  related: RelatedEntities | null | undefined,
): string | null {
  const { herramienta, destinos } = contexto;
  const born = task && herramientaDeTarea(task);
  if (born) return born === herramienta ? lugarActual(contexto, task) : null;
  const stored = related?.[CAMPO_DE_DESTINO[herramienta]];
  if (stored) return stored;
  // What was there before the connection stays where it is.
  const since = Date.parse(destinos.conectadaDesde ?? '');
  if (task && !(Date.parse(task.created_at ?? '') > since)) return null;
  const projects = relacionadas({ related_entities: related ?? {} }, 'proyecto');
  return lugarDeProyectos(contexto, projects) ?? destinos.porDefecto;
}

/** The project of the atlas that stands for a list or project of a tool. */
export function proyectoDe(
  { herramienta, destinos, entidades }: Contexto,
  value: string | null,
): Relacionada | null {
  if (!esDestino(value)) return null;
  const projects = entidades.filter(({ type }) => type === 'project');
  const name = destinos.opciones.find(({ external_id }) => external_id === value)?.name;
  const isOnly = name !== undefined && porNombre(destinos, name) === value;
  const alike = projects.filter((entity) => isOnly && entity.canonical_name === name);
  const found =
    projects.find(({ aliases }) => aliases?.includes(`${ALIAS_DE_LUGAR[herramienta]}${value}`)) ??
    (herramienta === 'clickup' && alike.length === 1 ? alike[0] : undefined);
  return found ? { id: found.id, name: found.canonical_name } : null;
}

/** The projects of a task that goes elsewhere: the new place's first, and not that of the old one. Its epic stays. */
export function proyectosCon(
  contexto: Contexto,
  related: RelatedEntities | null | undefined,
  value: string,
): Relacionada[] {
  const next = proyectoDe(contexto, value);
  const isEpic = (project: Relacionada) =>
    contexto.herramienta === 'jira' &&
    aliasDe(contexto, project).some((alias) => alias.startsWith('jira_epic_'));
  const kept = relacionadas({ related_entities: related ?? {} }, 'proyecto').filter(
    (project) =>
      (!estaBloqueada(project) || isEpic(project)) && String(project.id) !== String(next?.id),
  );
  return next ? [{ ...next, [`${contexto.herramienta}_locked`]: true }, ...kept] : kept;
}
