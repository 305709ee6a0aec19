// A server for `serverApart`.
import pg from 'pg';
import { sql } from '../../server/database/sql';
import { makeOneOfEach } from '../../server/testing/everyCall';
import { startTestServer } from '../../server/testing/server';
import { fillWorkspace } from './fillWorkspace';
import type { Asked, Query, Started, Wanted } from './setting';

const wanted: Wanted = JSON.parse(process.argv[2] ?? '{}');
const { buildDir, people: count = 1, months = 0, oneOfEach = false } = wanted;
const server = await startTestServer({ buildDir });
const { db } = server.services;
const people = await Promise.all(
  Array.from({ length: count }, (_, index) => server.person(`persona-${index + 1}`)),
);
const [owner, ...others] = people;
if (!owner) throw new Error('Somebody has to own the workspace.');
const workspaceId = await fillWorkspace(server, owner, months);
for (const { id } of others) {
  await db.run(sql`
    insert into workspace_members (workspace_id, user_id, role) values (${workspaceId}, ${id}, 'editor')`);
}
const [other = owner] = others;
const one = { workspaceId, ana: owner, bruno: other, vera: other, zoe: other };
const fields = oneOfEach ? (await makeOneOfEach(server, one))(undefined) : undefined;
const queries: Query[] = [];
const { query } = pg.Client.prototype;
pg.Client.prototype.query = function (this: pg.Client, asked: Query, ...others: unknown[]) {
  queries.push({ text: asked.text, values: asked.values });
  return Reflect.apply(query, this, [asked, ...others]);
} as typeof query;

process.on('message', async (asked: Asked | 'stop') => {
  if (asked === 'worked') {
    const { user, system } = process.cpuUsage();
    return process.send?.((user + system) / 1000);
  }
  if (asked === 'queries') return process.send?.(queries.splice(0));
  await server.stop();
  process.exit();
});
// Whoever measured has failed.
process.once('disconnect', () => process.exit(1));
process.send?.({
  url: server.url,
  databaseUrl: await addressOfDatabase(),
  people: people.map(({ id, email, token }) => ({ id, email, token })),
  workspaceId,
  ...(fields && { fields }),
} satisfies Started);

async function addressOfDatabase(): Promise<string | null> {
  const cluster = process.env.TEST_DATABASE_URL;
  if (!cluster) return null;
  const { name } = await db.one<{ name: string }>(sql`select current_database() as name`);
  const address = new URL(cluster);
  address.pathname = `/${name}`;
  return address.href;
}
