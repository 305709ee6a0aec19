/*
 * Gives, file by file, what the archive of a person's data holds: their profile, and for each
 * workspace a folder with readable Markdown and JSON lists of the rows. filesOfAccount goes
 * through the workspaces and puts the folder before each path that filesOfWorkspace gives. The
 * lists are generators that read few rows at a time and ask the database only when somebody takes
 * their content, so db has to stay usable until the last file is read.
 */
import { NamesOfFolder, zipSafeName } from '../../src/records/archiveNames';
import { currentSummary } from '../../src/records/recapSummary';
import { writtenColumns } from '../calendar/fields';
import { isSeenBy } from '../calendar/rights';
import { type CanvasRow, picturesOfCanvas, withPictures } from '../canvases/scene';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { contentAsMarkdown } from '../documents/asMarkdown';
import { localTime, zoneOf } from '../localTime';
import { assetPathOf } from '../storage/names';
import type { ArchiveFile } from './archive';

interface Asked {
  db: Database;
  userId: string;
  /** Under which links lead back into the application. Those to stored files end within the hour. */
  publicUrl: string;
  /** The text of a stored file; null where there is none any more. */
  textOf(path: string): Promise<AsyncIterable<string> | null>;
}

/**
 * each goes on from the last id it saw, so a query given to it needs a column id: a number above
 * 0, different in each row.
 */
type Row = { id: number };

/** All that a person has here: what is theirs, and each workspace as far as they read it. */
export async function* filesOfAccount(asked: Asked): AsyncGenerator<ArchiveFile> {
  const { db, userId } = asked;
  // The left join still gives the email of a person who has no profile.
  const profile = await db.maybe(sql`
    select email, profiles.* from users left join profiles on user_id = users.id
    where users.id = ${userId}`);
  yield { path: 'perfil.json', content: asJson(profile) };
  const workspaces = await db.many<{ id: string; name: string }>(sql`
    select id, name from workspaces join workspace_members on workspace_id = id
    where user_id = ${userId} order by name, id`);
  // One for all workspaces, so that two of the same name get folders of their own.
  const names = new NamesOfFolder();
  for (const { id, name } of workspaces) {
    const folder = names.free(zipSafeName(name), '');
    for await (const { path, content } of filesOfWorkspace(asked, id)) {
      yield { path: `${folder}/${path}`, content };
    }
  }
}

