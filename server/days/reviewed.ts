import { z } from 'zod';
import type { ClosedItem } from '../../src/records/dailyNote';
import { claveSinAcentos } from '../../src/records/names';
import { MOST_LINES } from '../../src/records/provisional';
import { noteDefinition } from '../atlas/history';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { itemId, text } from '../input';
import { day } from '../tasks/changes';

import { allIn, link, relatedEntities, withRelations } from '../tasks/relations';
import { tieLine } from './lines';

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
  { db, workspaceId, userId, closureId, date }: Closing,
  items: readonly Task[],
  kind: 'task' | 'milestone',
): Promise<ClosedItem[]> {
  const isMilestone = kind === 'milestone';
  const noon = sql`least(now(), (${date}::date + time '12:00') at time zone 'UTC')`;
  const saved: ClosedItem[] = [];
  for (const each of items.filter(isMilestone ? isKeptWithEntity : isKept)) {
    const { title, due_date = null, acc = null, owner = null, urgent, hecha } = each;
    const about = allIn(each.related_entities);
    // Somebody may have taken it upon themselves, or taken that person off it.
    const isTheirs = owner !== 'yo' && about.some(({ id }) => id === each.assignee_entity_id);
    const inCharge = isTheirs ? each.assignee_entity_id : null;
    const line = each.line || title;
    const kept = await adoptTask(db, workspaceId, { date, line, closureId });
    if (kept) {
      saved.push({
        ...origin({ ...each, title: kept.title, line }),
        ...kept,
        related_entities: {},
      });
      continue;
    }
    const isDone = isMilestone || hecha === true;
    const { id } = await db.one<{ id: number }>(sql`
      insert into tasks (workspace_id, created_by, closure_id, source_type, source_date, title,
        due_date, action_clarity, owner, urgent, milestone, status, completed_at, closed_on,
        assignee_entity_id)
      values (${workspaceId}, ${userId}, ${closureId}, 'daily_note', ${date}, ${title},
        ${due_date}, ${acc}, ${owner}, ${urgent || null}, ${isMilestone},
        ${isDone ? 'completed' : 'pending'}, ${isDone ? noon : null}, ${isDone ? date : null},
        (select id from knowledge_entities where id = ${inCharge} and workspace_id = ${workspaceId}
          and type = 'person' and deleted_at is null))
      returning id`);
    await link(db, workspaceId, 'task', id, about);
    await tieLine(db, workspaceId, date, line, id);
    saved.push({ ...origin(each), id, due_date, action_clarity: acc, related_entities: {} });
  }
  return withRelations(db, 'task', saved);
}

/** The task that a line became in an earlier closing, and that has stayed since. */
function adoptTask(
  db: Database,
  workspaceId: string,
  { date, line, closureId }: { date: string; line: string; closureId: number },
) {
  return db.maybe<Pick<ClosedItem, 'id' | 'title' | 'due_date' | 'action_clarity'>>(sql`
    update tasks set closure_id = ${closureId}
    from note_lines
    where note_lines.workspace_id = ${workspaceId} and date = ${date}
      and text_key = ${claveSinAcentos(line)} and tasks.id = task_id
      and tasks.workspace_id = ${workspaceId} and deleted_at is null and closure_id is null
    returning tasks.id, title, tasks.due_date, action_clarity`);
}

export async function saveDefinitions(
  { db, workspaceId, userId, closureId, date }: Closing,
  items: readonly Item[],
): Promise<ClosedItem[]> {
  const saved: ClosedItem[] = [];
  for (const each of items.filter(isKeptWithEntity)) {
    const { title, related_entities } = each;
    const { id } = await db.one<{ id: number }>(sql`
      insert into definitions (workspace_id, closure_id, title, date)
      values (${workspaceId}, ${closureId}, ${title}, ${date}) returning id`);
    await link(db, workspaceId, 'definition', id, allIn(related_entities));
    await noteDefinition(db, { workspaceId, userId }, 'definicion', id);
    saved.push({ ...origin(each), id, related_entities: {} });
  }
  return withRelations(db, 'definition', saved);
}

const origin = ({ title, line }: Item) => ({ title, ...(line && line !== title && { line }) });

const isKept = ({ selected, title }: Item) => selected && title !== '';
const isKeptWithEntity = (each: Item) => isKept(each) && allIn(each.related_entities).length > 0;
