import type { Herramienta, RelatedEntities, Task } from '../../src/records/task';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';

/** How a task is bound to the outside tool that it lives in. */
export interface Tie {
  tool: Herramienta;
  /** The project that stands for its list or project there. */
  entity_id: number | null;
  /** The one that stands for its epic. */
  epic_id: number | null;
  only_read: boolean;
  is_down: boolean;
  /** Whose own accounts may not change it there. */
  denied: string[];
}

/** Whether a task can be changed here. */
export const isOurs = sql`not exists (
  select from outside_ties where task_id = tasks.id and (only_read or is_down))`;

/** Says why a task can't be changed here. */
export async function requireOurs(db: Database, taskId: number): Promise<void> {
  const tie = await db.maybe<Tie>(sql`
    select * from outside_ties where task_id = ${taskId} and (only_read or is_down)`);
  if (tie?.is_down) {
    refuse(409, 'Se cayó la conexión con la herramienta donde vive la tarea.', 'conexion_caida');
  }
  if (tie) {
    refuse(409, 'Esta tarea sólo se cambia en su herramienta.', 'rechazado_por_herramienta');
  }
}

/** What a tie says of a task to whoever reads it. */
export function withTie(task: Task, tie: Tie | null): Task {
  if (!tie) return task;
  const { tool, entity_id, epic_id, only_read, is_down } = tie;
  return {
    ...task,
    ...(only_read || is_down ? { read_only: true } : {}),
    ...(is_down ? { conexionCaida: tool } : {}),
    related_entities: withLock(task.related_entities ?? {}, [entity_id, epic_id], tool),
  };
}

const withLock = (
  related: RelatedEntities,
  ownIds: readonly (number | null)[],
  tool: Herramienta,
): RelatedEntities => ({
  ...related,
  projects: related.projects?.map((project) =>
    typeof project === 'object' && ownIds.includes(Number(project.id))
      ? { ...project, [`${tool}_locked`]: true }
      : project,
  ),
});

/** The projects that stand for a task's list, project or epic stay with it, whatever else is taken off. */
export async function keepItsProjects(db: Database, taskId: number): Promise<void> {
  await db.run(sql`
    insert into task_entities (task_id, entity_id)
    select task_id, own from outside_ties, unnest(array[entity_id, epic_id]) as own
    where task_id = ${taskId} and own is not null
    on conflict do nothing`);
}
