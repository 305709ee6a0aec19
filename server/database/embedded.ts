import { AsyncLocalStorage } from 'node:async_hooks';
import {
  PGlite,
  type PGliteInterface,
  type PGliteOptions,
  type Transaction,
} from '@electric-sql/pglite';
import { type Repeated, repeat } from '../repeat';
import { StartError } from '../startError';
import { type Database, type Driver, databaseOn, type OpenDatabase, typeParsers } from './database';
import { claimFolder, refuseRemains, SyncedFolder } from './embeddedFolder';
import { refuseDeepNesting } from './nesting';
import { tidy } from './tidying';

const startParams = [
  // Without "-F" what was committed outlives a power cut, too.
  ...PGlite.defaultStartParams.filter((param) => param !== '-F'),
  ...['-c', 'wal_sync_method=fsync'],
  // Clearing the usual 128 MB takes longer than all the rest of a start.
  ...['-c', 'shared_buffers=32MB'],
];

/** The embedded database, in a folder or, without one, in memory. `prepared` is a dumped data folder to begin with. */
export async function openEmbedded(folder: string | null, prepared?: Blob): Promise<OpenDatabase> {
  let pglite: PGlite | null = null;
  const leave = folder
    ? await claimFolder(folder, async (copy) => {
        if (!pglite) throw new Error('it is still being opened.');
        // Otherwise the copy would skip some numbers of new rows.
        await pglite.exec('checkpoint');
        await pglite.runExclusive(copy);
      })
    : null;
  if (folder) await refuseRemains(folder);
  const opened = await start({
    ...(folder ? { fs: new SyncedFolder(folder) } : {}),
    ...(prepared ? { loadDataDir: prepared } : {}),
  });
  pglite = opened;
  const db = databaseOn(driverOn(opened, opened));
  const tidying: Repeated | null = folder ? repeat('database', 60_000, () => tidy(db)) : null;
  return {
    ...db,
    async close() {
      await tidying?.stop();
      await opened.close();
      await leave?.();
    },
  };
}

/** A prepared data folder as one file, to open others from: creating one takes seconds, loading it does not. */
export async function dumpEmbedded(prepare: (db: Database) => Promise<void>): Promise<Blob> {
  const pglite = await start({});
  await prepare(databaseOn(driverOn(pglite, pglite)));
  const dump = await pglite.dumpDataDir('none');
  await pglite.close();
  return dump;
}

async function start(options: PGliteOptions): Promise<PGlite> {
  let lastWords: string | undefined;
  const onStderr = (line: string) => {
    lastWords = /(?:FATAL|PANIC): +(.*)/.exec(line)?.[1] ?? lastWords;
    return true;
  };
  try {
    const pglite = await PGlite.create({ ...options, startParams, onStderr });
    endWhenBroken(pglite, () => lastWords);
    return pglite;
  } catch (error) {
    // A file that couldn't be written while the folder was made says so without any words.
    const unexplained = error instanceof Error ? null : 'its folder has no room or is read-only';
    const reason = lastWords ?? unexplained;
    throw reason ? new StartError(`The embedded database can't start: ${reason}.`) : error;
  }
}

/**
 * Ends the process when the database broke off in the middle of something, on a full disk for instance: all its
 * later answers would be wrong, if it gave any. The next start brings back everything that was committed.
 */
function endWhenBroken({ Module: module }: PGlite, lastWords: () => string | undefined): void {
  const step = module._PostgresMainLoopOnce;
  module._PostgresMainLoopOnce = () => {
    try {
      step();
    } catch (error) {
      // PostgreSQL's own errors come by here, too, as something else. The library itself would go on after both.
      if (error instanceof Error) {
        console.error(`The embedded database broke down: ${lastWords() ?? error.message}.`);
        process.exit(1);
      }
      throw error;
    }
  };
}

/** The transaction that the running code belongs to. */
const around = new AsyncLocalStorage<{ isOpen: boolean }>();

/** There is one connection: whatever asks for it again inside of a transaction would wait for itself. */
function refuseWaitingForItself(): void {
  if (around.getStore()?.isOpen) {
    throw new Error('Inside of a transaction, ask the database that it was handed');
  }
}

const BYTEA = 17;
/** The library itself would write and read bytes one by one: everybody waits meanwhile. */
const asTexts = {
  serializers: {
    [BYTEA]: (value: Uint8Array) => `\\x${Buffer.from(value).toString('hex')}`,
  },
  parsers: { ...typeParsers, [BYTEA]: (text: string) => Buffer.from(text.slice(2), 'hex') },
};

function driverOn(asked: PGliteInterface | Transaction, pglite: PGliteInterface): Driver {
  const isInside = asked !== pglite;
  return {
    async query(text, values) {
      if (!isInside) refuseWaitingForItself();
      refuseDeepNesting(values);
      const result = await asked.query(text, values, asTexts);
      return { rows: result.rows, changed: result.affectedRows ?? 0 };
    },
    script: (text) => asked.exec(text),
    async transaction(work) {
      if (isInside) return work(databaseOn(driverOn(asked, pglite)));
      refuseWaitingForItself();
      return pglite.transaction((inside) => {
        const own = { isOpen: true };
        return around
          .run(own, () => work(databaseOn(driverOn(inside, pglite))))
          .finally(() => {
            own.isOpen = false;
          });
      });
    },
  };
}
