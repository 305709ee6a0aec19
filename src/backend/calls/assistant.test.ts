// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { aplicarPlanDelAsistente, planearConAsistente, preguntarAlAsistente } from './assistant';

beforeEach(() => storeTokens(tokenFor(3600)));

const PLAN = [{ tipo: 'tarea', texto: 'a' }] as const;

test('a button stands for its text, and what is off isn’t sent', async () => {
  const { calls } = fakeBackend({ 'app-assistant': () => ({ body: {} }) });
  const nothing = { respuestas: [], entendido: true, escuchado: '' };
  expect(await preguntarAlAsistente({ texto: 'a', botonId: 3, fijo: true }, 'w')).toEqual(nothing);
  await preguntarAlAsistente({ texto: 'a', fijo: false, auto: true }, 'w');
  expect(await aplicarPlanDelAsistente(PLAN, 'w')).toEqual(nothing);
  expect(calls.map(({ body }) => body)).toEqual([
    { boton_id: 3, workspace_id: 'w' },
    { texto: 'a', auto: true, workspace_id: 'w' },
    { aplicar: PLAN, workspace_id: 'w', request_id: expect.any(String) },
  ]);
});

test.each([
  [{}, { workspaceId: 'w', como: 'actual', confianza: 0, plan: null }],
  [
    { plan: [], confianza: 'mucha' },
    { workspaceId: 'w', como: 'actual', confianza: 0, plan: null },
  ],
  [
    { workspace_id: 'v', como: 'otro', confianza: '0.8', plan: [1] },
    { workspaceId: 'v', como: 'otro', confianza: 0.8, plan: [1] },
  ],
])('a plan %j has every field', async (data, plan) => {
  fakeBackend({ 'app-assistant': () => ({ body: { data } }) });
  expect(await planearConAsistente('a', 'w')).toEqual(plan);
});
