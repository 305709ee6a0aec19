import { selfOf } from '../atlas/entities';
import { countAttempt } from '../auth/attempts';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { reach } from '../reaching/reach';
import { Refusal } from '../refusal';
import type { Services } from '../services';

/** Somebody with an account who is a person that a task is about, or in whose charge it is. */
interface Tied {
  user_id: string;
  /** What the atlas calls them. */
  person: string;
  /** Where they see the task. */
  workspace_id: string;
}

export function tiedTo(db: Database, taskId: number): Promise<Tied[]> {
  return db.many(sql`
    select distinct on (user_id) coalesce(self_of, guest) as user_id, canonical_name as person,
      case when self_of is null then lands_in else workspace_id end as workspace_id
    from (
      select id, canonical_name, workspace_id, guests.user_id as guest, lands_in, ${selfOf}
      from knowledge_entities left join atlas_guests guests on entity_id = id
      where deleted_at is null and id in (
        select entity_id from task_entities where task_id = ${taskId}
        union
        select assignee_entity_id from tasks where id = ${taskId})) person
    where self_of is not null or guest is not null
    order by user_id, id`);
}

/** Tells those whom a task reaches only now, except who brought that about. */
export async function newlyTied(
  db: Database,
  services: Services,
  by: string,
  taskId: number,
  before: readonly Tied[] = [],
): Promise<() => void> {
  const known = new Set([by, ...before.map(({ user_id }) => user_id)]);
  const people = (await tiedTo(db, taskId)).filter(({ user_id }) => !known.has(user_id));
  if (people.length === 0) return () => {};
  const { title } = await db.one<{ title: string }>(
    sql`select title from tasks where id = ${taskId}`,
  );
  return () => {
    for (const { user_id, person, workspace_id: workspaceId } of people) {
      services.background.run('task-created', async () =>
        reach(services, user_id, {
          kind: 'task-created',
          say: (language) => ({
            title: language === 'en' ? 'New task for you' : 'Nueva tarea para vos',
            body: title,
          }),
          query: `task=${taskId}&ws=${workspaceId}`,
          fields: { workspaceId, taskId, title, person },
          pagesFirst: 'open',
          withoutMail: await hasManyLetters(services.db, by, user_id),
        }),
      );
    }
  };
}

/** Whoever gets a whole list of tasks wants no letter for each. */
async function hasManyLetters(db: Database, by: string, userId: string): Promise<boolean> {
  try {
    await countAttempt(db, ['mailToAcquaintance', `${by}:${userId}`]);
    return false;
  } catch (error) {
    if (error instanceof Refusal) return true;
    throw error;
  }
}
