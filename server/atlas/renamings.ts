import { setTimeout as rest } from 'node:timers/promises';
import type { AnnouncedTable } from '../../src/records/kinds';
import { type Database, QueryError } from '../database/database';
import { sql } from '../database/sql';
import { announceChange } from '../frame';
import type { Services } from '../services';
import { allNames } from './names';
import { type Renaming, rewriteNext, written } from './past';
import { type Renamer, renamer } from './rewriting';

interface Noted extends Renaming {
  id: number;
  step: number;
  last_id: number;
}

const fields = sql`id, workspace_id, user_id, old_name, new_name, step, last_id`;

/** One that fails again and again doesn't hold up those after it. */
const isToDo = sql`done_at is null and failures < 3`;

/** Has a new name written over the past, which `finishRenamings` does. Answers its number. */
export async function noteRenaming(
  db: Database,
  { workspace_id, user_id, old_name, new_name }: Renaming,
): Promise<number> {
  const { id } = await db.one<{ id: number }>(sql`
    insert into renamings (workspace_id, user_id, old_name, new_name)
    values (${workspace_id}, ${user_id}, ${old_name}, ${new_name}) returning id`);
  return id;
}

/** So long one portion holds up who saves something meanwhile. */
const A_MOMENT = 100;
/** Then whatever waited has its turn, which mostly asks the database several things. */
const A_REST = 15;
const FIRST_ROWS = 100;
const MOST_ROWS = 2000;

/**
 * Writes the new names of a workspace over the old ones, one name after the other, until none is left. Each portion is
 * a transaction of its own, which also notes how far it came: whoever goes on after a server that stopped begins there,
 * and several may do it at once.
 */
export async function finishRenamings(
  services: Services,
  workspaceId: string,
  stopping?: AbortSignal,
): Promise<void> {
  const changed: Changed = new Map();
  try {
    await rewriteAll(services.db, workspaceId, changed, stopping);
  } finally {
    for (const [table, rows] of changed) {
      announceChange(services, workspaceId, table, 'UPDATE', rows);
    }
  }
}

type Changed = Map<AnnouncedTable, number[]>;

async function rewriteAll(
  db: Database,
  workspaceId: string,
  changed: Changed,
  stopping?: AbortSignal,
): Promise<void> {
  let named: { by: number; write: Renamer } | undefined;
  let size = FIRST_ROWS;
  while (!stopping?.aborted) {
    const next = await db.maybe<Noted>(sql`
      select ${fields} from renamings
      where workspace_id = ${workspaceId} and ${isToDo} order by id limit 1`);
    if (!next) break;
    const { id, old_name, new_name } = next;
    if (named?.by !== id) {
      named = { by: id, write: renamer(old_name, new_name, await allNames(db, workspaceId)) };
    }
    const { write } = named;
    const started = performance.now();
    try {
      const portion = await db.transaction((inside) => rewritePortion(inside, id, write, size));
      if (portion?.table) {
        changed.set(portion.table, [...(changed.get(portion.table) ?? []), ...portion.rows]);
      }
    } catch (error) {
      if (error instanceof QueryError && error.gaveWay) continue;
      await db.run(sql`update renamings set failures = failures + 1 where id = ${id}`);
      throw error;
    }
    const took = Math.max(1, performance.now() - started);
    size = Math.min(MOST_ROWS, Math.max(1, Math.round((size * A_MOMENT) / took)));
    await rest(A_REST);
  }
}

/** Null where somebody else has just ended it. */
async function rewritePortion(db: Database, id: number, write: Renamer, size: number) {
  const now = await db.maybe<Noted>(
    sql`select ${fields} from renamings where id = ${id} and ${isToDo} for update`,
  );
  if (!now) return null;
  const texts = written[now.step];
  if (!texts) {
    await db.run(sql`update renamings set done_at = now() where id = ${id}`);
    return null;
  }
  const until = performance.now() + A_MOMENT;
  const { last, changed } = await rewriteNext(
    db,
    texts,
    { ...now, write },
    { after: now.last_id, size, until },
  );
  const days = texts.table === 'daily_notes' ? changed.length : 0;
  await db.run(sql`
    update renamings
    set step = ${last === null ? now.step + 1 : now.step}, last_id = ${last ?? 0}, days = days + ${days}
    where id = ${id}`);
  return { table: texts.table, rows: changed };
}

/** In how many notes of days the name was written anew. */
export async function renamedDays(db: Database, id: number): Promise<number> {
  const renaming = await db.maybe<{ days: number }>(
    sql`select days from renamings where id = ${id}`,
  );
  return renaming?.days ?? 0;
}

/** Goes on with what a server that stopped has left. */
export async function takeUpLeftRenamings(
  services: Services,
  stopping: AbortSignal,
): Promise<void> {
  const { db } = services;
  await db.run(sql`delete from renamings where done_at < now() - interval '1 day'`);
  const left = await db.many<{ workspace_id: string }>(
    sql`select distinct workspace_id from renamings where ${isToDo}`,
  );
  for (const { workspace_id: workspaceId } of left) {
    await finishRenamings(services, workspaceId, stopping).catch((error) =>
      console.error('[renaming]', error),
    );
  }
}
