import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, mkdtemp, readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { StartError } from '../startError';

/** In an archive: all rows of the database. */
export const ROWS = 'database.gz';
/** The server's own keys, which it needs to read some of those rows. */
export const KEYS = ['secrets.json', 'push-keys.json'];

/** Works in a folder of its own among the data, and leaves nothing of it behind. */
export async function inDraft(
  dataDir: string,
  work: (draft: string) => Promise<void>,
): Promise<void> {
  await mkdir(dataDir, { recursive: true });
  const draft = await mkdtemp(join(dataDir, '.backup-'));
  try {
    await work(draft);
  } finally {
    await rm(draft, { recursive: true, force: true });
  }
}

export async function tar(...words: string[]): Promise<void> {
  const run = spawn('tar', words, { stdio: ['ignore', 'ignore', 'pipe'] });
  let said = '';
  run.stderr.on('data', (text) => {
    said += text;
  });
  const [status] = await once(run, 'close').catch((error) => {
    throw new StartError(`Backups need the program "tar": ${error.message}`);
  });
  if (status !== 0) throw new StartError(said.trim());
}

/** The stored files of a data folder, by their paths in it. */
export async function storedFiles(dataDir: string): Promise<string[]> {
  const folder = join(dataDir, 'storage');
  const found = await readdir(folder, { recursive: true, withFileTypes: true }).catch(() => []);
  return found
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name).slice(dataDir.length + 1));
}
