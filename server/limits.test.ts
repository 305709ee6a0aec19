import { randomBytes } from 'node:crypto';
import { afterAll, beforeAll, expect, test } from 'vitest';
import * as Y from 'yjs';
import { nuevaHoja, nuevoGrupo } from '../src/records/conditions';
import type { Task } from '../src/records/task';
import { sql } from './database/sql';
import { ADDED_LINES, ANSWER, CONDITIONS, PIECES, TEXT, TITLE } from './limits';
import { startTestServer, type TestServer } from './testing/server';
import { makeTeam, type Team } from './testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

/** A shared text out of more pieces than anybody writes. */
function manyPieces(): string {
  const doc = new Y.Doc();
  const elements = Array.from({ length: PIECES + 1 }, () => new Y.XmlElement('p'));
  doc.getXmlFragment('blocks').insert(0, elements);
  return Buffer.from(Y.encodeStateAsUpdate(doc)).toString('base64');
}

const tooMany = Array.from({ length: CONDITIONS + 1 }, () => nuevaHoja('project', '1'));
const requests: [string, object][] = [
  ['create-document', { name: 'x'.repeat(TITLE + 1) }],
  ['create-meeting', { transcription: 'x'.repeat(TEXT + 1) }],
  ['create-task', { title: 'x', description: 'x'.repeat(TEXT + 1) }],
  ['add-to-daily-note', { date: '2027-01-01', markdown: `${'- a\n'.repeat(ADDED_LINES)}- a` }],
  ['write-daily-note', { date: '2027-01-01', content: 'x'.repeat(TEXT + 1) }],
  [
    'manage-boards',
    {
      action: 'save',
      tablero: { id: 'a', nombre: 'a', condiciones: { raiz: nuevoGrupo('any', tooMany) } },
    },
  ],
];

test.each(requests)('%s takes no more than others can bear', async (name, fields) => {
  const reply = await team.ana.call(name, { workspace_id: team.workspaceId, ...fields });
  expect([400, 413]).toContain(reply.status);
  expect(reply.body.error).toMatch(/largo|hasta 50/);
});

test('preferences that are refused take up no room', async () => {
  const { ana, workspaceId: workspace_id } = team;
  const size = async () => {
    const { size } = await server.services.db.one<{ size: number }>(sql`
      select pg_total_relation_size('profiles') + pg_total_relation_size('workspace_preferences') as size`);
    return size;
  };
  const before = await size();
  const much = { x: randomBytes(1_000_000).toString('base64') };
  const replies = [
    await ana.call('update-user-profile', { planner_prefs: much }, 'PUT'),
    await ana.call('set-workspace-prefs', { workspace_id, prefs: much }),
  ];
  expect(replies.map(({ status }) => status)).toEqual([413, 413]);
  expect((await size()) - before).toBeLessThan(100_000);
});

test('a text edited together comes in pieces that can be brought in', async () => {
  const document = { workspace_id: team.workspaceId, name: 'x' };
  const { id: entity_id } = (await team.ana.call('create-document', document)).body.data;
  const state = manyPieces();
  const save = { action: 'save', entity_type: 'document', entity_id, state };
  expect((await team.ana.call('document-yjs', save)).status).toBe(413);
});

test('no list of texts is read that would end the server', async () => {
  const { ana, workspaceId: workspace_id } = team;
  const { db } = server.services;
  const rows = Math.ceil(ANSWER / TEXT) + 1;
  const long = sql`repeat('x', ${TEXT}::int)`;
  await db.run(sql`
    insert into meetings (workspace_id, created_by, transcription)
    select ${workspace_id}, ${ana.id}, ${long} from generate_series(1, ${rows}::int)`);
  await db.run(sql`
    insert into tasks (workspace_id, created_by, title, description)
    select ${workspace_id}, ${ana.id}, 'x', ${long} from generate_series(1, ${rows}::int)`);
  // The connections from before went idle meanwhile, and are closed first.
  await new Promise((resolve) => setTimeout(resolve, 100));
  const list = async (name: string, fields = {}) =>
    (await ana.call(name, { workspace_id, ...fields }, 'GET')).status;
  expect(await list('get-meetings')).toBe(413);
  expect([
    await list('get-meetings', { light: 1 }),
    await list('get-meetings', { limit: 5 }),
  ]).toEqual([200, 200]);
});

test('whoever writes long descriptions takes nobody their list of tasks', async () => {
  const { ana, bruno, workspaceId: workspace_id } = team;
  const title = 'Llamar a Carolina';
  const description = 'Sobre el contrato';
  const { id } = (await ana.call('create-task', { workspace_id, title, description })).body.data;
  await server.services.db.run(sql`
    insert into tasks (workspace_id, created_by, title, description)
    select ${workspace_id}, ${bruno.id}, 'largo', repeat('x', ${TEXT}::int) || 'fin'
    from generate_series(1, ${Math.ceil(ANSWER / TEXT) + 1}::int)`);

  const { body } = await ana.call('process-tasks', { workspace_id });
  const tasks: Task[] = body.data.tasks.flat;
  expect(tasks.find((task) => task.id === id)).toMatchObject({
    description,
    description_cut: false,
  });
  const long = tasks.find((task) => task.title === 'largo');
  expect(long?.description_cut).toBe(true);
  const whole = await ana.call('get-task-detail', { task_id: long?.id });
  expect(whole.body.detail).toHaveLength(TEXT + 'fin'.length);
});
