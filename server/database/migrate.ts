import { readdir, readFile } from 'node:fs/promises';
import { StartError } from '../startError';
import type { Database } from './database';
import { sql } from './sql';

const folder = new URL('./migrations/', import.meta.url);

/** The schema's steps in their order, by file name. */
export async function readMigrations(): Promise<{ name: string; text: string }[]> {
  const names = (await readdir(folder)).filter((name) => name.endsWith('.sql')).sort();
  return Promise.all(
    names.map(async (name) => ({ name, text: await readFile(new URL(name, folder), 'utf8') })),
  );
}

/** Brings the schema up to date, or to `wanted` steps alone: each runs once, whole or not at all. */
export async function migrate(db: Database, wanted?: readonly string[]): Promise<void> {
  const steps = await readMigrations();
  await db.transaction(async (inside) => {
    // A second server starting on the same database waits here and then finds the work done.
    await inside.run(sql`select pg_advisory_xact_lock(5180)`);
    await inside.script(
      'create table if not exists migrations (name text primary key, done_at timestamptz not null default now())',
    );
    const rows = await inside.many<{ name: string }>(sql`select name from migrations`);
    const done = new Set(rows.map((row) => row.name));
    refuseNewer([...done, ...(wanted ?? [])], steps);
    for (const { name, text } of steps) {
      if (done.has(name) || wanted?.includes(name) === false) continue;
      await inside.script(text);
      await inside.run(sql`insert into migrations (name) values (${name})`);
    }
  });
}

/** What a newer version made of the database, this one would read wrongly, and write wrongly. */
function refuseNewer(done: readonly string[], steps: readonly { name: string }[]): void {
  const known = new Set(steps.map(({ name }) => name));
  const unknown = done.find((name) => !known.has(name));
  if (!unknown) return;
  throw new StartError(
    `A newer version of Quorvanelle has used this database (${unknown}): start that one, or restore a backup from before.`,
  );
}
