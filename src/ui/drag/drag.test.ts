// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  beginConceptDrag,
  draggedConceptInMemory,
  draggedConceptIs,
  endDrag,
  getDraggedConcept,
  installDragMarkers,
  rememberDraggedConcept,
  setDraggedConcept,
} from '.';
import { autoScrollStep, autoScrollTarget } from './autoScroll';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  endDrag();
  vi.runAllTimers();
  vi.useRealTimers();
  document.body.innerHTML = '';
});

/** What a browser hands over; while hovering, only the types can be read. */
function transfer(data: Record<string, string> = {}) {
  return {
    data,
    get types() {
      return Object.keys(data);
    },
    getData: (type: string) => data[type] ?? '',
    setData: (type: string, text: string) => {
      data[type] = text;
    },
  } as unknown as DataTransfer & { data: Record<string, string> };
}

test('a concept travels with its drag', () => {
  const carried = transfer({ 'text/plain': 'kept' });
  const concept = { tipo: 'tarea', id: 0, titulo: 'Llamar', actuales: ['p1'] };
  expect(setDraggedConcept(carried, concept)).toBe(concept);
  expect(carried.data).toEqual({
    'text/plain': 'kept',
    'application/x-qv-concepto': JSON.stringify(concept),
    'application/x-qv-concepto-tarea': '0',
  });

  rememberDraggedConcept(null);
  expect(draggedConceptIs(carried, 'recap tarea')).toBe(true);
  expect(draggedConceptIs(carried, ['recap'])).toBe(false);
  expect(getDraggedConcept(carried)).toEqual(concept);
});

test('what is no concept is neither sent nor received', () => {
  const carried = transfer();
  expect(setDraggedConcept(carried, { tipo: '', id: 1 })).toBeNull();
  expect(setDraggedConcept(carried, { tipo: 'tarea', id: null as never })).toBeNull();
  expect(carried.types).toEqual([]);

  const known = { tipo: 'tarea', id: 1 };
  rememberDraggedConcept(known);
  for (const text of ['{oops', '{"tipo":"tarea"}', 'null']) {
    expect(getDraggedConcept(transfer({ 'application/x-qv-concepto': text }))).toBe(known);
  }
});

test('a drag is marked while it lasts, and its drop still reads the concept', () => {
  document.body.innerHTML = `
    <ul data-suelta="tarea columna"><li data-arrastra="tarea" draggable="true"><b></b></li></ul>`;
  const uninstall = installDragMarkers();
  const page = document.documentElement.dataset;
  const item = document.querySelector('b') as Element;
  item.dispatchEvent(new Event('dragstart', { bubbles: true }));
  rememberDraggedConcept({ tipo: 'tarea', id: 1 });
  expect(page.arrastrando).toBeUndefined();
  vi.runAllTimers();
  expect(page.arrastrando).toBe('tarea');
  expect(document.querySelectorAll('ul[data-origen]')).toHaveLength(1);

  let read: unknown;
  item.addEventListener('drop', () => {
    read = draggedConceptInMemory();
  });
  item.dispatchEvent(new Event('drop', { bubbles: true }));
  expect(read).toEqual({ tipo: 'tarea', id: 1 });
  expect(page.arrastrando).toBeUndefined();
  expect(document.querySelector('[data-origen]')).toBeNull();
  vi.runAllTimers();
  expect(draggedConceptInMemory()).toBeNull();
  uninstall();
});

test('a drag that ends at once leaves no mark behind', () => {
  document.body.innerHTML = '<i data-arrastra="tarea"></i>';
  const uninstall = installDragMarkers();
  document.querySelector('i')?.dispatchEvent(new Event('dragstart', { bubbles: true }));
  endDrag();
  vi.runAllTimers();
  expect(document.documentElement.dataset.arrastrando).toBeUndefined();
  beginConceptDrag('evento');
  expect(document.documentElement.dataset.arrastrando).toBe('evento');
  uninstall();
  expect(document.documentElement.dataset.arrastrando).toBeUndefined();
});

test.each([
  [56, 0],
  [55, 1],
  [28, 6],
  [10, 15],
  [0, 22],
  [-5, 22],
])('%s px from an edge scrolls by %s', (distance, step) => {
  expect(autoScrollStep(distance)).toBe(step);
});

test('a list at its end passes the scroll on to what holds it', () => {
  document.body.innerHTML =
    '<div id="outer" style="overflow-y:auto"><div id="inner" style="overflow-y:auto"></div></div>';
  const outer = scroller('outer', 0, 400, 900);
  const inner = scroller('inner', 200, 200, 600);
  const at = { x: 10, y: 390 };
  expect(autoScrollTarget(inner, at, 'y')).toEqual({ element: inner, delta: 15 });
  inner.scrollTop = 400;
  expect(autoScrollTarget(inner, at, 'y')).toEqual({ element: outer, delta: 15 });
  expect(autoScrollTarget(inner, { x: 10, y: 300 }, 'y')).toBeNull();
});

function scroller(id: string, top: number, height: number, content: number) {
  const element = document.getElementById(id) as HTMLElement;
  element.getBoundingClientRect = () => new DOMRect(0, top, 100, height);
  Object.defineProperties(element, {
    clientHeight: { value: height },
    scrollHeight: { value: content },
  });
  return element;
}
