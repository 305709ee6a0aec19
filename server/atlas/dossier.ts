/*
 * Collects what is known of one entity into a single answer: notes, relations, tasks, decisions,
 * documents, meetings and its folder. `dossierOf` works out the names to search for and the folder
 * first, as several of the lists depend on them, and then fills the lists one after another. Long
 * texts are shortened twice: the database sends a generous beginning, and after it has been turned
 * into plain text it is cut to the exact length.
 */
import type { EntityDossier } from '../../src/records/atlas';
import { bloquesDeMarkdown } from '../../src/records/markdown';
import { linesOfBlocks, linesOfContent, told } from '../../src/records/plainText';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { isAbout, listDecisions } from '../days/decisions';
import { lightDocument } from '../documents/list';
import { withFolder } from '../documents/tree';
import { lightMeeting } from '../recaps/light';
import { listTasks } from '../tasks/list';
import type { EntityRow } from './entities';
import { folderOf } from './folder';
import { isTaskOf, latestNaming, type Mentions, mentionsOf } from './mentions';
import { listRelations } from './relations';

/**
 * `excerpt_chars` is the final length of each excerpt and snippet, and also sets how much text the
 * database sends for documents and meetings.
 */
interface Limits {
  excerpt_chars: number;
  note_limit: number;
  /** Of those to do, and of those done. */
  task_limit: number;
  doc_limit: number;
  meeting_limit: number;
}

/** Everything that the workspace holds about an entity, the latest first. */
export async function dossierOf(
  db: Database,
  workspaceId: string,
  entity: EntityRow,
  limits: Limits,
): Promise<EntityDossier> {
  const { id } = entity;
  const mentions = await mentionsOf(db, workspaceId, [entity.canonical_name, ...entity.aliases]);
  // A piece of SQL, not a result: it is used once to list these documents and once to keep them
  // out of those that merely name the entity.
  const tagged = sql`select document_id from document_entities where entity_id = ${id}`;
  const carpeta = await folderOf(db, workspaceId, entity);
  // Only the entries marked `raiz` count. With none the list is empty, and `id <> all` of an empty
  // list holds for every document, so nothing is left out.
  const folders = carpeta.docs.flatMap(({ id, raiz }) => (raiz ? id : []));
  return {
    notes: await notesNaming(db, workspaceId, mentions, limits),
    relations: await listRelations(db, workspaceId, { entityId: id }),
    ...(await tasksOf(db, workspaceId, entity, limits)),
    definitions: await listDecisions(db, { where: isAbout(id), limit: 200 }),
    documents: await documentsAmong(db, tagged, limits),
    documents_naming: await documentsAmong(
      db,
      sql`${latestNaming(mentions)} and id <> all(${folders}) except ${tagged}`,
      limits,
    ),
    meetings: await meetingsOf(db, id, limits),
    carpeta,
  };
}

/** How many of those that are due first are there in any case. */
const NEXT = 5;

/** The first of those to do and of those done, and how many more of each there are. */
async function tasksOf(
  db: Database,
  workspaceId: string,
  entity: EntityRow,
  { task_limit: limit }: Limits,
): Promise<Pick<EntityDossier, 'tasks' | 'tasks_left'>> {
  const isOfEntity = await isTaskOf(db, workspaceId, entity);
  // What a recap noted as a milestone goes with the finished tasks, even while its status is still
  // open.
  const isMilestone = sql`(tasks.status = 'completed' or source_type = 'recap_hito')`;
  const all = sql`${isOfEntity} and tasks.status <> 'cancelled'`;
  // Counted without the limit, so that what the lists below leave out can be told.
  const { open, done } = await db.one<{ open: number; done: number }>(sql`
    select count(*) filter (where not ${isMilestone}) as open,
      count(*) filter (where ${isMilestone}) as done
    from tasks where ${all}`);
  // True sorts before false in descending order, so the five tasks due first form a block at the
  // top, and the rest follow by latest change. With 30 open and a limit of 20, that is those five
  // and the 15 others changed last. Within the block the order is also by latest change, not by
  // due date.
  const tareas = await listTasks(db, {
    where: sql`${all} and not ${isMilestone}`,
    order: sql`
      tasks.due_date is not null and row_number() over (order by tasks.due_date, tasks.id) <= ${NEXT} desc,
      tasks.updated_at desc`,
    limit,
  });
  const hitos = await listTasks(db, {
    where: sql`${all} and ${isMilestone}`,
    order: sql`tasks.updated_at desc`,
    limit,
  });
  // With 30 open and 20 listed, `tareas` is 10.
  return {
    tasks: [...tareas, ...hitos],
    tasks_left: { tareas: open - tareas.length, hitos: done - hitos.length },
  };
}

