import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { QueryError } from './database/database';
import { sql } from './database/sql';
import { startTestServer, type TestServer } from './testing/server';
import { changesOf, makeTeam } from './testing/team';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

test('a change that had to give way to another one is made after it, and told once', async () => {
  const { ana, workspaceId } = await makeTeam(server);
  const { db } = server.services;
  const changes = changesOf(server, workspaceId);
  const { transaction } = db;
  vi.spyOn(db, 'transaction').mockImplementationOnce((work) =>
    transaction(async (inside) => {
      await work(inside);
      throw new QueryError('deadlock detected', '40P01');
    }),
  );
  const { status, body } = await ana.call('create-task', {
    workspace_id: workspaceId,
    title: 'Llamar',
  });
  expect(status).toBe(200);
  expect(await db.ids(sql`select id from tasks where workspace_id = ${workspaceId}`)).toEqual([
    body.data.id,
  ]);
  expect(changes).toEqual([{ tabla: 'tasks', op: 'INSERT', filas: [body.data.id] }]);
});
