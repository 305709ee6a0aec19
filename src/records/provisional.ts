import { diaDeDMA } from './lines/dates';
import type { IntelligenceItem } from './lines/types';
import type { NombresDeRenglon, RelatedEntities, Task } from './task';

/** Tasks of one day. Nobody writes more, line by line. */
export const MOST_LINES = 5000;

/** A line of an open day that reads like a task, as the server keeps it. */
export interface ProvisionalLine extends Pick<Task, 'assignee_entity_id' | 'owner'> {
  id: number;
  text: string;
  /** The day of its note. */
  date: string;
  due_date: string | null;
  done: boolean;
  names: NombresDeRenglon;
  /** The same names: those that the atlas has as its entities, the others as they are written. */
  related_entities: Pick<RelatedEntities, 'people' | 'organizations' | 'projects' | 'entities'>;
}

/** A line of a note that reads like a task, as it was just found. */
export interface RenglonHallado {
  text: string;
  due_date: string | null;
  names: NombresDeRenglon;
  /** Ticked off or struck through in the note. */
  done?: boolean;
}

export const provisionalLineOf = (task: IntelligenceItem): RenglonHallado => ({
  text: task.text,
  due_date: diaDeDMA(task.extractedDate),
  names: {
    doers: task.doers,
    relatedPersons: task.relatedPersons,
    relatedOrganizations: task.relatedOrganizations,
    relatedProjects: task.relatedProjects,
    relatedLabels: task.relatedEntities,
  },
  ...(task.done && { done: true }),
});