/** Longer blocks begin as the database says it: only where words are half bold does that differ. */
const READ_WHOLE = 50_000;

/** Enough of a stored text to read what it begins with. */
const beginning = (content: SqlText, length: number) => sql`
  case when ${content} not like '[%' then left(${content}, ${20 * length})
    when length(${content}) <= ${READ_WHOLE} then ${content}
    else plain_beginning(${content}, ${length}) end`;

/**
 * `ids` is a subquery that yields document ids. Deleted documents are dropped here, so the callers
 * needn't do so.
 */
async function documentsAmong(
  db: Database,
  ids: SqlText,
  { excerpt_chars: length, doc_limit: limit }: Limits,
): Promise<EntityDossier['documents']> {
  // For excerpts of 300 characters, plain content comes as its first 6,000. Content that opens
  // with "[" comes whole up to 50,000 characters, and beyond that as `plain_beginning` gives it.
  const documents = await db.many<EntityDossier['documents'][number]>(sql`
    select ${lightDocument}, ${beginning(sql`documents.content`, length)} as excerpt
    from ${withFolder('documents')}
    where documents.deleted_at is null
      and documents.id in (${ids})
    order by documents.updated_at desc limit ${limit}`);
  // The cut comes after the conversion, so that signs of formatting don't use up the length.
  return documents.map((document) => ({
    ...document,
    excerpt: told(linesOfContent(document.excerpt ?? '')).slice(0, length),
  }));
}

/** Their summaries as people read them, without the signs of Markdown. */
async function meetingsOf(
  db: Database,
  entityId: number,
  { excerpt_chars: length, meeting_limit: limit }: Limits,
): Promise<EntityDossier['meetings']> {
  // Twice the length of the summary is fetched because its Markdown signs fall away later.
  const meetings = await db.many<EntityDossier['meetings'][number] & { beginning: string }>(sql`
    select ${lightMeeting}, left(summary, ${2 * length}) as summary,
      ${beginning(sql`notes`, length)} as beginning
    from ${withFolder('meetings')}
    where meetings.deleted_at is null
      and meetings.id in (select meeting_id from meeting_entities where entity_id = ${entityId})
    order by date desc limit ${limit}`);
  // The notes come first, and the summary steps in only where they yield no lines. Either way the
  // text is returned as `summary`, and `beginning` is taken out of the result.
  return meetings.map(({ summary = '', beginning: notes, ...meeting }) => {
    const written = linesOfContent(notes);
    const lines = written.length > 0 ? written : linesOfBlocks(bloquesDeMarkdown(summary));
    return { ...meeting, summary: told(lines).slice(0, length) };
  });
}

/** The days whose notes name the entity, with the words around it. */
async function notesNaming(
  db: Database,
  workspaceId: string,
  mentions: Mentions,
  { excerpt_chars: length, note_limit: limit }: Limits,
): Promise<EntityDossier['notes']> {
  // The limit applies to days that name the entity, not to the latest days of all.
  const notes = await db.many<{ date: string; content: string }>(sql`
    select date, content from daily_notes
    where workspace_id = ${workspaceId} and ${mentions.isIn(sql`content`)}
    order by date desc limit ${limit}`);
  return notes.map(({ date, content }) => ({
    date,
    snippet: around(told(linesOfContent(content)), mentions, length),
  }));
}

/** The piece of a text in which the entity is named first. */
function around(text: string, mentions: Mentions, length: number): string {
  // The database searched the stored content, while this searches the plain text. If the name
  // isn't found here, the snippet starts at the beginning.
  const middle = mentions.find(text)[0]?.at ?? 0;
  // Centres the piece on the name without running past either end. For 200 characters out of
  // 1,000, a name at 500 starts it at 400, and one at 950 at 800 instead of 850. A text shorter
  // than the length gives a negative number, which becomes 0, and is returned whole.
  const start = Math.max(0, Math.min(middle - Math.floor(length / 2), text.length - length));
  return text.slice(start, start + length);
}
