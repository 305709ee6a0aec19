import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { rmSync } from 'node:fs';
import { mkdir, mkdtemp, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { claimFolder, claimOn, isInUse } from '../database/embeddedFolder';
import { filesIn } from '../diskRoom';
import type { Settings } from '../settings';
import { StartError } from '../startError';

/** In an archive: all rows of the database. */
export const ROWS = 'database.gz';
/** The server's own keys, which it needs to read some of those rows. */
export const KEYS = ['secrets.json', 'push-keys.json'];

/** What is worth nothing when this process ends, and who writes it. */
const unfinished = new Set<string>();
const writers = new Set<ChildProcess>();
process.once('exit', () => {
  for (const writer of writers) writer.kill();
  for (const path of unfinished) {
    for (const each of [path, claimOn(path)]) rmSync(each, { recursive: true, force: true });
  }
});

/** Removes what stands at a path once the work is over, however it ends. */
export async function withoutRemains<Result>(
  path: string,
  work: () => Promise<Result>,
): Promise<Result> {
  unfinished.add(path);
  try {
    return await work();
  } finally {
    await rm(path, { recursive: true, force: true });
    unfinished.delete(path);
  }
}

const DRAFT = '.backup-';
/** In the folder of a draft: where else its process was writing. */
const ELSEWHERE = 'unfinished-file';

/**
 * Works in a folder of its own among the data, and leaves nothing of it behind; nor of `file`, which is written
 * elsewhere meanwhile.
 */
export async function inDraft(
  dataDir: string,
  work: (draft: string) => Promise<void>,
  file?: string,
): Promise<void> {
  await mkdir(dataDir, { recursive: true });
  const folder = await mkdtemp(join(dataDir, DRAFT));
  await withoutRemains(folder, async () => {
    const leave = await claimFolder(folder);
    try {
      if (file) await writeFile(join(folder, ELSEWHERE), file);
      const draft = join(folder, 'draft');
      await mkdir(draft);
      await work(draft);
    } finally {
      await leave();
    }
  });
}

const ONE_MINUTE = 60_000;
const ONE_DAY = 24 * 60 * ONE_MINUTE;

/**
 * Removes what backups left behind that were ended without a word, as by a power cut. What is worked in answers, but
 * only to processes of the same machine: where others may share the data, it has a day.
 */
export async function removeAbandoned({
  dataDir,
  databaseUrl,
}: Pick<Settings, 'dataDir' | 'databaseUrl'>): Promise<void> {
  const names = await readdir(dataDir).catch(() => []);
  for (const name of names) {
    if (!/^(\.backup-\w+|database\.copy)$/.test(name)) continue;
    const folder = join(dataDir, name);
    const { mtimeMs = Date.now() } = (await stat(folder).catch(() => null)) ?? {};
    if (Date.now() - mtimeMs < (databaseUrl ? ONE_DAY : ONE_MINUTE)) continue;
    // A full disk has no room for a claim either.
    const leave = await claimFolder(folder).catch(async ({ code }) =>
      code === 'ENOSPC' && !(await isInUse(folder))
        ? () => rm(claimOn(folder), { force: true })
        : null,
    );
    if (!leave) continue;
    const file = await readFile(join(folder, ELSEWHERE), 'utf8').catch(() => null);
    if (file) await rm(file, { force: true });
    await rm(folder, { recursive: true, force: true });
    await leave();
  }
}

/** What GNU tar says of a file that got or lost another name meanwhile; all that was in it is in the archive. */
const RENAMED = /: file changed as we read it$/;

export async function tar(...words: string[]): Promise<void> {
  const run = spawn('tar', words, {
    stdio: ['ignore', 'ignore', 'pipe'],
    env: { ...process.env, LC_ALL: 'C' },
  });
  writers.add(run);
  let said = '';
  run.stderr.on('data', (text) => {
    said += text;
  });
  const [status] = await once(run, 'close').catch((error) => {
    throw new StartError(`Backups need the program "tar": ${error.message}`);
  });
  writers.delete(run);
  const lines = said.trim().split('\n');
  const isWhole = status === 1 && words[0] === '-cf' && lines.every((line) => RENAMED.test(line));
  if (status !== 0 && !isWhole) throw new StartError(said.trim() || `tar ended with ${status}.`);
}

/** The stored files of a data folder, by their paths in it. Uploads that are under way are none yet. */
export async function storedFiles(dataDir: string): Promise<string[]> {
  const drafts = join('storage', 'drafts', '/');
  const files = await filesIn(join(dataDir, 'storage'));
  return files
    .map((file) => file.slice(dataDir.length + 1))
    .filter((file) => !file.startsWith(drafts));
}
