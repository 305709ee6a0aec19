import { expect, it } from 'vitest';
import { esAltaNueva, notaTieneTexto } from './freshWorkspace';

const NOW = Date.parse('2027-01-15T12:00:00Z');
const MINUTE = 60_000;
const createdAgo = (ms: number) => ({ created_at: new Date(NOW - ms).toISOString() });

const workspace = {
  id: 'w1',
  name: 'Casa',
  role: 'owner' as const,
  settings: {},
  workspace_type: 'personal' as const,
  member_count: 1,
  ...createdAgo(14 * 24 * 60 * MINUTE - MINUTE),
};
const bundle = {
  workspaceId: 'w1',
  tasks: [],
  documents: [],
  meetings: [],
  canvases: [],
  files: [],
  knowledge: [{ es_yo: true }],
  dailyNote: { content: '<p>&nbsp;</p>' },
};

it('offers the set-up on the only, new and empty workspace', () => {
  expect(esAltaNueva(workspace, bundle, NOW)).toBe(true);
  const written = { ...bundle, dailyNote: { content: '<p>Hola</p>' } };
  const welcomed = { ...workspace, settings: { bienvenida: true } };
  expect(esAltaNueva(welcomed, written, NOW)).toBe(true);
});

it.each([
  ['two weeks old', createdAgo(14 * 24 * 60 * MINUTE + MINUTE), {}, 1],
  ['shared with the person', { role: 'editor' as const }, {}, 1],
  ['one of two', {}, {}, 2],
  ['already classified', { settings: { ws_type: 'work' as const } }, {}, 1],
  ['already offered', { settings: { alta_app: '2027-01-02T00:00:00Z' } }, {}, 1],
  ['of another bundle', {}, { workspaceId: 'w2' }, 1],
  ['half loaded', {}, { incompleto: true }, 1],
  ['with lists that did not load', {}, { tasks: undefined }, 1],
  ['with a task', {}, { tasks: [{ id: 't' }] }, 1],
  ['with a person in the atlas', {}, { knowledge: [{ es_yo: true }, { id: 'k' }] }, 1],
  ['with a written note', {}, { dailyNote: { content: '<p>Hola</p>' } }, 1],
])('stays away from a workspace %s', (_, differentWorkspace, differentBundle, count) => {
  const offered = esAltaNueva(
    { ...workspace, ...differentWorkspace },
    { ...bundle, ...differentBundle },
    NOW,
    count,
  );
  expect(offered).toBe(false);
});

it.each([
  [null, false],
  ['  ', false],
  ['[{"type":"paragraph","content":[{"text":" "}]}]', false],
  ['[{"type":"paragraph","children":[{"content":[{"text":"Hola"}]}]}]', true],
  [{ content: [{ content: [{ text: 'Hola' }] }] }, true],
  ['[sin cerrar', true],
])('finds text in the note %j: %s', (note, written) => {
  expect(notaTieneTexto(note)).toBe(written);
});
