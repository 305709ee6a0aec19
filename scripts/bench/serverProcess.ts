// A server for `serverApart`.
import { performance } from 'node:perf_hooks';
import { sql } from '../../server/database/sql';
import { startTestServer } from '../../server/testing/server';
import { fillWorkspace } from './fillWorkspace';
import type { Started, Wanted } from './setting';

const { buildDir, people: count = 1, months = 0 }: Wanted = JSON.parse(process.argv[2] ?? '{}');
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
process.on('message', async (asked) => {
  if (asked === 'worked') return process.send?.(performance.eventLoopUtilization().active);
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
} satisfies Started);

async function addressOfDatabase(): Promise<string | null> {
  const cluster = process.env.TEST_DATABASE_URL;
  if (!cluster) return null;
  const { name } = await db.one<{ name: string }>(sql`select current_database() as name`);
  const address = new URL(cluster);
  address.pathname = `/${name}`;
  return address.href;
}
