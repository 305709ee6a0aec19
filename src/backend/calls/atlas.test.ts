// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { forgetKnowledge, getKnowledge, manageEntityRelation } from './atlas';
import { asociarConceptoAEntidad, atlasHistorial, getEntityInsights } from './atlasEntity';

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  storeTokens(tokenFor(3600));
});

test('identical readings share one request, until the atlas changes', async () => {
  const answers: ((id: number) => void)[] = [];
  const { calls } = fakeBackend({
    'get-knowledge': () =>
      new Promise((resolve) => {
        answers.push((id) => resolve({ body: { data: [{ id }] } }));
      }),
  });
  const read = () => getKnowledge('w', 'person', null, { sombras: true });
  const before = [read(), read()];
  forgetKnowledge('w');
  const after = read();
  answers[0]?.(1);
  expect(await Promise.all(before)).toEqual([[{ id: 1 }], [{ id: 1 }]]);
  // That the earlier one has ended doesn't end the sharing of the later one.
  const joined = read();
  answers[1]?.(2);
  expect(await Promise.all([after, joined])).toEqual([[{ id: 2 }], [{ id: 2 }]]);
  const fields = { workspace_id: 'w', type: 'person', sombras: '1' };
  expect(calls.map(({ body }) => body)).toEqual([fields, fields]);
});

test('only what was asked for is sent', async () => {
  const { calls } = fakeBackend({ '*': () => ({ body: {} }) });
  await manageEntityRelation('w', 1, 2, 'remove');
  await manageEntityRelation('w', 1, 2, 'add');
  await getEntityInsights('w', 1, null, { limit: 5, min_npmi: null });
  await atlasHistorial('w');
  const clip = { tipo: 'clip', id: 3, workspace_id: 'w' };
  await asociarConceptoAEntidad({ concepto: clip, entidad: { id: 1 } });
  const unknown = { ...clip, tipo: 'holograma' };
  expect(() => asociarConceptoAEntidad({ concepto: unknown, entidad: { id: 1 } })).toThrow();
  const pair = { workspace_id: 'w', from_entity_id: 1, to_entity_id: 2 };
  const request_id = expect.any(String);
  expect(calls.map(({ method, body }) => [method, body])).toEqual([
    ['DELETE', { ...pair, request_id }],
    ['POST', { ...pair, request_id, relation_type: 'hierarchy', action: 'add' }],
    ['GET', { workspace_id: 'w', entity_id: '1', limit: '5' }],
    ['POST', { workspace_id: 'w', limit: 40 }],
    ['POST', { workspace_id: 'w', tipo: 'clip', id: 3, entity_id: 1, desde: null, request_id }],
  ]);
});
