import { randomUUID } from 'node:crypto';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { openCluster } from '../database/cluster';
import type { OpenDatabase } from '../database/database';
import { openEmbedded } from '../database/embedded';
import { migrate } from '../database/migrate';
import { column, sql } from '../database/sql';
import { readSettings, type Settings } from '../settings';
import { type RunningServer, startServer } from '../start';
import { callOn, makePerson, type TestPerson } from './person';
import { preparedDatabase } from './prepared';

export type { Reply, TestPerson } from './person';

export interface TestServer extends RunningServer {
  /** A confirmed, signed-in person, made without the road through the mail. */
  person(name?: string): Promise<TestPerson>;
  call: ReturnType<typeof callOn>;
}

/** A real server on a free port with an empty database: embedded, or on TEST_DATABASE_URL where that is set. */
export async function startTestServer(overrides: Partial<Settings> = {}): Promise<TestServer> {
  const dataDir = await mkdtemp(join(tmpdir(), 'quorvanelle-test-'));
  const database = await emptyDatabase();
  // No test asks a real service.
  const nowhere = { icloudUrl: 'http://127.0.0.1:9', notionUrl: 'http://127.0.0.1:9' };
  const settings = { ...readSettings({}), port: 0, dataDir, ...nowhere, ...overrides };
  const server = await startServer(settings, { database });

  const call = callOn(server.url);
  return {
    ...server,
    call,
    person: (name) => makePerson(server, name),
    async stop() {
      await server.stop();
      await rm(dataDir, { recursive: true, force: true });
    },
  };
}

export async function emptyDatabase(): Promise<OpenDatabase> {
  const address = process.env.TEST_DATABASE_URL;
  if (!address) return openEmbedded(null, await preparedDatabase());
  const name = `test_${randomUUID().replaceAll('-', '')}`;
  const cluster = await openCluster(address);
  await cluster.run(sql`create database ${column(name)}`);
  const own = new URL(address);
  own.pathname = `/${name}`;
  const db = await openCluster(own.href);
  await migrate(db);
  return {
    ...db,
    async close() {
      await db.close();
      await cluster.run(sql`drop database ${column(name)} with (force)`);
      await cluster.close();
    },
  };
}