async function* filesOfWorkspace(asked: Asked, workspaceId: string): AsyncGenerator<ArchiveFile> {
  const { db, userId, publicUrl, textOf } = asked;
  const zone = await zoneOf(db, userId);
  const here = sql`workspace_id = ${workspaceId}`;
  // The rows of here without the deleted ones.
  const there = sql`${here} and deleted_at is null`;
  const linkTo = (query: string) => `${publicUrl}/workspace?${query}&ws=${workspaceId}`;
  /** Pictures of a text are seen where that text is. */
  const markdown = (content: string | null, query: string) =>
    contentAsMarkdown(content, {
      // In document 7 the address of a stored picture becomes workspace?doc=7&ws= with the
      // workspace's id; other addresses stay.
      addressOf: (url) => (assetPathOf(url) ? linkTo(query) : url),
    });

  const documents = sql`
    select id, name, parent_document_id, content, created_at, updated_at
    from documents where ${there}`;
  // All names are read at once, without the texts: a path needs the names of the documents above
  // it, and those may have higher ids.
  const pathOf = pathsOf(
    await db.many(sql`select id, name, parent_document_id as parent from documents where ${there}`),
  );
  for await (const { id, content } of each<Row & { content: string }>(db, documents)) {
    yield { path: `documentos/${pathOf(id)}.md`, content: markdown(content, `doc=${id}`) };
  }
  yield { path: 'documentos.json', content: listOf(db, documents) };

  const notes = sql`select id, date, content, closed_at, updated_at from daily_notes where ${here}`;
  for await (const { date, content } of each<Row & { date: string; content: string }>(db, notes)) {
    const text = markdown(content, `tab=dailynotes&date=${date}`);
    // A day without text gets no file of its own, but still stands in notas.json.
    if (text) yield { path: `notas/${date}.md`, content: text };
  }
  yield { path: 'notas.json', content: listOf(db, notes) };

  const recaps = sql`
    select id, name, date, duration_minutes, language, summary, notes, user_notes, transcription,
      transcription_diarized, screen_description, parent_document_id, created_at, updated_at
    from meetings where ${there}`;
  const recapNames = new NamesOfFolder();
  for await (const recap of each<Recap>(db, recaps)) {
    const { id, name, date, user_notes: own } = recap;
    // Notes or a transcription that are missing give an empty part, which the filter below drops
    // together with its heading.
    const parts = [
      `# ${name}`,
      currentSummary(recap, (notes) => markdown(notes, `recap=${id}`)),
      own && `## Notas propias\n\n${markdown(own, `recap=${id}`)}`,
      recap.transcription && `## Transcripción\n\n${recap.transcription}`,
    ];
    // The day as the person's zone has it: a meeting at 01:00 UTC on the 5th is named after the
    // 4th in a zone three hours behind.
    const { day } = localTime(new Date(date), zone);
    const path = `reuniones/${recapNames.free(zipSafeName(`${day} ${name}`), '.md')}`;
    yield { path, content: parts.filter(Boolean).join('\n\n') };
  }
  yield { path: 'reuniones.json', content: listOf(db, recaps) };

  const articles = sql`
    select id, canonical_name as name, body_md as content
    from atlas_pages join knowledge_entities on id = entity_id where ${there}`;
  const articleNames = new NamesOfFolder();
  for await (const { name, content } of each<Row & Record<'name' | 'content', string>>(
    db,
    articles,
  )) {
    yield { path: `conocimiento/${articleNames.free(zipSafeName(name), '.md')}`, content };
  }

  const artifacts = sql`
    select id, name, path
    from artifacts join artifact_versions on artifact_id = id and n = version_actual where ${here}`;
  const artifactNames = new NamesOfFolder();
  const missing: string[] = [];
  for await (const { name, path } of each<Row & Record<'name' | 'path', string>>(db, artifacts)) {
    // The ending comes from the stored path and is taken off the name if that has it already:
    // plan.html, stored with the ending .html, gives plan and .html, not plan.html.html.
    const ending = path.slice(path.lastIndexOf('.'));
    const stem = zipSafeName(name.endsWith(ending) ? name.slice(0, -ending.length) : name);
    // null means that the stored file is gone. Its name goes into the list written after the loop,
    // so that the person learns what is missing.
    const content = await textOf(path);
    if (content) yield { path: `artefactos/${artifactNames.free(stem, ending)}`, content };
    else missing.push(`- ${name}\n`);
  }
  if (missing.length > 0) {
    const content = `De estos artefactos ya no está el archivo:\n\n${missing.join('')}`;
    yield { path: `artefactos/${artifactNames.free('no encontrados', '.md')}`, content };
  }

  // The key becomes the name of the file. Each query runs inside the one of each, which sets order
  // and limit, and so has to select id. json_agg over no rows is null, which coalesce turns into
  // an empty list. Of the knowledge only confirmed entities are given, and of the calendar what
  // isSeenBy allows this person.
  const lists: Record<string, SqlText> = {
    tareas: sql`
      select id, title, description, status, backlog, urgent, due_date, start_date, end_date,
        remind_time, owner, assignee_entity_id, plan_bucket, plan_snooze_until, wip_since,
        completed_at, created_at, updated_at, (
          select coalesce(json_agg(entity_id), '[]') from task_entities
          where task_id = tasks.id) as entity_ids, (
          select coalesce(json_agg(json_build_object('text', cuerpo, 'at', created_at)), '[]')
          from task_comments where task_id = tasks.id) as comments
      from tasks where ${there}`,
    conocimiento: sql`
      select id, canonical_name, aliases, type, context, description, created_at, updated_at
      from knowledge_entities where ${there} and confianza = 'confirmada'`,
    relaciones: sql`
      select id, from_entity_id, to_entity_id, relation_type from entity_relations where ${here}`,
    decisiones: sql`
      select id, title, date, (
          select coalesce(json_agg(entity_id), '[]') from definition_entities
          where definition_id = definitions.id) as entity_ids
      from definitions where ${here}`,
    calendario: sql`
      select id, ${writtenColumns}, start_date, end_date, start_time, end_time, all_day, time_zone,
        recurrence, attendees
      from calendar_events where ${here} and ${isSeenBy(userId)}`,
    recortes: sql`
      select id, title, url, author, summary, key_points, content_md, note, created_at
      from web_clips where ${there}`,
    informes: sql`
      select id, report_type, report_date, content, generated_at from reports where ${here}`,
  };
  for (const [name, rows] of Object.entries(lists)) {
    yield { path: `${name}.json`, content: listOf(db, rows) };
  }

  const canvases = sql`
    select id, name, content, created_at, updated_at, ${picturesOfCanvas()} as pictures
    from canvases where ${there}`;
  // Each row goes through withPictures before it is written, as its pictures come in a column
  // beside the content.
  yield { path: 'canvas.json', content: listOf<Row & CanvasRow>(db, canvases, withPictures) };

  const files = sql`
    select id, document_id, file_name, mime_type, file_size, created_at
    from document_files where ${here}`;
  yield { path: 'archivos.json', content: listOf(db, files) };
  yield { path: 'archivos.md', content: linksTo(each<StoredFile>(db, files), linkTo) };
}

