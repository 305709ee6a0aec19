import { linesOfContent } from '../../src/records/plainText';
import { type FoundDay, palabrasDe } from '../../src/records/search';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { nameHolds } from '../nameSearch';
import { lineWith } from './line';

const LONGEST = 100;

interface Wanted {
  query: string;
  limit: number;
  /** Days that whoever asks has looked through already. */
  exclude_dates: string[];
}

/** The last days whose notes hold the words of a query, or name somebody or something whose name holds it. */
export async function findDays(
  db: Database,
  workspaceId: string,
  { query, limit, exclude_dates }: Wanted,
): Promise<FoundDay[]> {
  const days = await db.many<{ date: string; content: string; matched_entities: string[] }>(sql`
    select date, content, matched_entities from daily_notes cross join lateral (
      select coalesce(array_agg(distinct name), '{}') as matched_entities from (
        select coalesce(named ->> 'name', named #>> '{}') as name
        from jsonb_path_query(intelligence_index, '$.entities.*[*]') as named) as names
      where ${nameHolds(sql`name`, query)}) as matches
    where workspace_id = ${workspaceId} and date <> all(${exclude_dates}::date[])
      and (words @@ words_like(${workspaceId}, ${query}) or matched_entities <> '{}')
    order by date desc limit ${limit}`);
  const words = palabrasDe(query);
  return days.map(({ date, content, matched_entities }) => ({
    date,
    matched_entities,
    // Where a name was found, the beginning tells what the day was about.
    snippet: lineWith(words, [content]) || (linesOfContent(content)[0] ?? '').slice(0, LONGEST),
  }));
}
