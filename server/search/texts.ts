import { type FoundInTexts, type InText, palabrasDe } from '../../src/records/search';
import type { Database } from '../database/database';
import { join, type SqlText, sql } from '../database/sql';
import { nameHolds } from '../nameSearch';
import { lineWith } from './line';
import { shown } from './names';

/** How many of each kind are answered, the newest first. */
const MOST = 5;
/** How many of the newest are looked through for them. */
const NEWEST = 100;

/**
 * What holds the words of a query, each as the beginning of a word. Where the name alone holds them
 * all it is left out: the names are searched elsewhere.
 */
export async function findInTexts(
  db: Database,
  workspaceId: string,
  query: string,
): Promise<FoundInTexts> {
  const words = palabrasDe(query);
  // The database goes by the words where they are rare, and by the newest rows where nearly each has them.
  const matches = sql`workspace_id = ${workspaceId} and words @@ words_like(${workspaceId}, ${query})`;
  const isNamed = (name: SqlText) =>
    join([sql`true`, ...words.map((word) => nameHolds(name, word))], ' and ');

  const find = async <Item>(rows: SqlText): Promise<InText<Item>[]> => {
    const found = await db.many<Item & { texts: (string | null)[] }>(sql`${rows} limit ${MOST}`);
    return found.map(({ texts, ...item }) => ({
      ...(item as Item),
      line: lineWith(
        words,
        texts.filter((text) => text !== null),
      ),
    }));
  };
  const findNamed = <Item>(
    table: SqlText,
    {
      fields,
      name,
      texts,
      order,
    }: { fields: SqlText; name: SqlText; texts: SqlText; order: SqlText },
  ) =>
    find<Item>(sql`
      with newest as materialized (
        select * from ${table} where ${matches} and deleted_at is null
        order by ${order} limit ${NEWEST})
      select ${fields}, ${texts} as texts from newest where not (${isNamed(name)})`);

  return {
    daily_notes: await find(sql`
      select date, array[content] as texts from daily_notes where ${matches} order by date desc`),
    documents: await findNamed(sql`documents`, {
      fields: shown.documents,
      name: sql`name`,
      texts: sql`array[content]`,
      order: sql`updated_at desc`,
    }),
    meetings: await findNamed(sql`meetings`, {
      fields: shown.meetings,
      name: sql`name`,
      texts: sql`array[summary, notes, user_notes, transcription]`,
      order: sql`date desc`,
    }),
    tasks: await findNamed(sql`tasks`, {
      fields: shown.tasks,
      name: sql`title`,
      texts: sql`array[description]`,
      order: sql`completed_at is null desc, updated_at desc`,
    }),
    clips: await findNamed(sql`web_clips`, {
      fields: shown.clips,
      name: sql`title`,
      texts: sql`array[note, excerpt, summary, content_md]`,
      order: sql`created_at desc`,
    }),
  };
}
