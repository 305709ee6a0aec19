import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { lettersTo } from '../testing/outbox';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { reminders } from './reminders';

let server: TestServer;
let team: Team;

beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

const DAY = 86_400_000;
const tomorrow = new Date(Date.now() + DAY).toISOString().slice(0, 10);
async function write(content: string, person = team.ana) {
  const day = { workspace_id: team.workspaceId, date: tomorrow };
  const { data: note } = (await person.call('get-daily-note', day, 'GET')).body;
  await person.call('write-daily-note', { ...day, content, base_hash: note?.content_hash });
}
const ring = () => reminders.run(server.services, new Date(), new AbortController().signal);
const stored = () =>
  server.services.db.many<{ text: string; at: string }>(sql`
    select text, to_char(rings_at at time zone 'UTC', 'HH24:MI') as at from note_reminders order by id`);
const comeDue = () => server.services.db.run(sql`update note_reminders set rings_at = now()`);

test('a line reminds once, by the clock and on the pages of whoever wrote it', async () => {
  const { ana, bruno } = team;
  const platform = { plataforma: 'web', timezone: 'America/Montevideo' };
  await ana.call('registrar-plataforma', platform);
  await write(
    '<p>⏰ 9:00 — Llamar a Eva</p><p>⏰ 2026-01-01 08:00 — Ya pasó</p><p>⏰ 25:00 — Nunca</p>',
  );
  expect(await stored()).toEqual([{ text: 'Llamar a Eva', at: '12:00' }]);

  // Somebody else writes on in the same note, and takes nothing over.
  await write('<p>⏰ 9:00 — Llamar a Eva</p><p>⏰ 9:00 — Otra</p><p>Más</p>', bruno);
  await write('<p>⏰ 9:00 — Llamar a Eva</p><p>Más</p>', bruno);
  expect(await stored()).toEqual([{ text: 'Llamar a Eva', at: '12:00' }]);

  await ring();
  expect(await lettersTo(server, ana.email)).toEqual([]);
  await comeDue();
  await Promise.all([ring(), ring()]);
  const letters = await lettersTo(server, ana.email);
  expect(letters).toHaveLength(1);
  expect(letters[0]).toContain('Llamar a Eva');
  expect(letters[0]).toContain(`/workspace?tab=dailynotes&date=${tomorrow}`);
  expect(await lettersTo(server, bruno.email)).toEqual([]);
});

/** Gives a task a time, counted from now. */
const rings = (id: number, minutes: number) =>
  server.services.db.run(sql`
    update tasks set created_at = now() - interval '1 day',
      due_date = (now() at time zone 'UTC' + make_interval(mins => ${minutes}))::date,
      remind_time = to_char(now() at time zone 'UTC' + make_interval(mins => ${minutes}), 'HH24:MI')
    where id = ${id}`);

test('a task reminds at its hour, and again when it gets another one', async () => {
  const { bruno, workspaceId } = team;
  const { db } = server.services;
  const { body } = await bruno.call('create-task', { workspace_id: workspaceId, title: 'Pagar' });
  const id = body.data.id ?? body.data.task.id;
  const put = (minutes: number) => rings(id, minutes);
  const count = async () => {
    await ring();
    return (await lettersTo(server, bruno.email)).length;
  };
  await put(30);
  expect(await count()).toBe(0);
  await put(-5);
  expect([await count(), await count()]).toEqual([1, 1]);
  await put(-2);
  expect(await count()).toBe(2);
  await db.run(sql`update tasks set remind_time = 'luego' where id = ${id}`);
  expect(await count()).toBe(2);
});

test('whoever has left hears nothing of what others write on', async () => {
  const { bruno, ana, workspaceId } = team;
  const { db } = server.services;
  await write('<p>⏰ 9:00 — Firmar</p>', bruno);
  const task = { workspace_id: workspaceId, title: 'Vender' };
  const { id } = (await bruno.call('create-task', task)).body.data;
  await ana.call('update-task', { task_id: id, title: 'Vender la empresa' });
  await db.run(sql`
    delete from workspace_members where user_id = ${bruno.id} and workspace_id = ${workspaceId}`);
  await rings(id, -1);
  await comeDue();
  const before = await lettersTo(server, bruno.email);
  await ring();
  expect(await lettersTo(server, bruno.email)).toEqual(before);
});

test('guests of boards are reminded of what they wrote there, as long as one of them shows it', async () => {
  const { ana, zoe, workspaceId } = team;
  const [first] = await Promise.all(
    ['Obra', 'Otra'].map(async (name) => {
      const entity_id = await entity(server, workspaceId, name, 'project');
      const raiz = { op: 'all', hijos: [{ tipo: 'project', clave: `${entity_id}` }] };
      const tablero = { id: name, nombre: name, condiciones: { raiz } };
      const saved = { action: 'save', workspace_id: workspaceId, tablero };
      const { board_id } = (await ana.call('manage-boards', saved)).body.data;
      const about = { recurso: 'board', recurso_id: board_id, email: zoe.email };
      expect((await ana.call('manage-shares', { action: 'share', ...about })).status).toBe(200);
      return { board_id, entity_id };
    }),
  );
  const { board_id } = first ?? {};
  const made = await zoe.call('manage-boards', { action: 'create_task', board_id, title: 'Medir' });
  const { id } = made.body.data;
  const heard = async () => {
    await ring();
    return (await lettersTo(server, zoe.email)).filter((letter) => letter.includes('Medir')).length;
  };
  await rings(id, -3);
  expect(await heard()).toBe(1);
  await ana.call('update-task-relations', { task_id: id, sacar: [{ id: first?.entity_id }] });
  await rings(id, -1);
  expect(await heard()).toBe(1);
});

test('what a server that ended had still to tell is told by the next one, once', async () => {
  const { bruno } = team;
  const before = (await lettersTo(server, bruno.email)).length;
  await server.services.db.run(sql`
    insert into waiting_reminders (user_id, text, query, next_try_at)
    values (${bruno.id}, 'Cerrar la caja', 'tab=tasks', now())`);
  await ring();
  await ring();
  const letters = await lettersTo(server, bruno.email);
  expect(letters).toHaveLength(before + 1);
  expect(letters.join()).toContain('Cerrar la caja');
});
