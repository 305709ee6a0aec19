import { createWriteStream, existsSync } from 'node:fs';
import { copyFile, link, mkdir, rename } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { createGzip } from 'node:zlib';
import type { Database, OpenDatabase } from '../database/database';
import { openEmbedded } from '../database/embedded';
import { requestCopy } from '../database/embeddedFolder';
import { embeddedFolder, openAsItIs } from '../database/open';
import { sql } from '../database/sql';
import { requireDiskRoom } from '../diskRoom';
import type { Settings } from '../settings';
import { StartError } from '../startError';
import { inDraft, KEYS, ROWS, removeAbandoned, storedFiles, tar, withoutRemains } from './archive';
import { linesOf } from './rows';

type Installation = Pick<Settings, 'databaseUrl' | 'dataDir'>;

/** Writes everything that people have here into one file. Servers go on meanwhile. */
export async function backUp(settings: Installation, file: string): Promise<void> {
  const { dataDir } = settings;
  await removeAbandoned(settings);
  const files = (await storedFiles(dataDir)).map((name) => join(dataDir, name));
  await requireDiskRoom(dirname(file), { what: 'The backup', files });
  // Whatever has this name already is good until the new one is whole.
  const unfinished = `${file}.part`;
  const write = async (draft: string) => {
    await reading(settings, (db) =>
      db.transaction(async (inside) => {
        await inside.run(sql`set transaction isolation level repeatable read`);
        // What is seen from here on is the state of this moment: so are the files.
        await inside.run(sql`select 1`);
        await keepFiles(dataDir, draft);
        await writeRows(inside, join(draft, ROWS));
      }),
    );
    await withoutRemains(unfinished, async () => {
      await tar('-cf', unfinished, '-C', draft, '.');
      await rename(unfinished, file);
    });
  };
  await inDraft(dataDir, write, unfinished);
}

/** The embedded database belongs to the server that runs, which gives a copy of it. */
async function reading(
  settings: Installation,
  read: (db: Database) => Promise<void>,
): Promise<void> {
  const folder = embeddedFolder(settings.dataDir);
  const readFrom = async (open: Promise<OpenDatabase>) => {
    const db = await open;
    await read(db).finally(() => db.close());
  };
  if (settings.databaseUrl) return readFrom(openAsItIs(settings));
  if (!existsSync(join(folder, 'PG_VERSION'))) {
    throw new StartError(`${settings.dataDir} holds no database: set DATA_DIR or DATABASE_URL.`);
  }
  const copy = await requestCopy(folder);
  if (!copy) return readFrom(openAsItIs(settings));
  await withoutRemains(copy, () => readFrom(openEmbedded(copy)));
}

const writeRows = (db: Database, file: string): Promise<void> =>
  pipeline(
    Readable.from(linesOf(db)),
    async function* (lines: AsyncIterable<string>) {
      for await (const line of lines) yield `${line}\n`;
    },
    createGzip(),
    createWriteStream(file),
  );

/** A stored file never changes: a second name for it is as good as a copy. */
async function keepFiles(dataDir: string, draft: string): Promise<void> {
  for (const name of [...KEYS, ...(await storedFiles(dataDir))]) {
    const [from, to] = [join(dataDir, name), join(draft, name)];
    await mkdir(dirname(to), { recursive: true });
    await link(from, to).catch(async (error: NodeJS.ErrnoException) => {
      // Deleted a moment ago.
      if (error.code !== 'ENOENT') await copyFile(from, to);
    });
  }
}
