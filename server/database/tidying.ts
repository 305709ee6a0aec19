import type { Database } from './database';
import { sql } from './sql';

/** How much log may stand between a crash and the state that it is repaired from. */
const MAX_LOG = 16 * 1024 * 1024;

/**
 * What a PostgreSQL server has processes for, and the embedded one has not: it would never use the place of
 * replaced rows again, keep its whole log, and plan every query as if all tables were small. One step after
 * the other, so that requests pass in between.
 */
export async function tidy(db: Database): Promise<void> {
  const tables = await db.many<{ name: string }>(sql`
    select format('%I.%I', schemaname, relname) as name from pg_stat_all_tables
    where n_dead_tup > 50 + n_live_tup / 5
      or n_mod_since_analyze > 50 + n_live_tup / 10 and schemaname = 'public'`);
  for (const { name } of tables) {
    await db.script(name.startsWith('pg_toast.') ? `vacuum ${name}` : `vacuum (analyze) ${name}`);
  }
  const { log } = await db.one<{ log: number }>(sql`
    select pg_wal_lsn_diff(pg_current_wal_insert_lsn(), redo_lsn) as log from pg_control_checkpoint()`);
  if (log > MAX_LOG) await db.script('checkpoint');
}
