import type {
  ActionablesSummary,
  ActionItem,
  RecapKnowledgeItem,
  RecapLeftovers,
  SpeakerConfusion,
} from '../../../src/records/actionItem';
import type { TaskStatus } from '../../../src/records/task';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import { relationsOf } from '../../tasks/relations';
import { entitiesOfItems, entitiesOfTasks, type Named } from './entities';

interface ItemRow {
  id: number | null;
  task_id: number | null;
  title: string;
  accepted: boolean;
  due_date: string | null;
  remind_time: string | null;
  clarity: number | null;
  relevance: 'key' | 'secondary' | null;
  status: TaskStatus | null;
  backlog: boolean | null;
  urgent: boolean | null;
  duplicate_id: number | null;
  duplicate_title: string | null;
}

/** Confirmed proposals speak with the words of their task; tasks that the recap has besides come last. */
const rows = (meetingId: number) => sql`
  select item.id, task.id as task_id, coalesce(task.title, item.title) as title, accepted,
    case when accepted then task.due_date else item.due_date end as due_date,
    case when accepted then task.remind_time else item.remind_time end as remind_time,
    coalesce(task.action_clarity, clarity) as clarity, relevance, task.status, task.backlog,
    task.urgent, duplicate.id as duplicate_id, duplicate.title as duplicate_title
  from action_items item
  left join tasks task on accepted and task.id = item.task_id and task.deleted_at is null
  left join tasks duplicate on duplicate.id = duplicate_id and duplicate.deleted_at is null
  where meeting_id = ${meetingId} and not discarded and (not accepted or task.id is not null)
  union all
  select null, id, title, true, due_date, remind_time, action_clarity, null, status, backlog, urgent,
    null, null
  from tasks
  where source_meeting_id = ${meetingId} and deleted_at is null and not milestone
    and not exists (select 1 from action_items where task_id = tasks.id)
  order by id nulls last, task_id`;

interface Reader {
  canEdit: boolean;
  /** Guests learn nothing of the tasks and decisions that a recap resembles: those aren't theirs. */
  isMember: boolean;
}

export async function leftoversOf(
  db: Database,
  meetingId: number,
  { canEdit, isMember }: Reader,
): Promise<RecapLeftovers> {
  const stored = await db.many<ItemRow>(rows(meetingId));
  const found = isMember ? stored : stored.map((row) => ({ ...row, duplicate_id: null }));
  const taskIds = found.flatMap(({ task_id }) => task_id ?? []);
  const ofItems = await entitiesOfItems(
    db,
    found.flatMap(({ id }) => id ?? []),
  );
  const ofTasks = await entitiesOfTasks(db, taskIds);
  const related = await relationsOf(db, 'task', taskIds);
  const meeting = await db.one<{ searched: boolean; confusions: SpeakerConfusion[] }>(sql`
    select searched_at is not null as searched, speaker_confusions as confusions
    from meetings where id = ${meetingId}`);
  const knowledge = (await findingsOf(db, meetingId)).map(({ kind, item }) => ({
    kind,
    item: isMember ? item : { ...item, relation: null, ref_title: null, ref_task_status: null },
  }));
  return {
    rows: found.map((row) => ({
      ...itemOf(row),
      ...slotsOf((row.task_id ? ofTasks.get(row.task_id) : row.id && ofItems.get(row.id)) || []),
      task_related_entities: (row.task_id && related.get(row.task_id)) || null,
    })),
    canEdit,
    decisiones: knowledge.filter(({ kind }) => kind === 'decision').map(({ item }) => item),
    hitos: knowledge.filter(({ kind }) => kind === 'hito').map(({ item }) => item),
    confusiones: meeting.confusions,
    buscado: meeting.searched,
  };
}

function itemOf(row: ItemRow) {
  const { id, task_id, title, accepted, due_date, remind_time, relevance, urgent } = row;
  const hasDuplicate = !accepted && row.duplicate_id !== null;
  return {
    id: id === null ? `t${task_id}` : `a${id}`,
    actionable_id: id,
    task_id,
    title,
    accepted,
    due_date,
    remind_time,
    relevance,
    urgent,
    task_status: row.status === 'pending' && row.backlog ? ('backlog' as const) : row.status,
    duplicate: hasDuplicate
      ? { id: row.duplicate_id ?? 0, title: row.duplicate_title ?? '' }
      : null,
    can_delete: id !== null && !accepted,
    acc: row.clarity,
  };
}

type Slots = Pick<
  ActionItem,
  'person' | 'org' | 'project' | 'category' | 'people_extra' | 'projects_extra'
>;

function slotsOf(entities: readonly Named[]): Slots {
  const of = (...types: string[]) => entities.filter(({ type }) => types.includes(type));
  const [person = null, ...people_extra] = of('person');
  const [project = null, ...projects_extra] = of('project');
  const [org = null] = of('organization');
  const [category = null] = of('category', 'entity');
  return { person, org, project, category, people_extra, projects_extra };
}

interface FindingRow extends Omit<RecapKnowledgeItem, 'related_entities'> {
  kind: 'decision' | 'hito';
  definition_id: number | null;
  task_id: number | null;
}

async function findingsOf(db: Database, meetingId: number) {
  const found = await db.many<FindingRow>(sql`
    select finding.id, finding.kind, finding.title, relation, definition_id, task_id,
      case relation when 'cambia' then changed.title
        when 'existe' then coalesce(definition.title, task.title) end as ref_title,
      case when relation = 'existe' then task.status end as ref_task_status
    from recap_findings finding
    left join definitions definition on definition.id = definition_id
    left join definitions changed on changed.id = changes_id
    left join tasks task on task.id = task_id and task.deleted_at is null
    where finding.meeting_id = ${meetingId} and not finding.discarded
      and (task_id is null or task.id is not null)
    order by finding.id`);
  const [ofDefinitions, ofTasks] = [
    await relationsOf(
      db,
      'definition',
      found.flatMap((row) => row.definition_id ?? []),
    ),
    await relationsOf(
      db,
      'task',
      found.flatMap((row) => row.task_id ?? []),
    ),
  ];
  return found.map(({ kind, definition_id, task_id, ...finding }) => {
    const lists =
      (definition_id && ofDefinitions.get(definition_id)) || (task_id && ofTasks.get(task_id));
    const { people = [], organizations = [], projects = [] } = lists || {};
    return { kind, item: { ...finding, related_entities: { people, organizations, projects } } };
  });
}

/** How much each recap left behind, for the list of recaps. */
export async function countsOf(db: Database, workspaceId: string): Promise<ActionablesSummary> {
  const counts = await db.many<{ id: number; tasks: number; pending: number }>(sql`
    select meeting_id as id, count(*) filter (where is_task) as tasks,
      count(*) filter (where not is_task) as pending
    from (
      select meeting_id, false as is_task from action_items
      where not accepted and not discarded and duplicate_id is null
      union all
      select source_meeting_id, true from tasks
      where workspace_id = ${workspaceId} and source_meeting_id is not null
        and deleted_at is null and not milestone) as item
    join meetings on meetings.id = meeting_id
    where workspace_id = ${workspaceId} and meetings.deleted_at is null
    group by meeting_id`);
  return Object.fromEntries(counts.map(({ id, ...count }) => [id, count]));
}
