// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { fakeBackend } from '../../backend/testing/fakeBackend';
import { guardarRespuesta } from '../names/answers';
import { leerRevision } from './leerRevision';

const date = '2026-03-09';
const person = (id: number, canonical_name: string) => ({ id, canonical_name, type: 'person' });

beforeEach(() => localStorage.clear());

test('a day is closed with whom the atlas has by now, and whom somebody said was meant', async () => {
  guardarRespuesta('w', date, 'Tomás', { canonical_name: 'Tomás Paz', type: 'person' });
  // Read before Eva came to the atlas.
  let lines: object[] = [{ id: 1, date, done: false, text: 'Llamar a Eva Luna', names: {} }];
  fakeBackend({
    'get-knowledge': () => ({
      body: {
        data: [person(1, 'Eva Luna'), person(2, 'Tomás Paz'), person(3, 'Tomás Sosa')],
      },
    }),
    'sync-note-lines': ({ body }) => {
      lines = (body.lines as object[]).map((line, id) => ({ id, date, done: false, ...line }));
      return { body: { data: { changed: 1 } } };
    },
    'get-provisional-tasks': () => ({ body: { data: { lines } } }),
    'get-line-states': () => ({ body: { data: { days: {} } } }),
    'get-workspace': () => ({ body: { data: { settings: { month_first: true } } } }),
    '*': () => ({ body: { data: [] } }),
  });
  const content = '<p>Llamar a Eva Luna</p><p>Avisar a Tomás by 4/5</p>';
  const { entradas } = await leerRevision({ workspaceId: 'w', date, content }, 't');
  expect(entradas.map(({ related_entities }) => related_entities?.people)).toEqual([
    [{ id: 1, name: 'Eva Luna' }],
    [{ id: 2, name: 'Tomás Paz' }],
  ]);
  expect(entradas.map(({ due_date }) => due_date ?? null)).toEqual([null, '2026-04-05']);
});
