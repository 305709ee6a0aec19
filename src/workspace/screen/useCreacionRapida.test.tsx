// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { fakeBackend } from '../../backend/testing/fakeBackend';
import { render } from '../../ui/testing';
import { lugarInicial } from '../navigation/place';
import type { Caminos } from '../navigation/useLugar';
import { useCreacionRapida } from './useCreacionRapida';

vi.mock('../../backend/session', () => ({ useAuth: () => ({ getToken: () => 't' }) }));

let creacion: ReturnType<typeof useCreacionRapida>;
const tarea = vi.fn();

function Host({ workspaceId, query = '' }: { workspaceId: string; query?: string }) {
  const abrir = { tarea, documento: vi.fn() } as unknown as Caminos['abrir'];
  creacion = useCreacionRapida({ workspaceId, lugar: lugarInicial(query), abrir, anotar: vi.fn() });
  return null;
}

const LONG = 'Una tarea cuyo texto tiene cuarenta y cinco x';

it.each([
  ['a created task', { success: true, data: { id: 7 } }, { status: 'done' }],
  ['a refusal that comes as a success', { success: false, error: 'x' }, { status: 'error' }],
  ['a reply without the task', { success: true }, { status: 'error' }],
])('%s', async (_case, body, expected) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  tarea.mockClear();
  fakeBackend({ 'create-task': () => ({ body }) });
  render(<Host workspaceId="w" />);
  let isMade: boolean | undefined;
  await act(async () => {
    isMade = await creacion.crear({ text: ` ${LONG} `, action: 'task' });
  });
  expect(isMade).toBe(expected.status === 'done');
  expect(creacion.quickJob).toMatchObject(expected);
  expect(tarea.mock.calls).toEqual(expected.status === 'done' ? [[7]] : []);
  if (expected.status === 'done') {
    expect(creacion.quickJob?.doneLabel).toMatch(/ · Una tarea cuyo texto tiene cuarenta y ci…$/);
  }
});

it.each([
  ['another workspace', <Host key="" workspaceId="other" />],
  ['another section', <Host key="" workspaceId="w" query="?tab=calendar" />],
])('what is created opens nothing for who is in %s by then', async (_case, elsewhere) => {
  tarea.mockClear();
  let answer = () => {};
  const created = new Promise<{ body: object }>((resolve) => {
    answer = () => resolve({ body: { success: true, data: { id: 7 } } });
  });
  fakeBackend({ 'create-task': () => created });
  const { show } = render(<Host key="" workspaceId="w" />);
  let done: Promise<boolean> | undefined;
  act(() => {
    done = creacion.crear({ text: 'x', action: 'task' });
  });
  show(elsewhere);
  await act(async () => {
    answer();
    await done;
  });
  expect(creacion.quickJob?.status).toBe('done');
  expect(tarea).not.toHaveBeenCalled();
});
