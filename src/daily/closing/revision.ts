import { ignoreKey } from '../../backend/ignoredMarks';
import type { CloseDayRequest, DetectedEntities, ReviewedTask } from '../../records/dailyNote';
import type { KnowledgeEntity } from '../../records/entity';
import { diaDeDMA } from '../../records/lines/dates';
import type { DayFindings } from '../../records/lines/findings';
import type { IntelligenceItem, LineState } from '../../records/lines/types';
import { claveSinAcentos } from '../../records/names';
import type { ProvisionalLine } from '../../records/provisional';
import type { NombresDeRenglon, RelatedEntities } from '../../records/task';
import { type AtlasIndex, tipoDe } from '../names/atlasIndex';
import { completeRelatedEntities } from '../names/completeRelatedEntities';

/** Task, decision, something already done. */
export type TipoDeRevision = 'task' | 'def' | 'wlog';

/** Something that closing a day may save. */
export interface Entrada extends ReviewedTask {
  id: number;
  tipo: TipoDeRevision;
  /** From an earlier closing, and people have worked on it since: closing the day again leaves it as it is. */
  yaEsTarea?: boolean;
}

export interface Revision {
  entradas: Entrada[];
  entities: DetectedEntities;
}

interface DiaLeido {
  findings: DayFindings;
  atlas: AtlasIndex;
  /** Who is meant by names that the atlas has otherwise, such as a first name. */
  conocidos: ReadonlyMap<string, KnowledgeEntity>;
  /** What somebody did to its lines: they are provisional tasks until now. */
  provisionales: readonly ProvisionalLine[];
  estados: Readonly<Record<string, LineState>>;
  /** What somebody hid from the findings of the day. */
  ocultos: ReadonlySet<string>;
}

/** Everything that a day's note holds, as it would be saved if nobody changed anything. */
export function revisionDelDia({ findings, ...day }: DiaLeido): Revision {
  const { tasks, definitions, worklog, entities } = findings;
  const entradas = [
    ...tasks.filter(({ text }) => !esSoloUnNombre(text, day.atlas)).map((item) => tarea(item, day)),
    ...definitions.map((item) => entrada('def', item, day)),
    ...worklog.map((item) => entrada('wlog', item, day)),
  ];
  // The same line written twice is one thing.
  const seen = new Set<string>();
  const once = entradas.filter(({ tipo, title }) => {
    const key = ignoreKey(tipo, title);
    return !seen.has(key) && seen.add(key);
  });
  return { entradas: once.map((each, id) => ({ ...each, id })), entities };
}

/**
 * What came into the note while somebody looked through it is saved as it stands, and what left it isn't. A line that was
 * written on keeps what was chosen for it.
 */
export function conLoQueLlego(revisada: Revision, ahora: Revision): Revision {
  const clave = ({ line = '' }: Entrada) => claveSinAcentos(line);
  const vistas = new Set(revisada.entradas.map(clave));
  const escritas = new Set(ahora.entradas.map(clave));
  const nuevas = ahora.entradas.filter((entrada) => !vistas.has(clave(entrada)));
  const siguen = revisada.entradas.flatMap((entrada) => {
    if (!entrada.line || escritas.has(clave(entrada))) return entrada;
    const at = nuevas.findIndex((nueva) => clave(nueva).startsWith(clave(entrada)));
    const [{ line, title } = entrada] = at < 0 ? [] : nuevas.splice(at, 1);
    const isRetitled = entrada.title !== entrada.line;
    if (at < 0) return isRetitled ? entrada : [];
    return { ...entrada, line, title: isRetitled ? entrada.title : title };
  });
  return { ...ahora, entradas: [...siguen, ...nuevas] };
}

export const esSoloUnNombre = (text: string, atlas: AtlasIndex): boolean =>
  atlas.find(text) !== undefined;

type Nueva = Omit<Entrada, 'id'>;
type Contexto = Omit<DiaLeido, 'findings'>;

function entrada(tipo: TipoDeRevision, item: IntelligenceItem, day: Contexto): Nueva {
  const { text } = item;
  const state = day.estados[claveSinAcentos(text)];
  return {
    tipo,
    title: text,
    line: text,
    selected: !day.ocultos.has(ignoreKey(tipo, text)),
    related_entities: entidadesDe(completeRelatedEntities(item, day.atlas), day),
    ...(tipo !== 'def' && state?.taskId && !state.dismissed && { yaEsTarea: true }),
  };
}

function tarea(item: IntelligenceItem, day: Contexto): Nueva {
  const key = claveSinAcentos(item.text);
  const state = day.estados[key];
  const line = day.provisionales.find(({ text }) => claveSinAcentos(text) === key);
  const found = line ? conNombres(item, line.names) : item;
  const task = entrada('task', found, day);
  return {
    ...task,
    ...aCargo(found, day),
    selected: task.selected && !state?.dismissed,
    acc: item.acc ?? null,
    urgent: item.urgent === true,
    due_date: line ? line.due_date : diaDeDMA(item.extractedDate),
    ...(state?.estado === 'hecha' && { hecha: true }),
  };
}

/** "Tom needs to send the invoice" is Tom's, also where the atlas doesn't know him. */
function aCargo({ doers: [name] = [] }: IntelligenceItem, { atlas, conocidos }: Contexto) {
  if (!name) return {};
  const quien = atlas.find(name) ?? conocidos.get(name);
  if (!quien) return { owner: 'otro' } as const;
  if (tipoDe(quien) !== 'person') return {};
  return { assignee_entity_id: quien.id, ...(!quien.es_yo && { owner: 'otro' as const }) };
}

const conNombres = (item: IntelligenceItem, names: NombresDeRenglon): IntelligenceItem => ({
  ...item,
  doers: names.doers ?? [],
  relatedPersons: names.relatedPersons ?? [],
  relatedProjects: names.relatedProjects ?? [],
  relatedOrganizations: names.relatedOrganizations ?? [],
  relatedEntities: names.relatedLabels ?? [],
});

/** Names that the atlas doesn't have stay words of the title. */
function entidadesDe(item: IntelligenceItem, { atlas, conocidos }: Contexto): RelatedEntities {
  const named = (names: readonly string[] = [], type: Parameters<AtlasIndex['find']>[1]) => {
    const found = names.flatMap((name) => atlas.find(name, type) ?? conocidos.get(name) ?? []);
    return [...new Set(found)].map(({ id, canonical_name: name }) => ({ id, name }));
  };
  return {
    people: named(item.relatedPersons, 'person'),
    projects: named(item.relatedProjects, 'project'),
    organizations: named(item.relatedOrganizations, 'organization'),
    entities: named(item.relatedEntities, 'entity'),
  };
}

export function pedidoDeCierre({ entradas, entities }: Revision): CloseDayRequest {
  const of = (wanted: TipoDeRevision) =>
    entradas.filter(({ tipo }) => tipo === wanted).map(({ id, tipo, yaEsTarea, ...item }) => item);
  return { tasks: of('task'), definitions: of('def'), worklog: of('wlog'), entities };
}
