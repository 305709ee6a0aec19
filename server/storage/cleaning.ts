import { readdir, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { removeAbandoned } from '../backup/archive';
import { sql } from '../database/sql';
import { type Repeated, repeat } from '../repeat';
import type { Services } from '../services';
import { draftsFolder, fileOf } from './objects';

const EVERY = 60_000;
const AT_ONCE = 100;
const ONE_DAY = 24 * 60 * 60 * 1000;

/** Deletes the files of deleted rows, a deleted workspace's or account's included. */
export async function removeDiscarded(services: Services): Promise<void> {
  await services.db.run(
    sql`delete from stored_objects where workspace_id is null and owner is null`,
  );
  while ((await removeSome(services)) === AT_ONCE);
}

/** A new object that takes the place of a discarded one waits for this transaction, so it is a short one. */
async function removeSome({ db, settings }: Services): Promise<number> {
  return db.transaction(async (inside) => {
    const discarded = await inside.many<{ bucket: string; path: string }>(sql`
      delete from discarded_files
      where (bucket, path) in (select bucket, path from discarded_files limit ${AT_ONCE})
      returning bucket, path`);
    for (const { bucket, path } of discarded) {
      await rm(fileOf({ settings }, bucket, path), { force: true });
    }
    return discarded.length;
  });
}

export function startCleaning(services: Services): Repeated {
  return repeat('storage', EVERY, async () => {
    await removeDiscarded(services);
    await removeBrokenUploads(services);
    await removeAbandoned(services.settings);
  });
}

/** An upload removes its own draft, unless the server ended in the middle of it. */
async function removeBrokenUploads(services: Services): Promise<void> {
  const folder = draftsFolder(services);
  for (const name of await readdir(folder).catch(() => [])) {
    const file = join(folder, name);
    const found = await stat(file).catch(() => null);
    if (found && Date.now() - found.mtimeMs > ONE_DAY) await rm(file, { force: true });
  }
}
