// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import {
  ajustarProvisoria,
  leerProvisoriasGuardadas,
  noteProvisionalText,
  provisoriasAjustadas,
  recordarProvisoriaDescartada,
  resolverSegmentoDeNota,
  syncProvisionalTasks,
  traerProvisorias,
} from '.';

const line = (id: number, text: string) => ({
  id,
  text,
  date: '2026-03-11',
  due_date: null,
  done: false,
  names: { relatedPersons: ['Ana'] },
  related_entities: { people: [{ id: 7, name: 'Ana' }] },
});
const titles = () => leerProvisoriasGuardadas('w').map(({ title }) => title);

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  localStorage.clear();
  storeTokens(tokenFor(3600));
  const lines = [line(1, 'Llamar a Ana'), line(2, 'Pagar el alquiler')];
  fakeBackend({ 'get-provisional-tasks': () => ({ body: { data: { lines } } }), '*': () => ({}) });
  await traerProvisorias('w');
});

test('what was done here shows at once, and what was discarded stays away', async () => {
  expect(await resolverSegmentoDeNota('w', '2026-03-11', 1, 'done')).toBe(true);
  const day = { due_date: '2026-03-20' };
  expect(await resolverSegmentoDeNota('w', '2026-03-11', 1, 'set_day', day)).toBe(true);
  recordarProvisoriaDescartada('w', 'ghost-2');
  expect(leerProvisoriasGuardadas('w')).toMatchObject([
    { id: 'ghost-1', ghostDone: true, due_date: '2026-03-20' },
  ]);
  await traerProvisorias('w');
  expect(titles()).toEqual(['Llamar a Ana']);
});

test('whom a task is about can be chosen on this device, and stays after the next reading', async () => {
  expect(ajustarProvisoria('w', 'ghost-1', 'people', 'Ana')).toBe(false);
  expect(ajustarProvisoria('w', 'ghost-1', 'people', '')).toBe(true);
  expect(ajustarProvisoria('w', 'ghost-1', 'grid', 'Faro')).toBe(true);
  await traerProvisorias('w');
  expect(provisoriasAjustadas('w').map(({ related_entities }) => related_entities)).toMatchObject([
    { people: [], projects: ['Faro'] },
    { people: [{ name: 'Ana' }] },
  ]);
});

test('a refusal changes nothing, and a failed reading keeps what there is', async () => {
  fakeBackend({ '*': () => ({ status: 500 }) });
  expect(await resolverSegmentoDeNota('w', '2026-03-11', 1, 'done')).toBe(false);
  expect(await traerProvisorias('w')).toBeNull();
  expect(leerProvisoriasGuardadas('w')[0]).toMatchObject({ ghostDone: false });
});

test('a line that is no longer in the text is no task any more', () => {
  noteProvisionalText('w', '2026-03-11', '- LLAMAR a Ana mañana');
  expect(titles()).toEqual(['Llamar a Ana']);
  noteProvisionalText('w', '2026-03-12', '');
  expect(titles()).toEqual(['Llamar a Ana']);
});

test('what was found in a note is sent with its day', async () => {
  const { calls } = fakeBackend({ '*': () => ({ body: { data: { changed: 0 } } }) });
  const task = { text: 'Ver a Ana', extractedDate: '12/03/2026', relatedPersons: ['Ana'] };
  await syncProvisionalTasks('w', '2026-03-11', [task, { text: ' ' }]);
  expect(calls.map(({ body }) => body)).toEqual([
    {
      workspace_id: 'w',
      date: '2026-03-11',
      lines: [{ text: 'Ver a Ana', due_date: '2026-03-12', names: { relatedPersons: ['Ana'] } }],
    },
  ]);
});
