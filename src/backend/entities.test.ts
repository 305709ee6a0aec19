// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { abrirEnAtlas, entidadesDelWorkspace, olvidarEntidades, resumenGuardado } from './entities';
import { fakeBackend, tokenFor } from './testing/fakeBackend';
import { storeTokens } from './tokens';
import { onWindowEvent } from './windowEvents';

beforeEach(() => {
  vi.useFakeTimers();
  storeTokens(tokenFor(3600));
});
afterEach(() => vi.useRealTimers());

test('a list is read once a minute, by everybody together', async () => {
  const { calls } = fakeBackend({ 'get-knowledge': () => ({ body: { data: [{ id: 1 }] } }) });
  const read = () => entidadesDelWorkspace('a');
  expect(await Promise.all([read(), read()])).toEqual([[{ id: 1 }], [{ id: 1 }]]);
  await vi.advanceTimersByTimeAsync(59_000);
  await read();
  expect(calls).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(2_000);
  await read();
  expect(calls).toHaveLength(2);
  expect(await entidadesDelWorkspace(null)).toEqual([]);
});

test('a failure reaches everybody who waits, and is not kept', async () => {
  let status = 500;
  fakeBackend({ 'get-knowledge': () => ({ status, body: { data: 'no es una lista' } }) });
  const both = [entidadesDelWorkspace('b'), entidadesDelWorkspace('b')];
  expect((await Promise.allSettled(both)).map((each) => each.status)).toEqual([
    'rejected',
    'rejected',
  ]);
  status = 200;
  expect(await entidadesDelWorkspace('b')).toEqual([]);
});

test('a list that was under way when an entity was made is not kept', async () => {
  const answers: ((body: unknown) => void)[] = [];
  fakeBackend({
    'get-knowledge': () =>
      new Promise((resolve) => {
        answers.push((data) => resolve({ body: { data } }));
      }),
  });
  const before = entidadesDelWorkspace('c');
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  olvidarEntidades('c');
  const after = entidadesDelWorkspace('c');
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  answers[1]?.([{ id: 2 }]);
  expect(await after).toEqual([{ id: 2 }]);
  answers[0]?.([]);
  expect(await before).toEqual([]);
  expect(await entidadesDelWorkspace('c')).toEqual([{ id: 2 }]);
});

test('summaries are forgotten with their workspace alone', async () => {
  const build = vi.fn(async () => ({
    recaps: 1,
    tareas: 0,
    documentos: 0,
    tope: false,
    linea: '',
  }));
  const read = () => Promise.all(['d', 'dd'].map((ws) => resumenGuardado(ws, 7, build)));
  await read();
  olvidarEntidades('d');
  await read();
  expect(build).toHaveBeenCalledTimes(3);
});

test('an entity is opened in the atlas by its own name', () => {
  const opened: string[] = [];
  const stop = onWindowEvent('qv:abrir-en-atlas', ({ nombre }) => opened.push(nombre));
  expect([abrirEnAtlas('Ana @ Acme'), abrirEnAtlas(' \u200b ')]).toEqual([true, false]);
  expect(opened).toEqual(['Ana']);
  stop();
});
