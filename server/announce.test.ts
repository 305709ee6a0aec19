import { afterAll, beforeAll, expect, test } from 'vitest';
import { ANNOUNCED_TABLES } from '../src/records/kinds';
import { column, sql } from './database/sql';
import { type Caller, callers } from './testing/callers';
import { calls, makeOneOfEach } from './testing/everyCall';
import { startTestServer, type TestServer } from './testing/server';
import { makeTeam } from './testing/team';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

type Rows = Map<string, string>;

const OWN_NOTES = ['lines_hash', 'busy_until', 'matched_at', 'paused_until', 'listed_at'];

/** What each announced table holds, without what the server notes down for itself. */
const tables = () =>
  Promise.all(
    ANNOUNCED_TABLES.map(async (table): Promise<Rows> => {
      const rows = await server.services.db.many<{ id: string; row: string }>(sql`
        select id::text, md5((to_jsonb(row) - ${OWN_NOTES}::text[])::text) as row from ${column(table)} row`);
      return new Map(rows.map(({ id, row }) => [id, row]));
    }),
  );

const isSame = (before: Rows, after: Rows) =>
  before.size === after.size && [...after].every(([id, row]) => before.get(id) === row);

/** These take other things along, so they come last. */
const TAKES_AWAY =
  /delete|purge|discard|disconnect|merge|move-to|leave|unlink|rollback|close-day|revoke|rewrite|replace/;
/** The last one asks a service that isn't there, again and again. */
const NOTHING_OF_A_WORKSPACE = /workspace$|account|^read-notion/;

// Every call that changes something, as the owner.
test('whoever changes what pages show tells them', { timeout: 90_000 }, async () => {
  const team = await makeTeam(server);
  const fieldsFor = await makeOneOfEach(server, team);
  const told = new Set<string>();
  server.services.channels.listen((channel, event, payload) => {
    const isNews = channel.startsWith('ws-cambios-') && event === 'cambio';
    if (isNews) told.add((payload as { tabla: string }).tabla);
  });
  const names = Object.keys(callers).filter((name) => !NOTHING_OF_A_WORKSPACE.test(name));
  const inOrder = [
    ...names.filter((name) => !TAKES_AWAY.test(name)),
    ...names.filter((name) => TAKES_AWAY.test(name)),
  ];
  const untold: string[] = [];
  let before = await tables();
  for (const call of inOrder) {
    const [caller, fields = {}] = [callers[call]].flat() as [Caller, object?];
    if (!['writers', 'owner', 'readers'].includes(caller)) continue;
    const [name = '', action] = call.split(':');
    for (const method of calls.get(call)?.filter((each) => each !== 'GET') ?? []) {
      told.clear();
      const reply = await fetch(`${server.url}/functions/v1/${name}`, {
        method,
        headers: { authorization: `Bearer ${team.ana.token}`, 'content-type': 'application/json' },
        body: JSON.stringify({ ...fieldsFor(action), ...fields }),
      });
      // Some answer grows as long as there is work.
      await reply.text();
      // Told once it is committed.
      await new Promise((resolve) => setTimeout(resolve, 20));
      const after = await tables();
      for (const [at, table] of ANNOUNCED_TABLES.entries()) {
        const isChanged = !isSame(before[at] ?? new Map(), after[at] ?? new Map());
        if (isChanged && !told.has(table)) untold.push(`${method} ${call}: ${table}`);
      }
      before = after;
    }
  }
  expect(untold).toEqual([]);
});
