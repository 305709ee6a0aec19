import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { sql } from '../database/sql';
import { startTestServer, type TestServer } from '../testing/server';
import type { OpenChannels } from './channels';
import { createPresence } from './presence';
import { openSharedChannels } from './sharedChannels';

const address = process.env.TEST_DATABASE_URL;
let server: TestServer;
/** Two server processes on one database, as far as channels go. */
let one: OpenChannels;
let other: OpenChannels;

beforeAll(async () => {
  if (!address) return;
  server = await startTestServer();
  const { name } = await server.services.db.one<{ name: string }>(
    sql`select current_database() as name`,
  );
  const url = Object.assign(new URL(address), { pathname: `/${name}` }).href;
  [one, other] = [await openSharedChannels(url), await openSharedChannels(url)];
});
afterAll(async () => {
  if (!address) return;
  await Promise.all([one.close(), other.close()]);
  await server.stop();
});

test.skipIf(!address)('what one process says reaches each other one once, in order', async () => {
  const heard: unknown[][] = [[], []];
  one.listen((...said) => heard[0]?.push(said.slice(0, 3)));
  other.listen((...said) => heard[1]?.push(said.slice(0, 3)));
  const followed = [0, 0];
  one.listenHere(() => (followed[0] = (followed[0] ?? 0) + 1));
  other.listenHere(() => (followed[1] = (followed[1] ?? 0) + 1));
  const long = { text: '"ñ\u0000"'.repeat(5000) };
  one.broadcast('board-1', 'cambio', { at: 1 });
  one.broadcast('canvas-1', 'scene', long);
  one.broadcast('board-1', 'cambio', { at: 2 });
  const all = [
    ['board-1', 'cambio', { at: 1 }],
    ['canvas-1', 'scene', long],
    ['board-1', 'cambio', { at: 2 }],
  ];
  await vi.waitFor(() => expect(heard).toEqual([all, all]));
  // What follows from it once for all of them, one process does.
  expect(followed).toEqual([all.length, 0]);
});

test.skipIf(!address)('presence spans the processes, also for one that starts later', async () => {
  const first = createPresence(one);
  const page = { id: 'socket-1', channel: 'room', presenceKey: 'tab-a', right: { userId: 'ana' } };
  first.show(page, { name: 'Ana' });
  const changes: unknown[] = [];
  const second = createPresence(other);
  second.follow((_, diff) => changes.push(diff));
  const ana = { 'tab-a': { metas: [{ name: 'Ana', phx_ref: 'tab-a' }] } };
  await vi.waitFor(() => expect(second.state('room')).toEqual(ana));

  first.show(page, null);
  await vi.waitFor(() =>
    expect(changes).toEqual([
      { joins: ana, leaves: {} },
      { joins: {}, leaves: ana },
    ]),
  );
  first.close();
  second.close();
});

test.skipIf(!address)('a lost connection is replaced', async () => {
  const heard: unknown[] = [];
  other.listen((_, event) => heard.push(event));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await server.services.db.run(sql`
    select pg_terminate_backend(pid) from pg_stat_activity
    where datname = current_database() and pid <> pg_backend_pid()`);
  await vi.waitFor(
    () => {
      one.broadcast('board-1', 'cambio', {});
      expect(heard).toContain('cambio');
    },
    { timeout: 5000, interval: 200 },
  );
  vi.restoreAllMocks();
});
