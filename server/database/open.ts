import { join } from 'node:path';
import type { Settings } from '../settings';
import type { OpenDatabase } from './database';
import { migrate } from './migrate';

/** The database that the settings ask for, its schema up to date. Only the driver in use is loaded. */
export async function openDatabase(settings: Settings): Promise<OpenDatabase> {
  const db = settings.databaseUrl
    ? await (await import('./cluster')).openCluster(settings.databaseUrl)
    : await (await import('./embedded')).openEmbedded(join(settings.dataDir, 'database'));
  await migrate(db);
  return db;
}
