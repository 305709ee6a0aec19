/*
 * Checks the plain functions behind the sync settings: which place takes new tasks, what a
 * finished round reports and how projects are searched. The accounts are small made-up records,
 * and a helper reduces them to the ids that carry the default mark, so each expectation stays a
 * short list.
 */
import { expect, test } from 'vitest';
import { cambiarIdioma } from '../../i18n';
import { conLugar, conPorDefecto, proyectosBuscados, resultadoDe } from './sync';

/**
 * Makes a place that is neither synced nor the default; fields come last and so override those
 * values.
 */
const place = (id: number, name: string, fields = {}) => ({
  id,
  name,
  external_id: `${id}`,
  account_id: 1,
  sync_enabled: false,
  is_default_target: false,
  ...fields,
});
const accounts = [
  {
    id: 1,
    status: 'active' as const,
    created_at: '',
    projects: [place(1, 'Web', { is_default_target: true, sync_enabled: true }), place(2, 'App')],
  },
  { id: 2, status: 'active' as const, created_at: '', projects: [place(3, 'Otro')] },
];
/**
 * Looks through all accounts at once, which is what shows that the mark is held by one place
 * overall and not by one in each account.
 */
const marked = (found: typeof accounts | ReturnType<typeof conLugar>) =>
  found
    .flatMap(({ projects = [] }) => projects.filter((each) => each.is_default_target))
    .map(({ id }) => id);

test('one place takes the new tasks, or none', () => {
  // Choosing 3 takes the mark from 1 although they belong to different accounts. Choosing 1, which
  // has it already, removes it and leaves none.
  expect(marked(conPorDefecto(accounts, 3))).toEqual([3]);
  expect(marked(conPorDefecto(accounts, 1))).toEqual([]);
  // A place that only brings tasks in can't receive new ones, so the change of direction costs it
  // the mark. Switching on place 2 leaves the mark where it was.
  expect(marked(conLugar(accounts, 1, { sync_direction: 'in' }))).toEqual([]);
  expect(marked(conLugar(accounts, 2, { sync_enabled: true }))).toEqual([1]);
});

test('a round tells what it did, and three of its errors', () => {
  // A round without figures counts as zeros and not as an error.
  expect(resultadoDe(undefined, 'jira')).toEqual({ mensaje: 'Sincronizado · ↓0 ↑0', error: null });
  const stats = { pulled_new: 2, pulled_upd: 3, pushed_upd: 1, conflicts: 1 };
  const errors = ['a: x', 'b: x', 'c: x', 'd: x'];
  // The 5 is 2 new and 3 updated. All four errors are counted, but three are spelled out and “…”
  // stands for the rest; message and error come together.
  expect(resultadoDe({ ...stats, errors }, 'clickup')).toEqual({
    mensaje: 'Sincronizado · ↓5 ↑1 · 1 conflicto(s)',
    error: 'No se pudieron enviar 4 cambio(s) a ClickUp: a: x · b: x · c: x…',
  });
});

test('an error is told in the language of its reader, whatever colons it has', () => {
  cambiarIdioma('en', { reload: false });
  const errors = ['Acme: La conexión venció: hay que volver a conectarla.', 'Plan: B: Otra cosa'];
  const { error } = resultadoDe({ errors }, 'clickup');
  // The language is shared by all tests here, so it is set back before the expectation: if that
  // fails, the next test still runs in Spanish.
  cambiarIdioma('es', { reload: false });
  // The account name before the first colon stays and the known sentence after it is translated,
  // its own colon included. A text without a translation comes through whole.
  expect(error).toContain(
    'Acme: The connection has lapsed and needs to be connected again. · Plan: B: Otra cosa',
  );
});

test('projects are found by name or key, those in use first', () => {
  const places = [
    place(1, 'Zeta', { key: 'AB' }),
    place(2, 'Abeja'),
    place(3, 'Cabo', { sync_enabled: true }),
  ];
  // The spaces around the query and its capitals don't count. “Cabo” contains “ab” and leads
  // because it is synced; “Abeja” matches by name and “Zeta” only by its key “AB”.
  expect(proyectosBuscados(places, ' ab ').map(({ id }) => id)).toEqual([3, 2, 1]);
  expect(proyectosBuscados(places, 'zz')).toEqual([]);
});
