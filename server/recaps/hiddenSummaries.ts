import { isEmptyContent } from '../../src/records/isEmptyContent';
import type { Meeting } from '../../src/records/meeting';
import { parsearBloques } from '../../src/records/richContent';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { blocksToHtml } from '../documents/asHtml';
import { announceChange } from '../frame';
import { takeRound } from '../jobRunner';
import type { Services } from '../services';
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
      if (!parsearBloques(notes ?? '') || isEmptyContent(notes)) continue;
      await inside.run(sql`
        update meetings set notes = ${withSummary(summary, notes)} where id = ${id}`);
    }
  });
}

/** A page that is there puts the summary into the text within a moment. */
const WAITS = '1 minute';

/**
 * A text that was there before the first summary hides it from everybody as soon as the page that asked for it is gone.
 * It stays, below the summary.
 */
export async function showHiddenSummaries(services: Services): Promise<void> {
  const shown = await services.db.transaction(async (inside) => {
    const recaps = await inside.many<Hidden>(sql`
      select id, workspace_id, notes, summary from meetings
      where summary_hidden_since < now() - ${WAITS}::interval order by id limit 20 for update`);
    for (const { id, notes, summary } of recaps) {
      await inside.run(sql`
        update meetings set notes = ${withSummary(summary, notes)}, summary_hidden_since = null
        where id = ${id}`);
    }
    return recaps;
  });
  for (const { id, workspace_id: workspaceId } of shown) {
    announceChange(services, workspaceId, 'meetings', 'UPDATE', [id]);
  }
}
type Hidden = Pick<Meeting, 'id' | 'notes' | 'summary'> & { workspace_id: string };

function withSummary(summary: string | undefined, notes: string | undefined): string {
  const above = parsearBloques(shownText({ notes: '', summary })) ?? [];
  const below = parsearBloques(notes ?? '');
  return below ? JSON.stringify([...above, ...below]) : blocksToHtml(above) + notes;
}
