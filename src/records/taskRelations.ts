import type { Dimension } from './board';
import type { NombresDeRenglon, RelatedEntities, RelatedEntity, ScreenTask } from './task';

/** What a task is about, in the four lists that everybody draws. Older tasks hold some under other names. */
export const LISTAS_DE_DIMENSION = {
  persona: ['people'],
  org: ['organizations', 'clients'],
  proyecto: ['projects'],
  etiqueta: ['entities', 'tags'],
} as const satisfies Record<Dimension, readonly (keyof RelatedEntities)[]>;

/** The same lists in a line of a note, which knows names only. */
export const NOMBRES_DE_DIMENSION = {
  persona: 'relatedPersons',
  org: 'relatedOrganizations',
  proyecto: 'relatedProjects',
  etiqueta: 'relatedLabels',
} as const satisfies Record<Dimension, keyof NombresDeRenglon>;

export type Relacionada = RelatedEntity & { name: string };

type ConRelaciones = Pick<Partial<ScreenTask>, 'related_entities'>;

/** The entities of one kind that a task is about, each once. Plain names of older tasks don't count. */
export function relacionadas(task: ConRelaciones, dimension: Dimension): Relacionada[] {
  const found = new Map<string, Relacionada>();
  for (const list of LISTAS_DE_DIMENSION[dimension]) {
    for (const item of task.related_entities?.[list] ?? []) {
      if (typeof item !== 'object' || item.id === undefined || item.id === null) continue;
      const key = String(item.id);
      if (!found.has(key)) found.set(key, { ...item, name: nombreDeRelacionada(item) || key });
    }
  }
  return [...found.values()];
}

/** What a task is about, by kind. */
export type EntidadesDeTarea = Record<
  'personas' | 'orgs' | 'proyectos' | 'etiquetas',
  readonly Relacionada[]
>;

/** Without those that stand beside it anyway, such as the one whose page shows the task. */
export function splitRelatedEntities(
  task: ConRelaciones,
  excluded?: RelatedEntity['id'] | readonly (RelatedEntity['id'] | null)[] | null,
): EntidadesDeTarea {
  const known = new Set([excluded].flat().map(String));
  const of = (dimension: Dimension) =>
    relacionadas(task, dimension).filter(({ id }) => !known.has(String(id)));
  return {
    personas: of('persona'),
    orgs: of('org'),
    proyectos: of('proyecto'),
    etiquetas: of('etiqueta'),
  };
}

/** The whole of what a task is about in one dimension, in the list that the server knows it by. */
export function conRelacionadas(
  { related_entities }: ConRelaciones,
  dimension: Dimension,
  items: RelatedEntities['people'],
): RelatedEntities {
  const [list, ...older] = LISTAS_DE_DIMENSION[dimension];
  const others = Object.fromEntries(older.map((name) => [name, undefined]));
  return { ...related_entities, ...others, [list]: items };
}

/** What comes to the links of a task, and what goes. */
export interface CambioDeVinculos {
  sumar: Relacionada[];
  sacar: Pick<Relacionada, 'id'>[];
}

/** Saved in place of the list, it leaves alone what somebody else links meanwhile. */
export function cambioDeVinculos(
  before: readonly Relacionada[],
  after: readonly Relacionada[],
): CambioDeVinculos {
  const without = (items: readonly Relacionada[], others: readonly Relacionada[]) => {
    const known = new Set(others.map(({ id }) => String(id)));
    return items.filter(({ id }) => !known.has(String(id)));
  };
  return { sumar: without(after, before), sacar: without(before, after).map(({ id }) => ({ id })) };
}

export const nombreDeRelacionada = (item: Partial<RelatedEntity> | string): string =>
  (typeof item === 'string' ? item : item.name || item.canonical_name) ?? '';

/** The ids of everything that a task is about, as texts. */
export function entidadesDeTarea(task: ConRelaciones): Set<string> {
  const ids = new Set<string>();
  for (const lists of Object.values(LISTAS_DE_DIMENSION)) {
    for (const list of lists) {
      for (const item of task.related_entities?.[list] ?? []) {
        if (typeof item === 'object') ids.add(String(item.id));
      }
    }
  }
  return ids;
}

/** Kept there by ClickUp or Jira: nobody can take it off by hand. */
export const estaBloqueada = (item: Partial<RelatedEntity>): boolean =>
  Boolean(item.clickup_locked || item.jira_locked);
