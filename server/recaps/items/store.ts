import { claveSinAcentos } from '../../../src/records/names';
import { noteDefinition } from '../../atlas/history';
import type { Database } from '../../database/database';
import { json, sql } from '../../database/sql';
import { requireStaying } from '../../moving/staying';
import { similarityTo } from '../../tasks/similarity';
import type { RecapMaterial } from '../material';
import type { FoundInRecap, FoundKnowledge, FoundProposal } from './found';
import { confusionsIn } from './people';

/** From here on two titles say the same. */
const SAME = 0.75;
/** "Mandar la propuesta" and "Ana mandó la propuesta" */
const SAME_DEED = 0.55;

interface Titled {
  id: number;
  title: string;
}

function closest<Row extends Titled>(rows: readonly Row[], title: string, least = SAME) {
  const likeness = similarityTo(title);
  const [best] = rows
    .map((row) => ({ row, likeness: likeness(row.title) }))
    .filter((row) => row.likeness >= least)
    .sort((a, b) => b.likeness - a.likeness);
  return best?.row;
}

/**
 * Stores what a recap was found to leave behind, and answers the milestones that became tasks. What it had
 * already, or somebody discarded, isn't repeated.
 */
export async function storeFound(
  db: Database,
  recap: RecapMaterial,
  found: FoundInRecap,
): Promise<number[]> {
  const { id, workspace_id: workspaceId } = recap;
  await requireStaying(db, 'meetings', id, workspaceId);
  await db.run(sql`
    update meetings set searched_at = now(), speaker_confusions = ${json(confusionsIn(recap))}
    where id = ${id}`);
  const openTasks = await db.many<Titled>(sql`
    select id, title from tasks
    where workspace_id = ${workspaceId} and deleted_at is null and status in ('pending', 'wip')
      and source_meeting_id is distinct from ${id}
    order by id desc limit 5000`);
  await storeProposals(db, id, found.proposals, openTasks);
  await storeDecisions(db, recap, found.decisions);
  return storeMilestones(db, recap, found.milestones, openTasks);
}

async function storeProposals(
  db: Database,
  meetingId: number,
  found: readonly FoundProposal[],
  openTasks: readonly Titled[],
): Promise<void> {
  const known = await db.many<Titled>(
    sql`select id, title from action_items where meeting_id = ${meetingId}`,
  );
  for (const { title, entityIds, dueDate, clarity, relevance } of found) {
    if (closest(known, title)) continue;
    const duplicate = closest(openTasks, title)?.id ?? null;
    const item = await db.maybe<Titled>(sql`
      insert into action_items
        (meeting_id, title, title_key, due_date, clarity, relevance, duplicate_id)
      values (${meetingId}, ${title}, ${claveSinAcentos(title)}, ${dueDate}, ${clarity}, ${relevance},
        ${duplicate})
      on conflict do nothing returning id, title`);
    if (!item) continue;
    known.push(item);
    await db.run(sql`
      insert into action_item_entities (item_id, entity_id, place)
      select ${item.id}::bigint, entity.id, place
      from unnest(${entityIds}::bigint[]) with ordinality as given(id, place)
      join knowledge_entities entity on entity.id = given.id and entity.deleted_at is null`);
  }
}

async function storeDecisions(
  db: Database,
  { id: meetingId, workspace_id: workspaceId, day }: RecapMaterial,
  found: readonly FoundKnowledge[],
): Promise<void> {
  const older = await db.many<Titled>(sql`
    select id, title from definitions
    where workspace_id = ${workspaceId} and meeting_id is distinct from ${meetingId}
    order by id desc limit 2000`);
  for (const { title, entityIds } of await unseen(db, meetingId, 'decision', found)) {
    const same = closest(older, title)?.id;
    const id =
      same ?? (await insertDecision(db, { workspaceId, meetingId, day, title, entityIds }));
    await db.run(sql`
      insert into recap_findings (meeting_id, kind, title, title_key, definition_id, relation)
      values (${meetingId}, 'decision', ${title}, ${claveSinAcentos(title)}, ${id},
        ${same ? 'existe' : null})
      on conflict do nothing`);
  }
}

interface NewKnowledge extends FoundKnowledge {
  workspaceId: string;
  meetingId: number;
  day: string;
}

async function insertDecision(db: Database, given: NewKnowledge): Promise<number> {
  const { workspaceId, meetingId, day, title, entityIds } = given;
  const { id } = await db.one<{ id: number }>(sql`
    insert into definitions (workspace_id, title, date, meeting_id)
    values (${workspaceId}, ${title}, ${day}, ${meetingId}) returning id`);
  await db.run(sql`
    insert into definition_entities (definition_id, entity_id)
    select ${id}::bigint, id from knowledge_entities
    where id = any(${entityIds}::bigint[]) and deleted_at is null`);
  await noteDefinition(db, { workspaceId, userId: null }, 'definicion', id);
  return id;
}

async function storeMilestones(
  db: Database,
  { id: meetingId, workspace_id: workspaceId, day, date }: RecapMaterial,
  found: readonly FoundKnowledge[],
  openTasks: readonly Titled[],
): Promise<number[]> {
  const made: number[] = [];
  for (const { title, entityIds } of await unseen(db, meetingId, 'hito', found)) {
    // It may tell of a task that nobody has ticked off.
    const open = closest(openTasks, title, SAME_DEED)?.id;
    const id =
      open ?? (await insertMilestone(db, { workspaceId, meetingId, day, title, entityIds }, date));
    if (!open) made.push(id);
    await db.run(sql`
      insert into recap_findings (meeting_id, kind, title, title_key, task_id, relation)
      values (${meetingId}, 'hito', ${title}, ${claveSinAcentos(title)}, ${id},
        ${open ? 'existe' : null})
      on conflict do nothing`);
  }
  return made;
}

async function insertMilestone(db: Database, given: NewKnowledge, at: string): Promise<number> {
  const { workspaceId, meetingId, day, title, entityIds } = given;
  const { id } = await db.one<{ id: number }>(sql`
    insert into tasks (workspace_id, title, source_type, source_meeting_id, source_date, milestone,
      status, completed_at)
    values (${workspaceId}, ${title}, 'recap_hito', ${meetingId}, ${day}, true, 'completed',
      least(now(), ${at}::timestamptz))
    returning id`);
  await db.run(sql`
    insert into task_entities (task_id, entity_id)
    select ${id}::bigint, id from knowledge_entities
    where id = any(${entityIds}::bigint[]) and deleted_at is null`);
  return id;
}

/** What this recap doesn't have yet, discarded or not, each once. */
async function unseen(
  db: Database,
  meetingId: number,
  kind: 'decision' | 'hito',
  found: readonly FoundKnowledge[],
): Promise<FoundKnowledge[]> {
  const known = await db.many<Titled>(sql`
    select id, title from recap_findings where meeting_id = ${meetingId} and kind = ${kind}`);
  return found.filter((each) => {
    if (closest(known, each.title)) return false;
    known.push({ id: 0, title: each.title });
    return true;
  });
}
