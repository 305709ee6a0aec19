// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { broadcastBoardChange } from '../boardChannel';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { onWindowEvent } from '../windowEvents';
import {
  changeTaskProjects,
  updateTaskDates,
  updateTaskFields,
  updateTaskPlanning,
  updateTaskProjects,
  updateTaskRelations,
  updateTaskStatus,
} from './tasks';

vi.mock('../boardChannel', () => ({ broadcastBoardChange: vi.fn() }));

beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  storeTokens(tokenFor(3600));
});

const request_id = expect.any(String);
const answering = (data: unknown) =>
  fakeBackend({ '*': () => ({ body: { success: true, data } }) });

test('a task of a shared board is changed through the board, and its viewers are told', async () => {
  const { calls } = answering({ task: { id: 7, status: 'wip' } });
  expect(await updateTaskStatus('board:42', 7, 'wip', 'mine')).toEqual({ id: 7, status: 'wip' });
  expect(calls).toMatchObject([{ name: 'update-board-task', method: 'POST' }]);
  expect(calls[0]?.body).toEqual({ request_id, board_id: '42', task_id: 7, status: 'wip' });
  expect(broadcastBoardChange).toHaveBeenCalledWith('42', 'mine');

  await expect(updateTaskRelations(7, 'board:42', {})).rejects.toThrow('owner of a shared board');
  expect(calls).toHaveLength(1);
});

test('a change that an outside tool refuses is announced and still fails', async () => {
  const refused = vi.fn();
  onWindowEvent('qv:tarea-externa-rechazada', refused);
  let code = 'conexion_caida';
  fakeBackend({ 'update-task': () => ({ status: 409, body: { error: 'Se cayó', code } }) });
  await expect(updateTaskStatus('w', 7, 'wip')).rejects.toThrow('Se cayó');
  code = 'otro';
  await expect(updateTaskStatus('w', 7, 'wip')).rejects.toThrow('Se cayó');
  expect(refused.mock.calls).toEqual([[{ code: 'conexion_caida', mensaje: 'Se cayó' }]]);
});

test('only what is given is sent, and nothing where nothing is', async () => {
  const { calls } = answering({});
  const ofTask = { request_id, task_id: 7 };
  expect(await updateTaskFields('w', 7, { title: undefined })).toBeNull();
  expect(await changeTaskProjects(7, 'w', { sacar: [], sumar: [] })).toBeNull();
  expect(calls).toEqual([]);

  await updateTaskPlanning('w', 7, { owner: null });
  await updateTaskDates('w', 7, '', '2027-03-01');
  await updateTaskProjects(7, 'w', { sumar: [{ id: 1, nombre: 'Alfa' }, { id: 2 }] });
  expect(calls.map(({ body }) => body)).toEqual([
    { ...ofTask, owner: null },
    { ...ofTask, start_date: null, end_date: '2027-03-01', due_date: '2027-03-01' },
    {
      ...ofTask,
      workspace_id: 'w',
      sumarProyectos: [
        { id: 1, name: 'Alfa' },
        { id: 2, name: '' },
      ],
    },
  ]);
});
