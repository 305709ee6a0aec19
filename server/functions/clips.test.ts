import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { upload } from '../testing/uploads';

let server: TestServer;
let team: Team;

beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

test('a screenshot is kept with its picture by whoever may write', async () => {
  const { workspaceId, bruno, vera, zoe } = team;
  const { url } = await upload(server, bruno, workspaceId, { type: 'image/png' });
  const clip = { source: 'captura', title: 'Tablero', content_md: '# Hola', clip_mode: 'article' };
  const save = (person: typeof bruno, image_url: string) =>
    person.call('save-web-clip', { workspace_id: workspaceId, ...clip, image_url });

  const saved = await save(bruno, url);
  expect(saved.body.data).toMatchObject({ title: 'Tablero', source: 'captura', image_url: url });
  expect((await save(vera, url)).status).toBe(403);
  expect((await save(zoe, url)).status).toBe(403);
  const elsewhere = url.replace(workspaceId, crypto.randomUUID());
  expect((await save(bruno, elsewhere)).status).toBe(403);
  expect((await save(bruno, 'https://example.com/pixel.png')).status).toBe(403);
});
