import { Agent, request } from 'node:http';
import type pg from 'pg';
import { openCluster } from '../../server/database/cluster';
import { addDays, isoDay } from '../../src/records/days';
import { report } from './report';
import { type Query, type ServerApart, type Setting, serverApart } from './setting';

const ROUNDS = 30;
const TIMES = 8;
/** Who asks, what they may do, and the way into JSON and back. */
const MOST = 3;
/** What every function asks before its own work. */
const FOR_ALL = /from sessions join users|select role from workspace_members/;

/**
 * What pages call most, as somebody waits for it, beside an answer without any work and the function's own queries
 * alone. They take turns, so that whatever else the machine does falls on all.
 */
export async function functionAgainstItsSql({ buildDir }: Setting): Promise<void> {
  const server = await serverApart({ buildDir, months: 12 });
  const db = server.databaseUrl ? await openCluster(server.databaseUrl) : null;
  const connection = await db?.pool.connect();
  const ask = asking(server);
  for (const [what, call] of Object.entries(callsOf(server))) {
    const whole = () => ask(call());
    // Some things are asked once for all.
    await whole();
    await server.queries();
    await whole();
    const own = (await server.queries())
      .filter(({ text }) => !FOR_ALL.test(text))
      // Planned once, as the server has it.
      .map((query, index) => ({ ...query, name: `${what} ${index}` }));
    const times = { whole: [] as number[], bare: [] as number[] };
    for (let round = 0; round < ROUNDS; round++) {
      times.whole.push(await timeOf(whole));
      const answer = await timeOf(() => ask({ path: '/api/flags' }));
      const queries = connection ? await timeOf(() => inTurn(connection, own)) : 0;
      times.bare.push(answer + queries);
    }
    const [taken, bare] = [Math.min(...times.whole), Math.min(...times.bare)];
    const detail = `${taken.toFixed(1)} ms`;
    report(what, { value: taken / bare, unit: 'times the bare part', goal: MOST, detail });
  }
  connection?.release();
  await db?.close();
  await server.stop();
}

interface Call {
  path: string;
  method?: string;
  body?: object;
}

function callsOf({ workspaceId: workspace_id }: ServerApart): Record<string, () => Call> {
  const today = isoDay();
  const read = (name: string, fields: Record<string, string> = {}) => ({
    path: `/functions/v1/${name}?${new URLSearchParams({ workspace_id, ...fields })}`,
  });
  const month = { from: addDays(today, -15), to: addDays(today, 15), time_zone: 'UTC' };
  let saved = 0;
  return {
    'get-user-workspaces': () => read('get-user-workspaces'),
    'get-daily-note': () => read('get-daily-note', { date: today }),
    'get-knowledge, one': () => read('get-knowledge', { ids: '60' }),
    'get-documents-with-associations, one': () =>
      read('get-documents-with-associations', { ids: '60' }),
    'get-events, a month': () => read('get-events', month),
    'process-tasks, all that are open': () => ({
      path: '/functions/v1/process-tasks',
      method: 'POST',
      body: { workspace_id, local_date: today, agrupadas: false },
    }),
    'update-document': () => ({
      path: '/functions/v1/update-document',
      method: 'PUT',
      body: { id: 60, content: `<p>Hola ${saved++}</p>` },
    }),
  };
}

/** Like a browser, which unpacks an answer in no time: `fetch` would take longer than the server. */
function asking({ url, people: [{ token }] }: ServerApart): (call: Call) => Promise<void> {
  const agent = new Agent({ keepAlive: true });
  const headers = {
    authorization: `Bearer ${token}`,
    'accept-encoding': 'gzip',
    'content-type': 'application/json',
  };
  return ({ path, method = 'GET', body }) =>
    new Promise((resolve, reject) => {
      const asked = request(`${url}${path}`, { agent, method, headers }, (answer) => {
        if (answer.statusCode !== 200) reject(new Error(`${path}: ${answer.statusCode}`));
        answer.resume().once('end', resolve);
      });
      asked.once('error', reject).end(body && JSON.stringify(body));
    });
}

async function inTurn(connection: pg.PoolClient, queries: readonly Query[]): Promise<void> {
  for (const query of queries) await connection.query(query);
}

async function timeOf(once: () => Promise<unknown>): Promise<number> {
  const started = performance.now();
  for (let time = 0; time < TIMES; time++) await once();
  return (performance.now() - started) / TIMES;
}
