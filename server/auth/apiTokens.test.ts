import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

const save = (token: string, workspace_id: string, content_md = '') =>
  fetch(`${server.url}/functions/v1/save-web-clip`, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}` },
    body: JSON.stringify({ workspace_id, source: 'captura', title: 'Tablero', content_md }),
  }).then((reply) => reply.status);

test('a personal token opens what it was made for, in its workspace, as far as its person goes', async () => {
  const { bruno, workspaceId } = team;
  const { db } = server.services;
  const make = async (token_type: string) =>
    (await bruno.call('create-api-token', { workspace_id: workspaceId, name: 'x', token_type }))
      .body.data.token as string;
  const [token, ofAssistant] = [await make('clipper'), await make('mcp')];
  const other = (await bruno.call('create-workspace', { name: 'Otro' })).body.data.id as string;

  expect(await save(token, workspaceId)).toBe(200);
  expect(await save(token, workspaceId, 'x'.repeat(150_000))).toBe(200);
  expect(await save(token, other)).toBe(403);
  expect(await save(ofAssistant, workspaceId)).toBe(401);
  const reply = await fetch(`${server.url}/functions/v1/get-user-workspaces`, {
    headers: { authorization: `Bearer ${token}` },
  });
  expect(reply.status).toBe(401);
  expect(
    await db.many(sql`select token_type from api_tokens where last_used_at is not null`),
  ).toEqual([{ token_type: 'clipper' }]);

  const member = sql`workspace_id = ${workspaceId} and user_id = ${bruno.id}`;
  await db.run(sql`update workspace_members set role = 'viewer' where ${member}`);
  expect(await save(token, workspaceId)).toBe(403);
  await db.run(sql`update workspace_members set role = 'editor' where ${member}`);
  await db.run(sql`delete from api_tokens where user_id = ${bruno.id}`);
  expect(await save(token, workspaceId)).toBe(401);
});
