import { setImmediate as nextTurn } from 'node:timers/promises';
import type { Meeting } from '../../src/records/meeting';
import { currentSummary } from '../../src/records/recapSummary';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { asMaterial } from '../documents/asMarkdown';

/** Stored texts are many times as long as their words. */
const AT_ONCE = 50;
/** Letters that tell what a meeting was about. */
const MOST_LETTERS = 4000;

/** What the summaries of recaps begin with, by the recaps' ids. */
export async function summariesOf(
  db: Database,
  listed: readonly Pick<Meeting, 'id'>[],
): Promise<Map<number, string>> {
  const summaries = new Map<number, string>();
  for (let at = 0; at < listed.length; at += AT_ONCE) {
    const ids = listed.slice(at, at + AT_ONCE).map(({ id }) => id);
    const recaps = await db.many<Pick<Meeting, 'id' | 'notes' | 'summary'>>(sql`
      select id, notes, left(summary, ${MOST_LETTERS}) as summary from meetings
      where id = any(${ids}::bigint[])`);
    for (const recap of recaps) {
      summaries.set(recap.id, currentSummary(recap, asMaterial).slice(0, MOST_LETTERS));
      // A year has thousands: others are answered in between.
      await nextTurn();
    }
  }
  return summaries;
}
