import { textoPlano } from '../../src/records/lines/noteText';
import { plegar } from '../../src/records/search';
import { entityFinder } from '../atlas/known';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { RecapMaterial } from './material';
import { mainWords } from './telling';

/** The last words of a meeting are often written down right after it. */
const AFTER_MINUTES = 5;
/** So many words that the meeting comes back to make a text one about the same. */
const SHARED_WORDS = 3;

/** Remembers the daily notes as they are when a recording begins, for as long as its summary may take. */
export async function rememberNotes(db: Database, meetingId: number): Promise<void> {
  await db.run(sql`delete from meeting_notes_before where note_date < now()::date - 7`);
  await db.run(sql`
    insert into meeting_notes_before (meeting_id, note_date, content)
    select meetings.id, daily_notes.date, content
    from meetings join daily_notes using (workspace_id)
    where meetings.id = ${meetingId} and daily_notes.date between now()::date - 1 and now()::date + 1`);
}

/**
 * Links to a recap the documents and lines of the diary that were written while it was recorded and speak of
 * the same. What somebody took off stays off.
 */
export async function linkWritten(db: Database, recap: RecapMaterial): Promise<void> {
  const { id, date, duration_minutes: minutes, workspace_id: workspaceId } = recap;
  if (!minutes) return;
  const isAbout = aboutTheSame(recap);
  const during = sql`between ${date}::timestamptz
    and ${date}::timestamptz + ${minutes + AFTER_MINUTES} * interval '1 minute'`;

  const documents = await db.many<{ id: number; name: string; content: string }>(sql`
    select id, name, content from documents
    where workspace_id = ${workspaceId} and deleted_at is null and (content_saved_at ${during}
      or exists (select 1 from document_versions where document_id = documents.id and saved_at ${during}))
    order by content_saved_at desc limit 50`);
  const same = documents.filter(({ name, content }) => isAbout(`${name}\n${textoPlano(content)}`));
  await db.run(sql`
    insert into meeting_documents (meeting_id, document_id)
    select ${id}::bigint, unnest(${same.map((document) => document.id)}::bigint[])
    on conflict do nothing`);

  const notes = await db.many<{ date: string; content: string; before: string | null }>(sql`
    select daily_notes.date, daily_notes.content, earlier.content as before
    from daily_notes left join meeting_notes_before earlier
      on earlier.note_date = daily_notes.date and meeting_id = ${id}
    where workspace_id = ${workspaceId} and updated_at ${during}
      and (earlier.content is not null or created_at ${during})`);
  for (const note of notes) {
    const known = new Set(linesOf(note.before ?? ''));
    const written = linesOf(note.content).filter((line) => !known.has(line) && isAbout(line));
    await db.run(sql`
      insert into meeting_fragments (meeting_id, note_date, texto)
      select ${id}::bigint, ${note.date}::date, line from unnest(${written}::text[]) as line
      where not exists (
        select 1 from meeting_fragments where meeting_id = ${id} and texto = line)`);
  }
}

const linesOf = (content: string): string[] =>
  textoPlano(content)
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean);

/** Whether a text names somebody or something that the meeting named, or comes back to its words. */
function aboutTheSame({ sentences, atlas }: RecapMaterial): (text: string) => boolean {
  const named = new Set(sentences.flatMap(({ entities }) => entities.map((entity) => entity.id)));
  const texts = sentences.map(({ text }) => text);
  const words = mainWords(texts, 12).map(plegar);
  const find = entityFinder(atlas, { inAnyCase: true });
  return (text) => {
    if (find(text).some((entity) => named.has(entity.id))) return true;
    const own = new Set(plegar(text).match(/\p{L}+/gu));
    return words.filter((word) => own.has(word)).length >= SHARED_WORDS;
  };
}