type Recap = Row &
  Record<'name' | 'date' | 'summary' | 'notes' | 'transcription', string> & {
    user_notes: string | null;
  };

type StoredFile = Row & { file_name: string; document_id: number | null };

/** A file is opened where it lies: in its document, or among all files. */
async function* linksTo(files: AsyncIterable<StoredFile>, linkTo: (query: string) => string) {
  for await (const { file_name: name, document_id: document } of files) {
    // Brackets and backslashes in the name are escaped, or they could end the link's text early:
    // a[1].pdf becomes a\[1\].pdf.
    const link = linkTo(document ? `doc=${document}` : 'tab=files');
    yield `- [${name.replace(/[[\]\\]/g, '\\$&')}](${link})\n`;
  }
}

/** Texts may be long, so few are held at a time. */
const AT_ONCE = 20;

async function* each<Item extends Row>(db: Database, rows: SqlText): AsyncGenerator<Item> {
  // Going on by id rather than by offset keeps rows from being skipped when earlier ones are
  // deleted in between. Of 45 rows it reads 20, 20 and 5, and stops because 5 is less than 20; 40
  // rows take a third query, which finds nothing.
  let last = 0;
  for (;;) {
    const some = await db.many<Item>(sql`
      select * from (${rows}) as item where id > ${last} order by id limit ${AT_ONCE}`);
    yield* some;
    if (some.length < AT_ONCE) return;
    last = some.at(-1)?.id ?? last;
  }
}

async function* listOf<Item extends Row>(
  db: Database,
  rows: SqlText,
  asShown: (row: Item) => object = (row) => row,
): AsyncGenerator<string> {
  // What goes before the next row, and also the sign of whether one has come. Two rows give a
  // bracket and the first, a comma and the second, then the closing bracket; none gives an empty
  // list, so the file is valid JSON either way.
  let before = '[\n';
  for await (const row of each<Item>(db, rows)) {
    yield before + JSON.stringify(asShown(row));
    before = ',\n';
  }
  yield before === '[\n' ? '[]\n' : '\n]\n';
}

const asJson = (value: unknown) => `${JSON.stringify(value, null, 2)}\n`;

interface Named {
  id: number;
  name: string;
  parent: number | null;
}

/** Where each document lies among the others; what lies in one has a folder of its name. */
function pathsOf(documents: readonly Named[]): (id: number) => string {
  const byId = new Map(documents.map((document) => [document.id, document]));
  // The names taken in each folder, by its path with the slash at the end; the top is the empty
  // path.
  const folders = new Map<string, NamesOfFolder>();
  const paths = new Map<number, string>();
  function pathOf(id: number): string {
    // Kept, so that a document has the same path by itself and as the parent of another.
    const known = paths.get(id);
    if (known) return known;
    const { name, parent } = byId.get(id) ?? { name: '', parent: null };
    // A deleted parent isn't in byId, so what lay in it moves to the top. Otherwise the parent's
    // path is made first, up to a document that has none.
    const folder = parent && byId.has(parent) ? `${pathOf(parent)}/` : '';
    const names = folders.get(folder) ?? new NamesOfFolder();
    folders.set(folder, names);
    // Plan.md in Casa becomes Casa/Plan, and the caller adds the ending again:
    // documentos/Casa/Plan.md, next to documentos/Casa.md.
    const path = folder + names.free(zipSafeName(name.replace(/\.md$/i, '')), '');
    paths.set(id, path);
    return path;
  }
  return pathOf;
}
