import type { EntityDossier } from '../../src/records/atlas';
import { claveSinAcentos } from '../../src/records/names';
import { plainTextOfContent } from '../../src/records/plainText';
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
  return {
    notes: await notesNaming(db, workspaceId, [entity.canonical_name, ...entity.aliases], limits),
    relations: await listRelations(db, workspaceId, id),
    tasks: await listTasks(db, {
      where: sql`
        tasks.deleted_at is null
        and tasks.id in (select task_id from task_entities where entity_id = ${id})`,
      order: sql`tasks.status in ('pending', 'wip') desc, tasks.updated_at desc`,
      limit: limits.task_limit,
    }),
    definitions: await listDecisions(db, { where: isAbout(id), limit: 200 }),
    documents: await db.many(sql`
      select ${lightDocument}, plain_beginning(documents.content, ${limits.excerpt_chars}) as excerpt
      from ${withFolder('documents')}
      where documents.deleted_at is null
        and documents.id in (select document_id from document_entities where entity_id = ${id})
      order by documents.updated_at desc limit ${limits.doc_limit}`),
    meetings: await db.many(sql`
      select ${lightMeeting}, left(summary, ${limits.excerpt_chars}) as summary
      from ${withFolder('meetings')}
      where meetings.deleted_at is null
        and meetings.id in (select meeting_id from meeting_entities where entity_id = ${id})
      order by date desc limit ${limits.meeting_limit}`),
    carpeta: await folderOf(db, workspaceId, entity),
  };
}

/** The days whose notes name the entity, with the words around it. */
async function notesNaming(
  db: Database,
  workspaceId: string,
  names: readonly string[],
  { excerpt_chars: length, note_limit: limit }: Limits,
): Promise<EntityDossier['notes']> {
  const named: SqlText = join(
    names.map((name) => isNamedIn(sql`content`, name)),
    ' or ',
  );
  const notes = await db.many<{ date: string; content: string }>(sql`
    select date, content from daily_notes
    where workspace_id = ${workspaceId} and (${named})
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
