import {
  type FoundInTexts,
  type InText,
  type NamedDocument,
  type NamedMeeting,
  palabrasDe,
} from '../../src/records/search';
import type { Database } from '../database/database';
import { join, type SqlText, sql } from '../database/sql';
import { nameHolds } from '../nameSearch';
import { lineWith, withoutMarks } from './line';
import { shown, tables, told } from './names';
import { receivedIn, receivedWith } from './received';

/** How many of each kind are answered, the newest first. */
const MOST = 5;
/** How many of the newest are looked through for them. */
const NEWEST = 100;

/**
 * What holds the words of a query, each as the beginning of a word. Where the name alone holds them
 * all it is left out if the application knows that name, which it searches by itself, unless `names` are wanted.
 * Those are for other programs, which see nothing that lies elsewhere.
 */
export async function findInTexts(
  db: Database,
  workspaceId: string,
  query: string,
  { userId, names }: { userId: string; names: boolean },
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
  const findNamed = <Item>(kind: keyof typeof shown, name: SqlText, texts: SqlText) => {
    const { table, order } = tables[kind];
    const here = sql`from ${table} where ${matches} and deleted_at is null`;
    const known = names ? sql`` : sql`and id not in (${told(kind, workspaceId, sql`id`)})`;
    return find<Item>(sql`
      with older as (select * ${here} and ${isNamed(name)} ${known} limit ${MOST}),
      newest as materialized (select * ${here} order by ${order} limit ${NEWEST})
      select ${shown[kind]}, '{}'::text[] as texts from older
      union all
      select ${shown[kind]}, ${texts} from newest where not (${isNamed(name)})`);
  };

  const received = names ? null : await receivedIn(db, userId, workspaceId);
  const findReceived = async <Item>(kind: 'documents' | 'meetings', texts: SqlText) => {
    if (!received?.[kind].length) return [];
    const { table, order } = tables[kind];
    return find<Item>(sql`
      select ${shown[kind]}, ${texts} as texts from (${receivedWith(table, received[kind], query)}) as found
      where not (${isNamed(sql`name`)}) order by ${order}`);
  };
  const inDocument = sql`array[content]`;
  const bare = <Item>(found: InText<Item>[]) =>
    found.map((item) => ({ ...item, line: withoutMarks(item.line) }));
  const inRecap = sql`array[summary, notes, user_notes, transcription]`;

  return {
    daily_notes: await find(sql`
      select date, array[content] as texts from daily_notes where ${matches} order by date desc`),
    documents: [
      ...(await findNamed<NamedDocument>('documents', sql`name`, inDocument)),
      ...(await findReceived<NamedDocument>('documents', inDocument)),
    ],
    meetings: bare([
      ...(await findNamed<NamedMeeting>('meetings', sql`name`, inRecap)),
      ...(await findReceived<NamedMeeting>('meetings', inRecap)),
    ]),
    tasks: await findNamed('tasks', sql`title`, sql`array[description]`),
    clips: bare(
      await findNamed('clips', sql`title`, sql`array[note, excerpt, summary, content_md]`),
    ),
    // The application knows the names of all.
    canvases: await find(sql`
      select id, name, parent_document_id, array[texts] as texts from canvases
      where ${matches} and deleted_at is null and (${names} or not (${isNamed(sql`name`)}))
      order by updated_at desc`),
  };
}
