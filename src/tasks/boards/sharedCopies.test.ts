// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { fakeBackend } from '../../backend/testing/fakeBackend';
import { normalizarTablero } from '../../records/board';
import { actualizarCompartidos } from './sharedCopies';

afterEach(() => vi.unstubAllGlobals());

const board = (id: string, nombre = id) => normalizarTablero({ id, nombre });
const [igual, propio, suyo, borrado] = ['igual', 'propio', 'suyo', 'borrado'].map((id) =>
  board(id),
);
const antes = [igual, propio, suyo, borrado].filter((each) => each !== undefined);
const ahora = [...antes.slice(0, 1), board('propio', 'Otro'), board('suyo', 'Nuevo')];

const withServer = (status = 200) =>
  fakeBackend({
    'manage-boards': ({ body: { action } }) => {
      if (action !== 'own') return { status, body: { error: 'No' } };
      const shared = ['igual', 'suyo', 'borrado'];
      return { body: { data: shared.map((id) => ({ pref_id: id, board_id: `de ${id}` })) } };
    },
  });

it('what guests see follows what the owner changed and deleted, and nothing else', async () => {
  const { calls } = withServer();
  await actualizarCompartidos('w', { antes, ahora }, 'token');
  expect(calls.slice(1).map(({ body }) => [body.action, body.board_id])).toEqual([
    ['save', 'de suyo'],
    ['delete', 'de borrado'],
  ]);
});

it.each([
  [409, true],
  [500, false],
])('after %i it is done with: %s', async (status, isDone) => {
  withServer(status);
  const done = actualizarCompartidos('w', { antes, ahora }, 'token');
  await expect(done.then(() => true).catch(() => false)).resolves.toBe(isDone);
});
