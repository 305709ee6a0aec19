import { caminoPorCondiciones } from '../../src/records/conditions';
import type { KnowledgeEntity } from '../../src/records/entity';
import type { Task, TasksByUrgency } from '../../src/records/task';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { grouped, isOpen, listTasks } from '../tasks/list';
import { asSeenByGuest, ownTools } from '../tools/guests';
import type { Tie } from '../tools/ties';
import { type Board, isShownOn } from './stored';

/** Guests have no history: what was closed a moment ago stays with them, to be opened again. */
const isInSight = sql`(${isOpen} or
  tasks.deleted_at is null and not tasks.milestone and tasks.completed_at > now() - interval '1 day')`;

/** The open tasks of a board, with the names of what they are about. */
export async function tasksOn(
  db: Database,
  board: Board,
  { mayWrite, today, guestId }: { mayWrite: boolean; today: string; guestId: string | null },
): Promise<{ tasks: TasksByUrgency; entidades: Partial<KnowledgeEntity>[] }> {
  const tasks = await listTasks(db, { where: sql`${isInSight} and ${isShownOn(board)}`, today });
  const entidades = await db.many<Partial<KnowledgeEntity>>(sql`
    select id, canonical_name, type from knowledge_entities
    where deleted_at is null and id in (
      select entity_id from task_entities where task_id = any(${tasks.map(({ id }) => id)})
      union
      select assignee_entity_id from tasks where id = any(${tasks.map(({ id }) => id)}))
    order by name_key`);
  const seen = guestId ? await seenByGuest(db, tasks, { userId: guestId, mayWrite }) : tasks;
  const shown = mayWrite ? seen : seen.map((task) => ({ ...task, read_only: true }));
  return { ...grouped(shown), entidades };
}

/**
 * Guests put tasks in the charge of those whom the board names already: by their numbers they could read all the names
 * of an atlas that isn't theirs.
 */
export async function requireNamedOn(db: Database, board: Board, entityId: number): Promise<void> {
  const named = await db.maybe(sql`
    select 1 from tasks where ${isOpen} and ${isShownOn(board)} and (assignee_entity_id = ${entityId}
      or id in (select task_id from task_entities where entity_id = ${entityId})) limit 1`);
  if (!named) refuse(403, 'Esa persona no está en ese tablero.');
}

/** What lives in an outside tool is changed with the account that the guest has there. */
async function seenByGuest(
  db: Database,
  tasks: readonly Task[],
  { userId, mayWrite }: { userId: string; mayWrite: boolean },
): Promise<Task[]> {
  const ties = await db.many<Tie & { task_id: number }>(sql`
    select * from outside_ties where task_id = any(${tasks.map(({ id }) => id)})`);
  const tieOf = new Map(ties.map((tie) => [tie.task_id, tie]));
  const guest = { userId, mayWrite, tools: await ownTools(db, userId) };
  return tasks.map((task) => {
    const { clickup_list, jira_issue } = task.related_entities ?? {};
    return clickup_list || jira_issue ? asSeenByGuest(task, tieOf.get(task.id), guest) : task;
  });
}

/** What a new task has to be about so that the board shows it. */
export async function wayInto(db: Database, board: Board): Promise<number[]> {
  const { condiciones } = board.definition;
  if (!condiciones) return [];
  const known = await db.ids(sql`
    select id from knowledge_entities
    where workspace_id = ${board.workspace_id} and deleted_at is null`);
  const way = caminoPorCondiciones(condiciones, new Map(known.map((id) => [String(id), id])));
  return way ?? refuse(409, 'Ese tablero ya no deja entrar tareas nuevas.');
}
