import { readdir, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { sql } from '../database/sql';
import type { Services } from '../services';
import { draftsFolder, fileOf } from './objects';

const EVERY = 60_000;
const ONE_DAY = 24 * 60 * 60 * 1000;

/** Deletes the files of deleted rows, a deleted workspace's or account's included. */
export async function removeDiscarded({ db, settings }: Services): Promise<void> {
  await db.run(sql`delete from stored_objects where workspace_id is null and owner is null`);
  await db.transaction(async (inside) => {
    const discarded = await inside.many<{ bucket: string; path: string }>(
      sql`delete from discarded_files returning bucket, path`,
    );
    for (const { bucket, path } of discarded) {
      await rm(fileOf({ settings }, bucket, path), { force: true });
    }
  });
}

export function startCleaning(services: Services): { stop(): Promise<void> } {
  let running = removeBrokenUploads(services).catch(report);
  const timer = setInterval(() => {
    running = running.then(() => removeDiscarded(services)).catch(report);
  }, EVERY);
  timer.unref();
  return {
    stop: () => {
      clearInterval(timer);
      return running;
    },
  };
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

function report(error: unknown): void {
  console.error('[storage] cleaning:', error);
}
