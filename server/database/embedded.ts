import { mkdir } from 'node:fs/promises';
import { PGlite, type PGliteInterface, type Transaction } from '@electric-sql/pglite';
import { type Database, type Driver, databaseOn, type OpenDatabase, typeParsers } from './database';

/** The embedded database, in a folder or, without one, in memory. `prepared` is a dumped data folder to begin with. */
export async function openEmbedded(folder: string | null, prepared?: Blob): Promise<OpenDatabase> {
  if (folder) await mkdir(folder, { recursive: true });
  const pglite = await PGlite.create({
    ...(folder ? { dataDir: folder } : {}),
    ...(prepared ? { loadDataDir: prepared } : {}),
    parsers: typeParsers,
  });
  return { ...databaseOn(driverOn(pglite, pglite)), close: () => pglite.close() };
}

/** A prepared data folder as one file, to open others from: creating one takes seconds, loading it does not. */
export async function dumpEmbedded(prepare: (db: Database) => Promise<void>): Promise<Blob> {
  const pglite = await PGlite.create({ parsers: typeParsers });
  await prepare(databaseOn(driverOn(pglite, pglite)));
  const dump = await pglite.dumpDataDir('none');
  await pglite.close();
  return dump;
}

function driverOn(asked: PGliteInterface | Transaction, pglite: PGliteInterface): Driver {
  return {
    async query(text, values) {
      const result = await asked.query(text, values, { parsers: typeParsers });
      return { rows: result.rows, changed: result.affectedRows ?? 0 };
    },
    script: (text) => asked.exec(text),
    transaction: (work) => {
      if (asked !== pglite) return work(databaseOn(driverOn(asked, pglite)));
      return pglite.transaction((inside) => work(databaseOn(driverOn(inside, pglite))));
    },
  };
}
