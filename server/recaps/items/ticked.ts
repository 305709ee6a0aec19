import { textoDeRenglones } from '../../../src/records/lines/noteText';
import { splitNoteLines } from '../../../src/records/lines/outline';
import { claveSinAcentos } from '../../../src/records/names';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import { taskChanges } from '../../tasks/changes';
import { similarityTo } from '../../tasks/similarity';
import { isOurs } from '../../tools/ties';
import { acceptItem, type Deciding, unacceptItem } from './decide';

interface Item {
  id: number;
  title: string;
  accepted: boolean;
  task_id: number | null;
  milestone: boolean | null;
}

/** The line tells the same in other words, with who does it and by when. */
const SAME = 0.6;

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
  const items = await db.many<Item>(sql`
    select item.id, coalesce(task.title, item.title) as title, accepted, task_id, milestone
    from action_items item left join tasks task on task.id = task_id and task.deleted_at is null
    where meeting_id = ${meetingId} and not discarded`);
  const tasks: number[] = [];
  for (const [, { text, isDone }] of changed) {
    const likeness = similarityTo(text);
    const [closest] = items
      .map((item) => ({ item, likeness: likeness(item.title) }))
      .filter((each) => each.likeness >= SAME)
      .sort((a, b) => b.likeness - a.likeness);
    const taskId = closest && (await mark(db, acting, closest.item, isDone));
    if (taskId) tasks.push(taskId);
  }
  return tasks;
}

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
  return new Map(
    lines.map(({ text, hecha: isDone }) => [
      claveSinAcentos(text),
      // "Ana: mandar la propuesta (→ 12/03, min 4)"
      { text: text.replace(/^[^:]{2,40}: |(?<!\s)\s*\([^()]*\)$/g, ''), isDone },
    ]),
  );
}
