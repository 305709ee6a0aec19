import { z } from 'zod';
import type { ClosedItem } from '../../src/records/dailyNote';
import { claveSinAcentos } from '../../src/records/names';
import { MOST_LINES } from '../../src/records/provisional';
import { noteDefinition } from '../atlas/history';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { itemId, text } from '../input';
import { day } from '../tasks/changes';

import { allIn, linkEach, relatedEntities, withRelations } from '../tasks/relations';
import { tieLines } from './lines';

const item = z.object({
  /** What was left out is sent along too. */
  selected: z.boolean().default(true),
  title: text.pipe(z.string().trim()),
  related_entities: relatedEntities.nullish(),
  due_date: day.optional(),
  /** The words of the note that it was found in, where its title is another one by now. */
  line: text.nullish(),
});
export const reviewedItems = z.array(item).max(MOST_LINES).default([]);

const task = item.extend({
  acc: z.number().int().min(0).max(2).nullish(),
  urgent: z.boolean().nullish(),
  owner: z.enum(['yo', 'otro']).nullish(),
  assignee_entity_id: itemId.nullish(),
  /** Done by the time the day was closed. */
  hecha: z.boolean().nullish(),
});
export const reviewedTasks = z.array(task).max(MOST_LINES).default([]);

type Item = z.infer<typeof item>;
type Task = Item & Partial<z.infer<typeof task>>;

interface Closing {
  db: Database;
  workspaceId: string;
  userId: string;
  closureId: number;
  /** The day being closed, which may be a past one. */
  date: string;
}

/** Milestones are tasks that were never open, and count only as something done for somebody or something. */
export async function saveTasks(
  closing: Closing,
  items: readonly Task[],
  kind: 'task' | 'milestone',
): Promise<ClosedItem[]> {
  const { db, workspaceId, date } = closing;
  const chosen = items
    .filter(kind === 'milestone' ? isKeptWithEntity : isKept)
    .map((each) => ({ ...each, line: each.line || each.title }));
  if (chosen.length === 0) return [];
  const adopted = await adoptTasks(closing, chosen);
  const fresh = chosen.filter((each) => !adopted.has(each));
  const ids = await insertTasks(closing, fresh, kind === 'milestone');
  const made = new Map(fresh.map((each, place) => [each, ids[place] as number]));
  const owners = [...made].map(([each, id]) => ({ id, entities: allIn(each.related_entities) }));
  await linkEach(db, workspaceId, 'task', owners);
  const became = [...made].map(([{ line }, id]) => ({ text: line, task_id: id }));
  await tieLines(db, workspaceId, date, became);
  const saved = chosen.map((each): ClosedItem => {
    const { due_date = null, acc = null } = each;
    const task = adopted.get(each) ?? {
      id: made.get(each) as number,
      title: each.title,
      due_date,
      action_clarity: acc,
    };
    return { ...origin({ ...each, title: task.title }), ...task, related_entities: {} };
  });
  return withRelations(db, 'task', saved);
}

/** In the order in which they are given. */
function insertTasks(
  { db, workspaceId, userId, closureId, date }: Closing,
  tasks: readonly Task[],
  isMilestone: boolean,
): Promise<number[]> {
  const noon = sql`least(now(), (${date}::date + time '12:00') at time zone 'UTC')`;
  const given = tasks.map((each, place) => {
    const { title, due_date, acc, owner, urgent, hecha, assignee_entity_id: assignee } = each;
    // Somebody may have taken it upon themselves, or taken that person off it.
    const isTheirs =
      owner !== 'yo' && allIn(each.related_entities).some(({ id }) => id === assignee);
    const is_done = isMilestone || hecha === true;
    const in_charge = isTheirs ? assignee : null;
    return { place, title, due_date, acc, owner, urgent: urgent || null, is_done, in_charge };
  });
  return db.ids(sql`
    insert into tasks (workspace_id, created_by, closure_id, source_type, source_date, title,
      due_date, action_clarity, owner, urgent, milestone, status, completed_at, closed_on,
      assignee_entity_id)
    select ${workspaceId}, ${userId}, ${closureId}, 'daily_note', ${date}, title, due_date, acc, owner,
      urgent, ${isMilestone}, case when is_done then 'completed' else 'pending' end,
      case when is_done then ${noon} end, case when is_done then ${date}::date end, person.id
    from jsonb_to_recordset(${json(given)}) as given (place int, title text, due_date date, acc int,
      owner text, urgent boolean, is_done boolean, in_charge bigint)
    left join knowledge_entities person on person.id = in_charge and type = 'person'
      and workspace_id = ${workspaceId} and deleted_at is null
    order by place returning tasks.id`);
}

type Adopted = Pick<ClosedItem, 'id' | 'title' | 'due_date' | 'action_clarity'>;

/** The tasks that lines became in an earlier closing, and that have stayed since. */
async function adoptTasks<Given extends { line: string }>(
  { db, workspaceId, closureId, date }: Closing,
  items: readonly Given[],
): Promise<Map<Given, Adopted>> {
  const keys = new Map(items.toReversed().map((each) => [claveSinAcentos(each.line), each]));
  const tasks = await db.many<Adopted & { text_key: string }>(sql`
    update tasks set closure_id = ${closureId}
    from note_lines
    where note_lines.workspace_id = ${workspaceId} and date = ${date}
      and text_key = any(${[...keys.keys()]}) and tasks.id = task_id
      and tasks.workspace_id = ${workspaceId} and deleted_at is null and closure_id is null
    returning text_key, tasks.id, title, tasks.due_date, action_clarity`);
  return new Map(tasks.map(({ text_key, ...task }) => [keys.get(text_key) as Given, task]));
}

export async function saveDefinitions(
  { db, workspaceId, userId, closureId, date }: Closing,
  items: readonly Item[],
): Promise<ClosedItem[]> {
  const chosen = items.filter(isKeptWithEntity);
  if (chosen.length === 0) return [];
  const ids = await db.ids(sql`
    insert into definitions (workspace_id, closure_id, title, date)
    select ${workspaceId}, ${closureId}, title, ${date}
    from unnest(${chosen.map(({ title }) => title)}::text[]) with ordinality as given (title, place)
    order by place returning id`);
  const made = chosen.map((each, place) => ({ ...each, id: ids[place] as number }));
  const owners = made.map((each) => ({ id: each.id, entities: allIn(each.related_entities) }));
  await linkEach(db, workspaceId, 'definition', owners);
  await noteDefinition(db, { workspaceId, userId }, 'definicion', ...ids);
  const saved = made.map((each) => ({ ...origin(each), id: each.id, related_entities: {} }));
  return withRelations(db, 'definition', saved);
}

const origin = ({ title, line }: Item) => ({ title, ...(line && line !== title && { line }) });

const isKept = ({ selected, title }: Item) => selected && title !== '';
const isKeptWithEntity = (each: Item) => isKept(each) && allIn(each.related_entities).length > 0;
