import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { Settings } from '../settings';
import { StartError } from '../startError';
import { type OpenDatabase, QueryError } from './database';
import { migrate } from './migrate';
import { sql } from './sql';

/** The database that the settings ask for, its schema up to date. Only the driver in use is loaded. */
export async function openDatabase(settings: Settings): Promise<OpenDatabase> {
  const db = await openAsItIs(settings);
  if (settings.databaseUrl) await refuseForgetting(db, settings);
  await migrate(db);
  return db;
}

/** The same with the schema that it was left with. */
export async function openAsItIs({
  databaseUrl,
  dataDir,
}: Pick<Settings, 'databaseUrl' | 'dataDir'>): Promise<OpenDatabase> {
  if (!databaseUrl) {
    return (await import('./embedded')).openEmbedded(embeddedFolder(dataDir));
  }
  const db = await (await import('./cluster')).openCluster(databaseUrl);
  await refuseUnfit(db);
  return db;
}

export const embeddedFolder = (dataDir: string): string => join(dataDir, 'database');

async function refuseUnfit(db: OpenDatabase): Promise<void> {
  const { encoding } = await db
    .one<{ encoding: string }>(sql`select current_setting('server_encoding') as encoding`)
    .catch((error) => {
      if (!(error instanceof QueryError && error.isAnswer)) throw error;
      throw new StartError(`The database that DATABASE_URL names refuses: ${error.message}.`);
    });
  if (encoding === 'UTF8') return;
  throw new StartError(
    `The database that DATABASE_URL names is written in ${encoding}, which lacks many letters. Create one with "createdb --encoding=UTF8 --template=template0 NAME".`,
  );
}

/** Whoever gives a used installation a new database would find no account in it. */
async function refuseForgetting(db: OpenDatabase, { dataDir }: Settings): Promise<void> {
  const { is_new } = await db.one<{ is_new: boolean }>(
    sql`select to_regclass('migrations') is null as is_new`,
  );
  if (!is_new || !existsSync(join(embeddedFolder(dataDir), 'PG_VERSION'))) return;
  throw new StartError(
    `The database that DATABASE_URL names is empty, but ${dataDir} has one in use. To take everything along, run "npm run backup FILE" without DATABASE_URL, then "npm run restore FILE" with it. To begin anew, set another DATA_DIR.`,
  );
}
