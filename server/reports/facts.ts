import { setImmediate as nextTurn } from 'node:timers/promises';
import type { ClosureContent } from '../../src/records/dailyNote';
import { isoDay } from '../../src/records/days';
import { textoPlano } from '../../src/records/lines/noteText';
import type { IntelligenceItem } from '../../src/records/lines/types';
import { claveSinAcentos } from '../../src/records/names';
import { knownAtlas } from '../atlas/known';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { writtenIn } from '../dateOrder';
import { asMaterial } from '../documents/asMarkdown';
import { readTexts } from '../longTexts/read';
import { summariesOf } from '../recaps/summaries';

export interface Range {
  from: string;
  to: string;
}

/** When and where somebody asks: days are those of their clock. */
export interface Where {
  today: string;
  timezone: string;
}

export interface Fact {
  /** Null for what only a note says. */
  id: number | null;
  title: string;
  /** The day that it belongs to. */
  date: string;
  /** Projects, organizations and people that it is about. */
  about: { name: string; type: string }[];
}

interface TaskFact extends Fact {
  due_date: string | null;
  status: string;
}

/** What the tables tell of a workspace's days. */
export interface Facts {
  done: TaskFact[];
  /** What only notes say was done: closing a day makes tasks of what is somebody's or something's. */
  noted: Fact[];
  cancelled: TaskFact[];
  decisions: Fact[];
  meetings: (Fact & { summary: string })[];
  documents: Fact[];
  /** Those that say something. */
  notes: { date: string; text: string }[];
  /** Open tasks whose date has passed. */
  late: TaskFact[];
  /** What is due in the days after. */
  next: TaskFact[];
  /** How many there are, also where only the last ones are told. */
  totals: Record<'done' | 'meetings' | 'decisions' | 'late' | 'documents', number>;
}

/** A team of ten has half of that in a year. */
const MOST = 10_000;
/** Each comes with its summary. */
const MOST_MEETINGS = 2_000;

type Counted<Row> = Row & { total: number };
const totalOf = (rows: readonly Counted<object>[]) => rows[0]?.total ?? 0;
const all = sql`count(*) over ()::int as total`;

const about = (links: SqlText, owner: SqlText, id: SqlText) => sql`(
  select coalesce(json_agg(json_build_object('name', canonical_name, 'type', type)
    order by array_position(array['project', 'organization', 'person'], type), name_key), '[]')
  from ${links} join knowledge_entities entity on entity.id = entity_id and entity.deleted_at is null
  where ${owner} = ${id}) as about`;

