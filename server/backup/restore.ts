import { createReadStream, existsSync } from 'node:fs';
import { mkdir, readFile, rename, rmdir } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { pipeline } from 'node:stream';
import { createGunzip } from 'node:zlib';
import { type Database, QueryError } from '../database/database';
import { openEmbedded } from '../database/embedded';
import { claimFolder } from '../database/embeddedFolder';
import { embeddedFolder, openAsItIs } from '../database/open';
import { sql } from '../database/sql';
import { requireDiskRoom } from '../diskRoom';
import type { Settings } from '../settings';
import { StartError } from '../startError';
import { inDraft, KEYS, ROWS, removeAbandoned, storedFiles, tar } from './archive';
import { fill } from './rows';

type Installation = Pick<Settings, 'databaseUrl' | 'dataDir'>;

/**
 * Brings everything of a backup back, into the embedded database or into an empty one of a PostgreSQL server.
 * An embedded database and keys that were there before get another name.
 */
export async function restore(settings: Installation, file: string): Promise<void> {
  const { dataDir, databaseUrl } = settings;
  await removeAbandoned(settings);
  await mkdir(dataDir, { recursive: true });
  await requireDiskRoom(dataDir, { what: 'What is in the backup', files: [file] });
  await inDraft(dataDir, async (draft) => {
    await tar('-xf', file, '-C', draft).catch((error) => {
      throw new StartError(`${file} can't be read as a backup: ${error.message}`);
    });
    if (!existsSync(join(draft, ROWS))) throw new StartError(`${file} is no backup.`);
    if (databaseUrl) await fillCluster(settings, draft);
    else await replaceEmbedded(dataDir, draft);
    for (const name of await storedFiles(draft)) await put(name, draft, dataDir);
    for (const name of KEYS) {
      if (!(await isSame(name, draft, dataDir))) await setAside(join(dataDir, name));
      await put(name, draft, dataDir);
    }
  });
}

async function fillCluster(settings: Installation, draft: string): Promise<void> {
  const db = await openAsItIs(settings);
  try {
    const { is_empty } = await db.one<{ is_empty: boolean }>(sql`
      select not exists (select from pg_class where relnamespace = current_schema()::regnamespace) as is_empty`);
    if (!is_empty) {
      throw new StartError(
        "The database that DATABASE_URL names isn't empty. Create an empty one, and restore into that.",
      );
    }
    await load(db, draft);
  } finally {
    await db.close();
  }
}

async function replaceEmbedded(dataDir: string, draft: string): Promise<void> {
  const leave = await claimFolder(embeddedFolder(dataDir));
  try {
    const db = await openEmbedded(embeddedFolder(draft));
    await load(db, draft).finally(() => db.close());
    // To claim a folder makes it, and an empty one is worth nothing.
    await rmdir(embeddedFolder(dataDir)).catch(() => setAside(embeddedFolder(dataDir)));
    await put('database', draft, dataDir);
  } finally {
    await leave();
  }
}

async function load(db: Database, draft: string): Promise<void> {
  // Whoever reads the content hears of what fails.
  const content = pipeline(createReadStream(join(draft, ROWS)), createGunzip(), () => {});
  await fill(db, linesIn(content)).catch((error) => {
    const isUnreadable = error instanceof SyntaxError || `${error.code}`.startsWith('Z_');
    if (!isUnreadable && !(error instanceof QueryError && error.isAnswer)) throw error;
    throw new StartError(`The backup is damaged, and nothing of it was restored: ${error.message}`);
  });
  // Without figures about its rows, the database looks for each of them everywhere.
  await db.script('analyze');
}

/** Only "\n" ends a line here: what people write may hold the other signs that can. */
async function* linesIn(content: AsyncIterable<Buffer>): AsyncGenerator<string> {
  const decoder = new TextDecoder();
  let line: string[] = [];
  for await (const piece of content) {
    const [end = '', ...others] = decoder.decode(piece, { stream: true }).split('\n');
    line.push(end);
    for (const other of others) {
      yield line.join('');
      line = [other];
    }
  }
}

async function put(name: string, from: string, to: string): Promise<void> {
  if (!existsSync(join(from, name))) return;
  await mkdir(dirname(join(to, name)), { recursive: true });
  await rename(join(from, name), join(to, name));
}

async function isSame(name: string, one: string, other: string): Promise<boolean> {
  const [first, second] = await Promise.all(
    [one, other].map((folder) => readFile(join(folder, name), 'utf8').catch(() => null)),
  );
  return first === second;
}

async function setAside(path: string): Promise<void> {
  if (!existsSync(path)) return;
  await rename(path, `${path}.before-${new Date().toISOString().replaceAll(':', '-')}`);
}
