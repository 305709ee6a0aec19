import { nombreDeRelacionada } from './taskRelations';

/** How hard it will be to understand what there is to do, once the words stand alone. */
export type NivelDeAmbiguedad = 'ambigua' | 'muy_ambigua';

type Nombres = unknown;

/** A task, or a sentence that may become one: each source names its fields in its own way. */
export type ConClaridad = {
  /** 2 is clear, 0 confused. */
  acc?: number | null;
  actionClarity?: number | null;
  action_clarity?: number | null;
  /** Whether it hangs from somebody or something, where that was already found out. */
  ancla?: boolean | null;
  related_entities?: {
    people?: Nombres;
    projects?: Nombres;
    clients?: Nombres;
    organizations?: Nombres;
  } | null;
  people?: Nombres;
  orgs?: Nombres;
  projects?: Nombres;
  relatedPersons?: Nombres;
  relatedProjects?: Nombres;
  relatedOrganizations?: Nombres;
  relatedPerson?: Nombres;
  relatedProject?: Nombres;
  relatedOrganization?: Nombres;
};

export function actionClarity(item: ConClaridad): 0 | 1 | 2 | null {
  const clarity = item.acc ?? item.actionClarity ?? item.action_clarity;
  return clarity === 0 || clarity === 1 || clarity === 2 ? clarity : null;
}

/** The people, organizations and projects that are named with it. */
export function relatedEntityNames(item: ConClaridad): string[] {
  const { people, projects, clients, organizations } = item.related_entities ?? {};
  return [
    ...[item.people, item.orgs, item.projects],
    ...[item.relatedPersons, item.relatedProjects, item.relatedOrganizations],
    ...[item.relatedPerson, item.relatedProject, item.relatedOrganization],
    ...[people, projects, clients, organizations],
  ]
    .flat()
    .map((each) =>
      each && (typeof each === 'string' || typeof each === 'object')
        ? nombreDeRelacionada(each)
        : '',
    )
    .filter(Boolean);
}

/** Whether it hangs from somebody or something; `accept` says which names count. */
export function hasAnchorEntity(
  item: ConClaridad | null | undefined,
  accept?: (name: string) => boolean,
): boolean {
  if (!item) return false;
  if (accept) return relatedEntityNames(item).some(accept);
  return item.ancla ?? relatedEntityNames(item).length > 0;
}

export function ambiguityLevel(item: ConClaridad): NivelDeAmbiguedad | null {
  const clarity = actionClarity(item);
  if (clarity === null || clarity === 2) return null;
  const isAnchored = hasAnchorEntity(item);
  if (clarity === 1) return isAnchored ? null : 'ambigua';
  return isAnchored ? 'ambigua' : 'muy_ambigua';
}
