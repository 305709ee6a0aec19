import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';

let server: TestServer;
let ana: TestPerson;
let workspace_id: string;
beforeAll(async () => {
  server = await startTestServer();
  ana = await server.person('ana');
  workspace_id = (await ana.call('create-workspace', { name: 'Uno' })).body.data.id;
});
afterAll(() => server.stop());

const read = async (name: string, fields = {}) =>
  (await ana.call(name, { workspace_id, ...fields }, 'GET')).body.data;

const titles = (tasks: { title: string }[]) => tasks.map(({ title }) => title);

test('what was finished is told page by page, the last first', async () => {
  const { data } = (await ana.call('create-task', { workspace_id, title: 'Enviar' })).body;
  const log = (tasks: Record<string, unknown>[], deleteExisting = false) =>
    ana.call('create-completed-tasks', { workspace_id, tasks, deleteExisting });
  await log([
    { title: 'Vieja', completedDate: '2026-12-01T10:00:00Z' },
    // The calendar writes down what it is about to complete.
    { title: 'Enviar', description: '✓', completedDate: '2026-12-02T10:00:00Z' },
  ]);
  await ana.call('update-task', { task_id: data.id, status: 'completed' });
  const dropped = (await ana.call('create-task', { workspace_id, title: 'Descartada' })).body.data;
  await ana.call('update-task', { task_id: dropped.id, status: 'cancelled' });

  const all = await read('get-working-log');
  expect([titles(all.items), all.total]).toEqual([['Descartada', 'Enviar', 'Vieja'], 3]);
  const second = await read('get-working-log', { limit: 1, offset: 1, status: 'completed' });
  expect([titles(second.items), second.total]).toEqual([['Vieja'], 2]);
  expect(second.items[0].date).toBe('2026-12-01');
  expect((await read('get-working-log', { milestones_only: 'true' })).total).toBe(1);
  expect((await read('get-working-log', { milestones_only: 'false' })).total).toBe(3);

  await log([{ title: 'Nueva' }], true);
  expect(titles((await read('get-completed-tasks')).tasks)).toEqual(['Nueva', 'Enviar']);
});

test('a task is filed under the day that it was where it was closed', async () => {
  const { data } = (await ana.call('create-task', { workspace_id, title: 'Tarde' })).body;
  const change = (fields: object) => ana.call('update-task', { task_id: data.id, ...fields });
  const day = async () =>
    (await read('get-working-log')).items.find(({ id }: { id: number }) => id === data.id)?.date;
  await change({ status: 'completed', local_date: '2026-03-09' });
  expect(await day()).toBe('2026-03-09');
  await change({ status: 'cancelled', local_date: '2026-03-10' });
  expect(await day()).toBe('2026-03-09');
  await change({ status: 'pending' });
  expect(await day()).toBeUndefined();
  await change({ status: 'completed' });
  expect(await day()).toBe(new Date().toISOString().slice(0, 10));
});

test('similar titles are found, the closest first', async () => {
  const names = ['Llamar a José Núñez', 'Llamar a Jose Nuñez hoy', 'Pagar la luz'];
  const ids: number[] = [];
  for (const title of names) {
    ids.push((await ana.call('create-task', { workspace_id, title })).body.data.id);
  }
  const similar = async (fields = {}) => {
    const input = { workspace_id, title: 'llamar a jose nunez', related_entities: {}, ...fields };
    return (await ana.call('find-similar-tasks', input)).body.data.similar;
  };
  const found = await similar();
  expect(found).toMatchObject([
    { id: ids[0], similarity: 1, status: 'pending', related_entities: { people: [] } },
    { id: ids[1] },
  ]);
  expect(found[1].similarity).toBeLessThan(1);
  expect(await similar({ exclude_task_id: ids[0], threshold: 0.99 })).toEqual([]);
  const each = await similar({ title: ['¡!', 'Pagar la luz', 'llamar a jose nunez'] });
  expect(each).toEqual([[], [expect.objectContaining({ id: ids[2] })], found]);
});
