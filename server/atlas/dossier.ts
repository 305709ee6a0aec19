import type { EntityDossier } from '../../src/records/atlas';
import { bloquesDeMarkdown } from '../../src/records/markdown';
import { claveSinAcentos } from '../../src/records/names';
import { linesOfBlocks, plainTextOfContent } from '../../src/records/plainText';
import type { Database } from '../database/database';
import { join, type SqlText, sql } from '../database/sql';
import { isAbout, listDecisions } from '../days/decisions';
import { lightDocument } from '../documents/list';
import { withFolder } from '../documents/tree';
import { isNamedIn } from '../nameSearch';
import { lightMeeting } from '../recaps/light';
import { listTasks } from '../tasks/list';
import type { EntityRow } from './entities';
import { folderOf } from './folder';
import { listRelations } from './relations';

interface Limits {
  excerpt_chars: number;
  note_limit: number;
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
  const names = [entity.canonical_name, ...entity.aliases];
  const tagged = sql`select document_id from document_entities where entity_id = ${id}`;
  return {
    notes: await notesNaming(db, workspaceId, names, limits),
    relations: await listRelations(db, workspaceId, id),
    tasks: await listTasks(db, {
      where: sql`
        tasks.deleted_at is null
        and tasks.id in (select task_id from task_entities where entity_id = ${id})`,
      order: sql`tasks.status in ('pending', 'wip') desc, tasks.updated_at desc`,
      limit: limits.task_limit,
    }),
    definitions: await listDecisions(db, { where: isAbout(id), limit: 200 }),
    documents: await documentsAmong(db, tagged, limits),
    documents_naming: await documentsAmong(
      db,
      sql`${latestNaming(workspaceId, names)} except ${tagged}`,
      limits,
    ),
    meetings: await meetingsOf(db, id, limits),
    carpeta: await folderOf(db, workspaceId, entity),
  };
}

/** Longer blocks begin as the database says it: only where words are half bold does that differ. */
const READ_WHOLE = 50_000;

/** Of the many that may name somebody well known, the latest are looked at. */
const LOOKED_AT = 200;

/** The documents whose text names an entity without being filed under it. */
const latestNaming = (workspaceId: string, names: readonly string[]) => sql`
  select id from (
    select id, content from documents
    where deleted_at is null
      and (${either(names.map((name) => sql`words @@ words_like(${workspaceId}, ${name})`))})
    order by updated_at desc limit ${LOOKED_AT}
  ) as latest
  where ${either(names.map((name) => isNamedIn(sql`content`, name)))}`;

const either = (conditions: readonly SqlText[]) => join(conditions, ' or ');

async function documentsAmong(
  db: Database,
  ids: SqlText,
  { excerpt_chars: length, doc_limit: limit }: Limits,
): Promise<EntityDossier['documents']> {
  const documents = await db.many<EntityDossier['documents'][number]>(sql`
    select ${lightDocument},
      case when documents.content not like '[%' then left(documents.content, ${20 * length})
        when length(documents.content) <= ${READ_WHOLE} then documents.content
        else plain_beginning(documents.content, ${length}) end as excerpt
    from ${withFolder('documents')}
    where documents.deleted_at is null
      and documents.id in (${ids})
    order by documents.updated_at desc limit ${limit}`);
  return documents.map((document) => ({
    ...document,
    excerpt: plainTextOfContent(document.excerpt).slice(0, length),
  }));
}

/** Their summaries as people read them, without the signs of Markdown. */
async function meetingsOf(
  db: Database,
  entityId: number,
  { excerpt_chars: length, meeting_limit: limit }: Limits,
): Promise<EntityDossier['meetings']> {
  const meetings = await db.many<EntityDossier['meetings'][number]>(sql`
    select ${lightMeeting},
      case when notes in ('', '[]') then left(summary, ${2 * length}) else notes_preview end as summary
    from ${withFolder('meetings')}
    where meetings.deleted_at is null
      and meetings.id in (select meeting_id from meeting_entities where entity_id = ${entityId})
    order by date desc limit ${limit}`);
  return meetings.map(({ summary = '', ...meeting }) => ({
    ...meeting,
    summary: linesOfBlocks(bloquesDeMarkdown(summary)).join(' · ').slice(0, length),
  }));
}

/** The days whose notes name the entity, with the words around it. */
async function notesNaming(
  db: Database,
  workspaceId: string,
  names: readonly string[],
  { excerpt_chars: length, note_limit: limit }: Limits,
): Promise<EntityDossier['notes']> {
  const notes = await db.many<{ date: string; content: string }>(sql`
    select date, content from daily_notes
    where workspace_id = ${workspaceId} and (${either(names.map((name) => isNamedIn(sql`content`, name)))})
    order by date desc limit ${limit}`);
  return notes.map(({ date, content }) => ({
    date,
    snippet: around(plainTextOfContent(content), names, length),
  }));
}

/** The piece of a text in which one of the names comes first. */
function around(text: string, names: readonly string[], length: number): string {
  const folded = claveSinAcentos(text);
  const places = names.map((name) => folded.indexOf(claveSinAcentos(name))).filter((at) => at >= 0);
  const middle = places.length > 0 ? Math.min(...places) : 0;
  const start = Math.max(0, Math.min(middle - Math.floor(length / 2), text.length - length));
  return text.slice(start, start + length);
}
