import { randomUUID } from 'node:crypto';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { signAccessToken } from '../auth/accessTokens';
import { openCluster } from '../database/cluster';
import type { OpenDatabase } from '../database/database';
import { openEmbedded } from '../database/embedded';
import { migrate } from '../database/migrate';
import { column, sql } from '../database/sql';
import { readSettings, type Settings } from '../settings';
import { type RunningServer, startServer } from '../start';
import { preparedDatabase } from './prepared';

export interface Reply {
  status: number;
  // biome-ignore lint/suspicious/noExplicitAny: tests read whatever fields a function answers with.
  body: any;
}

export interface TestPerson {
  id: string;
  email: string;
  token: string;
  /** Calls a named function as this person. */
  call(name: string, input?: Record<string, unknown>, method?: string): Promise<Reply>;
}

export interface TestServer extends RunningServer {
  /** A confirmed, signed-in person, made without the road through the mail. */
  person(name?: string): Promise<TestPerson>;
  call(
    name: string,
    input?: Record<string, unknown>,
    method?: string,
    token?: string,
  ): Promise<Reply>;
}

/** A real server on a free port with an empty database: embedded, or on TEST_DATABASE_URL where that is set. */
export async function startTestServer(overrides: Partial<Settings> = {}): Promise<TestServer> {
  const dataDir = await mkdtemp(join(tmpdir(), 'quorvanelle-test-'));
  const database = await emptyDatabase();
  const settings = { ...readSettings({}), port: 0, dataDir, ...overrides };
  const server = await startServer(settings, { database });

  const call: TestServer['call'] = async (name, input = {}, method = 'POST', token) => {
    const asQuery =
      method === 'GET' ? `?${new URLSearchParams(input as Record<string, string>)}` : '';
    const response = await fetch(`${server.url}/functions/v1/${name}${asQuery}`, {
      method,
      headers: {
        ...(token ? { authorization: `Bearer ${token}` } : {}),
        ...(method === 'GET' ? {} : { 'content-type': 'application/json' }),
      },
      ...(method === 'GET' ? {} : { body: JSON.stringify(input) }),
    });
    return { status: response.status, body: await response.json() };
  };

  return {
    ...server,
    call,
    async person(name = 'ana') {
      const { db } = server.services;
      const email = `${name}-${randomUUID().slice(0, 8)}@example.com`;
      const { id } = await db.one<{ id: string }>(sql`
        insert into users (email, confirmed_at) values (${email}, now()) returning id`);
      await db.run(sql`insert into profiles (user_id, full_name) values (${id}, ${name})`);
      const session = await db.one<{ id: string }>(sql`
        insert into sessions (user_id, kind) values (${id}, 'app') returning id`);
      const token = await signAccessToken(server.services, {
        userId: id,
        sessionId: session.id,
        email,
      });
      return { id, email, token, call: (fn, input, method) => call(fn, input, method, token) };
    },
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
