import { isEmptyContent } from '../../src/records/isEmptyContent';
import type { Meeting } from '../../src/records/meeting';
import { parsearBloques } from '../../src/records/richContent';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { takeRound } from '../jobRunner';
import { shownText } from './shownText';

/**
 * What assistants added to a recap used to hide its summary. Gives those back, once: each in front of what was added,
 * unless an editor has stored the text since. Editors give every line a ground, also where it has no colour.
 */
export function giveSummariesBack(db: Database): Promise<void> {
  return db.transaction(async (inside) => {
    if (!(await takeRound(inside, { name: 'hidden summaries' }, new Date(0)))) return;
    const recaps = await inside.many<Pick<Meeting, 'id' | 'notes' | 'summary'>>(sql`
      select id, notes, summary from meetings
      where summary <> '' and notes like '[%' and strpos(notes, '"backgroundColor"') = 0 for update`);
    for (const { id, notes, summary } of recaps) {
      const added = parsearBloques(notes ?? '');
      if (!added || isEmptyContent(notes)) continue;
      const text = [...(parsearBloques(shownText({ notes: '', summary })) ?? []), ...added];
      await inside.run(sql`update meetings set notes = ${JSON.stringify(text)} where id = ${id}`);
    }
  });
}
