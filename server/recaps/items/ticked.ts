import type { EntityTypeKey } from '../../../src/records/entity';
import { partsOfLine } from '../../../src/records/lines/doers';
import { textoDeRenglones } from '../../../src/records/lines/noteText';
import { splitNoteLines } from '../../../src/records/lines/outline';
import { claveSinAcentos } from '../../../src/records/names';
import type { Database } from '../../database/database';
import { json, sql } from '../../database/sql';
import { taskChanges } from '../../tasks/changes';
import { resembling } from '../../tasks/sameThing';
import { isOurs } from '../../tools/ties';
import { acceptItem, type Deciding, unacceptItem } from './decide';
import { areAlike } from './people';

interface Item {
  id: number;
  titles: string[];
  accepted: boolean;
  task_id: number | null;
  milestone: boolean | null;
  is_done: boolean;
  /** Whose it is and what it belongs to. */
  entities: { type: EntityTypeKey; names: string[] }[];
}

const itemsOf = (db: Database, meetingId: number) =>
  db.many<Item>(sql`
    select item.id, array_remove(array[item.title, task.title], null) as titles, accepted, task_id,
      milestone, coalesce(accepted and status = 'completed', false) as is_done,
      array(
        select json_build_object('type', type, 'names', canonical_name || aliases)
        from knowledge_entities entity
        where deleted_at is null and (entity.id = assignee_entity_id
          or entity.id in (select entity_id from action_item_entities where item_id = item.id)
          or entity.id in (select entity_id from task_entities where task_id = task.id))) as entities
    from action_items item left join tasks task on task.id = task_id and task.deleted_at is null
    where meeting_id = ${meetingId} and not discarded order by item.id`);

/** The line tells the same in other words, with who does it and by when. */
const ALIKE = 0.6;

function itemOfLine(items: readonly Item[], line: string): Item | undefined {
  const { told, doers } = partsOfLine(line);
  const isTheirs = ({ entities, titles }: Item) => {
    const people = entities.filter(({ type }) => type === 'person').flatMap(({ names }) => names);
    const names = people.length > 0 ? people : titles.flatMap((title) => partsOfLine(title).doers);
    const isOne = (doer: string) => names.some((name) => areAlike(doer, name));
    return doers.length === 0 || names.length === 0 || doers.some(isOne);
  };
  const titles = items
    .filter(isTheirs)
    .flatMap((item) => item.titles.map((title) => ({ item, told: partsOfLine(title).told })));
  return resembling(titles, told, { textOf: (each) => each.told, least: ALIKE }).find(
    ({ telling }) => telling === 'same',
  )?.row.item;
}

/**
 * Does to what a recap left behind what somebody did to the boxes of its summary. Answers the tasks that
 * changed.
 */
export async function followTicks(
  db: Database,
  acting: Deciding,
  meetingId: number,
  { before, after }: { before: string; after: string },
): Promise<number[]> {
  const was = ticksOf(before);
  const changed = [...ticksOf(after)].filter(
    ([key, { isDone }]) => isDone !== (was.get(key)?.isDone ?? false),
  );
  if (changed.length === 0) return [];
  // Its tasks may still be searched for.
  for (const [, { text, isDone }] of changed) {
    await db.run(sql`
      update recap_work
      set ticked = ${isDone ? sql`ticked || ${json({ [text]: acting.userId })}` : sql`ticked - ${text}::text`}
      where meeting_id = ${meetingId}`);
  }
  const items = await itemsOf(db, meetingId);
  const tasks: number[] = [];
  for (const [, { text, isDone }] of changed) {
    const item = itemOfLine(items, text);
    const taskId = item && (await mark(db, acting, item, isDone));
    if (taskId) tasks.push(taskId);
  }
  return tasks;
}

/** Finishes what somebody ticked off before it was found. Answers the tasks. */
export async function followEarlyTicks(
  db: Database,
  { workId, workspaceId, meetingId }: { workId: number; workspaceId: string; meetingId: number },
): Promise<number[]> {
  // Whoever ticks a box from here on finds the items.
  const work = await db.maybe<{ ticked: Record<string, string> }>(
    sql`select ticked from recap_work where id = ${workId} for update`,
  );
  const items = await itemsOf(db, meetingId);
  const tasks: number[] = [];
  for (const [text, userId] of Object.entries(work?.ticked ?? {})) {
    const item = itemOfLine(items, text);
    const taskId = item && !item.is_done && (await mark(db, { workspaceId, userId }, item, true));
    if (taskId) tasks.push(taskId);
  }
  return tasks;
}

/** A new summary in which the boxes of what is done already are ticked: an empty one would open it again. */
export async function withTicks(db: Database, meetingId: number, summary: string): Promise<string> {
  const items = await itemsOf(db, meetingId);
  if (!items.some((item) => item.is_done)) return summary;
  return summary.replace(EMPTY_BOX, (line, begin: string, text: string) =>
    itemOfLine(items, text.replaceAll('**', ''))?.is_done ? `${begin}[x] ${text}` : line,
  );
}

const EMPTY_BOX = /^(\s*- )\[ \]\s+(.*)$/gm;

/** A proposal that is done goes down in the history, and is a proposal again when its box is emptied. */
async function mark(
  db: Database,
  acting: Deciding,
  { id, accepted, task_id: taskId, milestone }: Item,
  isDone: boolean,
): Promise<number | null> {
  if (!accepted) return isDone ? acceptItem(db, acting, id, true) : null;
  if (milestone && !isDone) {
    await unacceptItem(db, { itemId: id, taskId });
    return taskId;
  }
  const status = isDone ? 'completed' : 'pending';
  await db.run(sql`
    update tasks set ${taskChanges({ status })}
    where id = ${taskId} and (status = 'completed') <> ${isDone} and ${isOurs}`);
  return taskId;
}

function ticksOf(content: string): Map<string, { text: string; isDone: boolean }> {
  const lines = splitNoteLines(textoDeRenglones(content));
  return new Map(lines.map(({ text, hecha: isDone }) => [claveSinAcentos(text), { text, isDone }]));
}
