import type { Send } from '../ai/eventStream';
import { hasModel } from '../ai/model';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { announceChange } from '../frame';
import { Refusal, refuse } from '../refusal';
import type { Services } from '../services';
import { extractLeftovers, isSearched } from './items/extract';
import { followEarlyTicks } from './items/ticked';
import { type RecapMaterial, recapMaterial } from './material';
import type { SummaryWishes } from './modelSummary';
import { tellReady } from './ready';
import { writeSummary } from './summary';
import { tagRecap } from './tagging';
import { linkWritten } from './written';

/** What there is to do for a recap, kept until it is through or has failed. */
interface RecapWork {
  id: number;
  meeting_id: number;
  /** Who asked for it. */
  user_id: string;
  wishes: SummaryWishes;
  is_written: boolean;
}

const fields = sql`id, meeting_id, user_id, wishes, is_written`;

const ALIVE_EVERY = 10_000;
const isLeft = sql`alive_at < now() - interval '35 seconds' and not_before <= now()`;
/** What stops the server each time isn't tried for ever. */
const MOST_ATTEMPTS = 3;
/** What a model refuses is tried after a minute, after two, four… for some seventeen hours. */
const MOST_REFUSALS = 10;

export const noteWork = (
  db: Database,
  { meeting_id, user_id, wishes }: Pick<RecapWork, 'meeting_id' | 'user_id' | 'wishes'>,
): Promise<RecapWork> =>
  db.one<RecapWork>(sql`
    insert into recap_work (meeting_id, user_id, wishes)
    values (${meeting_id}, ${user_id}, ${json(wishes)}) returning ${fields}`);

/** Whether a summary of the recap is being written, or will be. */
export async function isBeingSummarised(db: Database, meetingId: number): Promise<boolean> {
  const work = await db.ids(
    sql`select id from recap_work where meeting_id = ${meetingId} and not is_written limit 1`,
  );
  return work.length > 0;
}

/** Writes the summary, files the recap under whom it names, and looks for what it left behind. */
export async function workOnRecap(
  services: Services,
  work: RecapWork,
  recap: RecapMaterial,
  { send, signal }: { send: Send; signal: AbortSignal },
): Promise<void> {
  const { db, background } = services;
  await held(db, work, signal, async (wanted) => {
    if (!work.is_written) {
      await writeSummary(services, recap, work, send, wanted);
      await db.run(sql`update recap_work set is_written = true where id = ${work.id}`);
      work.is_written = true;
      background.run('recap-ready', () => tellReady(services, work.user_id, recap.id));
    }
    // A model took its time, and somebody may have moved the recap to another workspace.
    const now = await recapMaterial(db, recap.id);
    await db.transaction((inside) => tagRecap(inside, now));
    await linkWritten(db, now);
  });
  const rest = (stopping: AbortSignal) =>
    held(db, work, stopping, async (wanted) => {
      const now = await recapMaterial(db, recap.id);
      if (!(await isSearched(db, now))) await extractLeftovers(services, now, wanted);
      const done = await db.transaction((inside) =>
        followEarlyTicks(inside, {
          workId: work.id,
          workspaceId: now.workspace_id,
          meetingId: now.id,
        }),
      );
      announceChange(services, now.workspace_id, 'tasks', 'INSERT', done);
      await forget(db, work);
    });
  // Rules are done at once. For a model nobody who reads the summary needs to wait.
  if (hasModel(services.settings)) background.run('recap', rest);
  else await rest(signal);
}

/** Does what a server that stopped has left. */
export async function takeUpLeftWork(services: Services, signal: AbortSignal): Promise<void> {
  const { db } = services;
  await db.run(sql`
    delete from recap_work where ${isLeft} and (attempts >= ${MOST_ATTEMPTS} or refusals >= ${MOST_REFUSALS}
      or exists (select from meetings where meetings.id = meeting_id and deleted_at is not null))`);
  while (!signal.aborted) {
    const work = await db.maybe<RecapWork>(sql`
      update recap_work set alive_at = now(), attempts = attempts + 1
      where id = (select id from recap_work where ${isLeft} order by id limit 1 for update skip locked)
      returning ${fields}`);
    if (!work) return;
    await recapMaterial(db, work.meeting_id)
      .then((recap) => workOnRecap(services, work, recap, { send: () => {}, signal }))
      .catch((error) => signal.aborted || console.error('[recap]', work.meeting_id, error));
  }
}

/**
 * As long as this goes on, nobody else takes the work up. Who reads that a summary failed asks for another one;
 * what follows from it is tried again, because nobody watches that. For a recap that is deleted it ends.
 */
async function held(
  db: Database,
  work: RecapWork,
  stopping: AbortSignal,
  run: (signal: AbortSignal) => Promise<void>,
): Promise<void> {
  const deleted = new AbortController();
  const alive = setInterval(() => {
    db.run(sql`
      update recap_work set alive_at = now() from meetings
      where recap_work.id = ${work.id} and meetings.id = meeting_id and deleted_at is null`)
      .then((count) => count || deleted.abort())
      .catch(() => {});
  }, ALIVE_EVERY);
  try {
    await run(AbortSignal.any([stopping, deleted.signal]));
  } catch (error) {
    if (stopping.aborted) {
      await db.run(sql`update recap_work set alive_at = '-infinity' where id = ${work.id}`);
    } else if (deleted.signal.aborted) {
      await forget(db, work);
      refuse(404, 'No existe o ya no está.');
    } else if (!work.is_written) await forget(db, work);
    else if (error instanceof Refusal) {
      await db.run(sql`
        update recap_work set attempts = 0, refusals = refusals + 1,
          not_before = now() + interval '1 minute' * power(2, refusals)
        where id = ${work.id}`);
    }
    throw error;
  } finally {
    clearInterval(alive);
  }
}

const forget = (db: Database, { id }: RecapWork) =>
  db.run(sql`delete from recap_work where id = ${id}`);