export async function factsOf(
  db: Database,
  workspaceId: string,
  { from, to }: Range,
  { today = isoDay(), timezone = 'UTC' }: Partial<Where> = {},
): Promise<Facts> {
  const during = (day: SqlText) => sql`${day} between ${from}::date and ${to}::date`;
  const dayOf = (moment: SqlText) => sql`(${moment} at time zone ${timezone}::text)::date`;
  const tasks = (where: SqlText, day: SqlText, order = day) =>
    db.many<Counted<TaskFact>>(sql`
      select id, title, ${day} as date, due_date, status, ${all},
        ${about(sql`task_entities`, sql`task_id`, sql`tasks.id`)}
      from tasks where workspace_id = ${workspaceId} and deleted_at is null and ${where}
      order by ${order}, id limit ${MOST}`);
  const ended = dayOf(sql`completed_at`);
  const closed = async (status: string) =>
    (
      await tasks(sql`status = ${status} and ${during(ended)}`, ended, sql`completed_at desc`)
    ).reverse();
  const isOpen = sql`status in ('pending', 'wip') and not backlog`;
  // What is due today can still be done.
  const isLate = sql`(due_date <= ${to}::date and due_date < ${today}::date)`;
  const written = await db.many<{
    date: string;
    content: string;
    closure: ClosureContent | null;
  }>(sql`
    select date, daily_notes.content, day_closures.content as closure
    from daily_notes left join day_closures on day_closures.id = closure_id
    where daily_notes.workspace_id = ${workspaceId} and ${during(sql`date`)} order by date`);
  const notes: WrittenNote[] = [];
  for (const { content, ...note } of written) {
    const text = asMaterial(content);
    if (text) notes.push({ ...note, text, plain: textoPlano(content) });
    // A year has many: others are answered in between.
    await nextTurn();
  }
  const noted = await readNotes(db, workspaceId, notes);
  const done = await closed('completed');
  const late = await tasks(sql`${isOpen} and ${isLate}`, sql`due_date`);
  const decisions = await db.many<Counted<Fact>>(sql`
    select id, title, date, ${all},
      ${about(sql`definition_entities`, sql`definition_id`, sql`definitions.id`)}
    from definitions where workspace_id = ${workspaceId} and ${during(sql`date`)}
    order by date desc, id desc limit ${MOST}`);
  const held = await db.many<Counted<Fact & { id: number }>>(sql`
    select id, name as title, ${dayOf(sql`meetings.date`)} as date, ${all},
      ${about(sql`meeting_entities`, sql`meeting_id`, sql`meetings.id`)}
    from meetings where workspace_id = ${workspaceId} and deleted_at is null
      and ${during(dayOf(sql`meetings.date`))}
    order by meetings.date desc, id desc limit ${MOST_MEETINGS}`);
  const summaries = await summariesOf(db, held);
  const meetings = held.map((meeting) => ({
    ...meeting,
    summary: summaries.get(meeting.id) ?? '',
  }));
  const documents = await db.many<Counted<Fact>>(sql`
    select id, name as title, ${dayOf(sql`updated_at`)} as date, ${all},
      ${about(sql`document_entities`, sql`document_id`, sql`documents.id`)}
    from documents where workspace_id = ${workspaceId} and deleted_at is null
      and ${during(dayOf(sql`updated_at`))} and name <> ''
    order by updated_at desc, id desc limit ${MOST}`);
  return {
    notes: notes.map(({ date, text }) => ({ date, text })),
    noted: noted.done,
    cancelled: await closed('cancelled'),
    next: await tasks(
      sql`${isOpen} and not ${isLate}
        and due_date <= ${to}::date + greatest(7, ${to}::date - ${from}::date + 1)`,
      sql`due_date`,
    ),
    done,
    late,
    meetings: meetings.reverse(),
    decisions: [...decisions.reverse(), ...noted.decisions],
    documents: documents.reverse(),
    totals: {
      done: totalOf(done) + noted.done.length,
      meetings: totalOf(meetings),
      decisions: totalOf(decisions) + noted.decisions.length,
      late: totalOf(late),
      documents: totalOf(documents),
    },
  };
}

interface WrittenNote {
  date: string;
  /** As Markdown. */
  text: string;
  /** Its words alone, as the rules read them. */
  plain: string;
  /** What was made of it when its day was closed. */
  closure: ClosureContent | null;
}

/** What was decided and done, in the words of the notes, without what the tables have or somebody left out. */
async function readNotes(
  db: Database,
  workspaceId: string,
  notes: readonly WrittenNote[],
): Promise<{ decisions: Fact[]; done: Fact[] }> {
  if (notes.length === 0) return { decisions: [], done: [] };
  const atlas = await knownAtlas(db, workspaceId);
  const { isMonthFirst } = await writtenIn(db, workspaceId, '');
  const factsIn = (date: string, items: readonly IntelligenceItem[]) =>
    items.map(({ text, relatedProjects = [], relatedOrganizations = [], relatedPersons = [] }) => ({
      id: null,
      title: text,
      date,
      about: [...relatedProjects, ...relatedOrganizations, ...relatedPersons].flatMap((name) => {
        const entity = atlas.of(name);
        return entity ? [{ name: entity.canonical_name, type: entity.type }] : [];
      }),
    }));
  const found = await readTexts(
    'findings',
    notes.map(({ date: day, plain: text }) => ({
      date: { day, isMonthFirst },
      text,
      known: atlas.names,
    })),
    { db, workspaceId, texts: notes.map(({ plain }) => plain) },
  ).catch((error) => {
    // There is more to tell of a time than what its notes say between the lines.
    console.error('[reports] notes:', error);
    return [];
  });
  const read = notes.flatMap(({ date, closure }, index) => {
    const settled = linesSettledBy(closure);
    const isNews = (item: IntelligenceItem) => !settled.has(claveSinAcentos(item.text));
    const { definitions = [], worklog = [] } = found[index] ?? {};
    return { date, definitions: definitions.filter(isNews), worklog: worklog.filter(isNews) };
  });
  return {
    decisions: read.flatMap(({ date, definitions }) => factsIn(date, definitions)),
    done: read.flatMap(({ date, worklog }) => factsIn(date, worklog)),
  };
}

function linesSettledBy(closure: ClosureContent | null): Set<string> {
  const { tasks = [], definitions = [], worklog = [], left_out = [] } = closure ?? {};
  const saved = [...tasks, ...definitions, ...worklog].map(({ line, title }) => line ?? title);
  return new Set([...saved, ...left_out].map(claveSinAcentos));
}
