import { actionClarity } from '../../records/ambiguity';
import type { ClosedItem, ClosureContent } from '../../records/dailyNote';
import type { DayFindings } from '../../records/lines/findings';
import type { IntelligenceItem } from '../../records/lines/types';
import { nombreDeRelacionada } from '../../records/taskRelations';
import { nombresDe } from '../names/matchNames';

/** What was saved when a day was closed, in the shape of what is found in an open one. */
export function findingsOfClosure(closure: ClosureContent): DayFindings {
  const { people, projects, organizations, clients } = closure.entities;
  return {
    tasks: closure.tasks.map(itemFromClosure),
    definitions: closure.definitions.map(itemFromClosure),
    worklog: closure.worklog.map(itemFromClosure),
    entities: {
      people: nombresDe(people),
      projects: nombresDe(projects),
      organizations: nombresDe(organizations ?? clients),
    },
  };
}

/** By the words of the note, under which its line is known. */
function itemFromClosure(item: ClosedItem): IntelligenceItem {
  const { title, line } = item;
  const { people, projects, clients, organizations, entities } = item.related_entities;
  const names = (list: typeof people = []) => list.map(nombreDeRelacionada).filter(Boolean);
  return {
    text: line ?? title,
    acc: actionClarity(item),
    relatedPersons: names(people),
    relatedProjects: names(projects),
    relatedOrganizations: names([...(clients ?? []), ...(organizations ?? [])]),
    relatedEntities: names(entities),
  };
}
