import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { seguirDireccion } from './address';
import { leerNavegacion } from './state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());
const pass = (ms: number) => vi.advanceTimersByTime(ms);

/** A tab of a browser: its history, and a screen that shows the states given as their addresses. */
function tab(inicial: string) {
  const entries = [inicial];
  let at = 0;
  let estado = leerNavegacion(inicial);
  const direccion = seguirDireccion(inicial);
  const actual = () => entries[at] ?? '';
  // The sections open items only after the screen has been drawn.
  direccion.escribir({ ...estado, item: null }, inicial);
  return {
    entries,
    show(query: string, recapPendiente = false) {
      estado = leerNavegacion(query);
      for (const { query, replace } of direccion.escribir(estado, actual(), recapPendiente)) {
        if (!replace) entries.length = ++at;
        entries[at] = query;
      }
      return entries;
    },
    /** Goes there and tells which events the screen gets. */
    go(steps: number) {
      at += steps;
      return direccion.leer(actual(), estado).map(([name]) => name);
    },
  };
}

const TASKS = '?tab=tasks';
const RECAPS = '?tab=transcriber';
const RECAP = '?tab=transcriber&recap=12';

it.each([
  ['at once', 1_000, [TASKS, RECAP]],
  ['later', 2_000, [TASKS, RECAPS, RECAP]],
])('an item opened %s after its section', (_case, delay, expected) => {
  const { show } = tab(TASKS);
  show(RECAPS);
  pass(delay);
  expect(show(RECAP)).toEqual(expected);
});

it('Back from a recap that was left open leads to the list, then to the section before', () => {
  const browser = tab(TASKS);
  expect(browser.show(RECAP)).toEqual([TASKS, RECAPS, RECAP]);
  expect(browser.go(-1)).toEqual(['qv:ir-a-seccion', 'qv:nav-cerrar-item']);
  expect(browser.show(RECAPS)).toEqual([TASKS, RECAPS, RECAP]);
  expect(browser.go(-1)).toEqual(['qv:ir-a-seccion']);
});

it('a recap that was just asked for is one step', () => {
  expect(tab(TASKS).show(RECAP, true)).toEqual([TASKS, RECAP]);
});

it('what the screen writes itself doesn’t move it, however late it hears of it', () => {
  const browser = tab('');
  browser.show(RECAPS);
  browser.show(TASKS);
  expect(browser.go(0)).toEqual([]);
  browser.go(-1);
  browser.show(RECAPS);
  expect(browser.go(1)).toEqual(['qv:ir-a-seccion']);
});

it('the address of a link stays until the screen is there', () => {
  const { show } = tab(RECAP);
  expect(show(RECAPS)).toEqual([RECAP]);
  pass(24_000);
  expect(show(RECAPS)).toEqual([RECAP]);
  pass(1_001);
  expect(show(RECAPS)).toEqual([RECAP, RECAPS]);
});

it('somebody who moves on before the item has come gets an entry of their own', () => {
  const { show } = tab(RECAP);
  show(RECAPS);
  expect(show(TASKS)).toEqual([RECAP, TASKS]);
});

it('after Back to something that no longer opens, the next step counts at once', () => {
  const browser = tab(TASKS);
  browser.show(RECAP);
  pass(2_000);
  browser.show('?tab=transcriber&recap=13');
  expect(browser.go(-1)).toEqual(['qv:ir-a-seccion', 'qv:chat-open-recap']);
  expect(browser.show('?tab=docs')).toEqual([TASKS, RECAPS, RECAP, '?tab=docs']);
});

it('corrects the entry that Back has led to, in place of adding one', () => {
  const graph = '?tab=status&sub=grafo&entidad=Ana';
  const browser = tab(TASKS);
  browser.show(graph);
  browser.show(RECAPS);
  expect(browser.go(-1)).toEqual(['qv:ir-a-seccion', 'qv:abrir-en-atlas']);
  expect(browser.show('?tab=status&entidad=ana')).toEqual([
    TASKS,
    '?tab=status&entidad=ana',
    RECAPS,
  ]);
});
