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

const save = async (token: string, workspace_id: string, content_md = '') => {
  const clip = { workspace_id, source: 'captura', title: 'Tablero', content_md };
  return (await server.call('save-web-clip', clip, 'POST', token)).status;
};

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

test('a telephone knows its token alone, and writes where that belongs', async () => {
  const { ana, workspaceId: workspace_id } = team;
  const made = await ana.call('create-api-token', { workspace_id, name: 'x', token_type: 'atajo' });
  const line = { date: '2027-03-01', markdown: 'Pasar por lo de Sur' };
  const { token } = made.body.data;
  expect((await server.call('add-to-daily-note', line, 'POST', token)).status).toBe(200);
  const note = { workspace_id, date: line.date };
  const { content } = (await ana.call('get-daily-note', note, 'GET')).body.data;
  expect(content).toContain(line.markdown);
});
