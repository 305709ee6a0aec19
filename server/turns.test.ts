import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { COSTLY_CALLS } from './limits';
import { eventsOf } from './testing/events';
import { startTestServer, type TestPerson, type TestServer } from './testing/server';
import { makeTeam, type Team } from './testing/team';

/** What the model was asked, and hasn't answered. */
const asked: ServerResponse[] = [];
const model = createServer((_, response) => asked.push(response));
let server: TestServer;
let team: Team;
beforeAll(async () => {
  await new Promise<void>((resolve) => model.listen(0, '127.0.0.1', resolve));
  const { port } = model.address() as AddressInfo;
  server = await startTestServer({ aiUrl: `http://127.0.0.1:${port}` });
  team = await makeTeam(server);
});
afterAll(async () => {
  await server.stop();
  model.close();
});

const rewrite = (person: TestPerson) =>
  eventsOf(server, person, 'rewrite-text', {
    workspace_id: team.workspaceId,
    html: '<p>Hola</p>',
    instruction: 'Más corto',
  });

test('one person asks the model a few things at a time, and keeps nobody else waiting', async () => {
  const many = Array.from({ length: 5 }, () => rewrite(team.ana));
  await vi.waitFor(() => expect(asked).toHaveLength(COSTLY_CALLS));
  const other = rewrite(team.bruno);
  await vi.waitFor(() => expect(asked).toHaveLength(COSTLY_CALLS + 1));

  let answered = 0;
  while (answered < 6) {
    await vi.waitFor(() => expect(asked.length).toBeGreaterThan(0));
    expect(asked.length).toBeLessThanOrEqual(COSTLY_CALLS + 1);
    const choice = { delta: { content: 'Hola' }, finish_reason: 'stop' };
    asked.shift()?.end(`data: ${JSON.stringify({ choices: [choice] })}\n\ndata: [DONE]\n\n`);
    answered += 1;
  }
  await Promise.all([...many, other]);
});
