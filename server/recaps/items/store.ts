import { partsOfLine } from '../../../src/records/lines/doers';
import { claveSinAcentos } from '../../../src/records/names';
import { palabrasDe } from '../../../src/records/search';
import { noteDefinition } from '../../atlas/history';
import type { Database } from '../../database/database';
import { json, sql } from '../../database/sql';
import { requireStaying } from '../../moving/staying';
import { resembling, type Telling } from '../../tasks/sameThing';
import { isNamed } from '../gather';
import type { RecapMaterial } from '../material';
import { fileUnder } from '../tagging';
import { REWORDED } from './byModel';
import type { FoundInRecap, FoundKnowledge, FoundProposal } from './found';
import { areAlike, confusionsIn } from './people';

/** From here on two titles may say the same. */
const ALIKE = 0.75;
/** "Mandar la propuesta" and "Ana mandó la propuesta" */
const ALIKE_DEED = 0.55;

interface Titled {
  id: number;
  title: string;
  /** What `toldBy` found: thousands of open tasks are compared with each thing that a recap leaves to do. */
  told?: string;
}

/** Whose it is tells nothing about what it is. */
const toldBy = (row: Titled): string => (row.told ??= partsOfLine(row.title).told);
const alike = <Row extends Titled>(rows: readonly Row[], title: string, least = ALIKE) =>
  resembling(rows, partsOfLine(title).told, { textOf: toldBy, least });
const same = <Row extends Titled>(rows: readonly Row[], title: string, least = ALIKE) =>
  alike(rows, title, least).flatMap(({ row, telling }) => (telling === 'same' ? row : []));

interface Earlier extends Titled {
  /** This search has found it, or found it anew. */
  isFound?: boolean;
}
/** What a recap has of it already. What an earlier search left is each one thing of this search. */
function hadBefore<Row extends Earlier>(known: readonly Row[], title: string): Row[] {
  const told = same(known, title);
  if (told.length > 0) return told;
  const free = known.filter(({ isFound }) => !isFound);
  return same(free, title, REWORDED).slice(0, 1);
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
  await storeProposals(db, recap, found.proposals, openTasks);
  const about = Object.values(found).flatMap((list: FoundKnowledge[]) =>
    list.flatMap(({ entityIds }) => entityIds),
  );
  await fileUnder(db, recap, about);
  await storeDecisions(db, recap, found.decisions);
  return storeMilestones(db, recap, found.milestones, openTasks);
}

interface Known extends Earlier {
  /** Whose it is by now. */
  person: string | null;
  /** Nobody has decided about it yet. */
  is_open: boolean;
  /** Whom this search found it for. */
  foundFor?: string | null;
}

async function storeProposals(
  db: Database,
  { id: meetingId, atlas }: RecapMaterial,
  found: readonly FoundProposal[],
  openTasks: readonly Titled[],
): Promise<void> {
  const known = await db.many<Known>(sql`
    select id, title, not accepted and not discarded as is_open, (
      select canonical_name from action_item_entities
      join knowledge_entities entity on entity.id = entity_id
      where item_id = item.id and type = 'person' and deleted_at is null order by place limit 1
    ) as person
    from action_items item where meeting_id = ${meetingId} order by id`);
  for (const { title: told, who, entityIds, ...rest } of found) {
    const before = hadBefore(known, told);
    const isFor = (name: string | null | undefined) => Boolean(who && name && areAlike(who, name));
    const isKnown = ({ person, title }: Known) => isFor(person ?? partsOfLine(title).doers[0]);
    // Somebody may have given it to another person since: only what one search finds for two people is two things.
    const item =
      before.find(isKnown) ?? before.find(({ foundFor }) => !foundFor || !who || isFor(foundFor));
    if (item) {
      item.foundFor ??= who;
      item.isFound = true;
      // Somebody may have added to the atlas who was missing there.
      if (item.is_open && !item.person) await tie(db, item.id, entityIds);
      continue;
    }
    // Whom the atlas lacks is told by the title alone, and so is who else has the same to do.
    const needsName = who && isNamed(who) && (before.length > 0 || !atlas.personCalled(who));
    const title = needsName && !isNamedIn(told, who) ? `${who}: ${told}` : told;
    const duplicate = same(openTasks, title)[0]?.id ?? null;
    const added = await db.maybe<Titled>(sql`
      insert into action_items
        (meeting_id, title, title_key, due_date, remind_time, clarity, relevance, duplicate_id)
      values (${meetingId}, ${title}, ${claveSinAcentos(title)}, ${rest.dueDate}, ${rest.remindTime},
        ${rest.clarity}, ${rest.relevance}, ${duplicate})
      on conflict do nothing returning id, title`);
    if (!added) continue;
    known.push({ ...added, person: who, foundFor: who, is_open: false, isFound: true });
    await tie(db, added.id, entityIds);
  }
}

const isNamedIn = (title: string, who: string) =>
  palabrasDe(title.replace(/[^\p{L}]+/gu, ' ')).includes(palabrasDe(who)[0] ?? '');

const tie = (db: Database, itemId: number, entityIds: readonly number[]) =>
  db.run(sql`
    insert into action_item_entities (item_id, entity_id, place)
    select ${itemId}::bigint, entity.id, place
    from unnest(${entityIds}::bigint[]) with ordinality as given(id, place)
    join knowledge_entities entity on entity.id = given.id and entity.deleted_at is null
    on conflict do nothing`);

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
    const before = alike(older, title);
    const of = (wanted: Telling) => before.find(({ telling }) => telling === wanted)?.row.id;
    const [known, changed = null] = [of('same'), of('changed')];
    const id =
      known ?? (await insertDecision(db, { workspaceId, meetingId, day, title, entityIds }));
    const relation = known ? 'existe' : changed && 'cambia';
    await db.run(sql`
      insert into recap_findings
        (meeting_id, kind, title, title_key, definition_id, relation, changes_id)
      values (${meetingId}, 'decision', ${title}, ${claveSinAcentos(title)}, ${id}, ${relation},
        ${known ? null : changed})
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
    const open = same(openTasks, title, ALIKE_DEED)[0]?.id;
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
  const known = await db.many<Earlier>(sql`
    select id, title from recap_findings where meeting_id = ${meetingId} and kind = ${kind}`);
  return found.filter((each) => {
    const [before] = hadBefore(known, each.title);
    if (before) before.isFound = true;
    else known.push({ id: 0, title: each.title, isFound: true });
    return !before;
  });
}
