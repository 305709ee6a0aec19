// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fire, pointer, render } from '../../testing';
import { AyudaRapida } from './AyudaRapida';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const tooltip = () => document.querySelector('[role=tooltip]')?.textContent;
const over = (target: Element) =>
  fire(target, new MouseEvent('pointerover', { bubbles: true, relatedTarget: document.body }));
const out = (target: Element) =>
  fire(target, new MouseEvent('pointerout', { bubbles: true, relatedTarget: document.body }));
const pass = (time: number) => act(() => vi.advanceTimersByTime(time));

function show() {
  const { container } = render(
    <>
      <div className="qv-ayuda-rapida">
        <AyudaRapida />
        <p title="Corto" data-ayuda="El título entero">
          <b>Tarea</b>
        </p>
        <p title="Borrar" />
      </div>
      <p title="Afuera" />
    </>,
  );
  return container.querySelectorAll('p') as unknown as [Element, Element, Element];
}

test('takes the place of the tooltip of the browser, inside its area', () => {
  const [task, trash, outside] = show();
  over(task.firstElementChild as Element);
  pass(240);
  expect(tooltip()).toBeUndefined();
  expect(task.hasAttribute('title')).toBe(false);
  pass(20);
  expect(tooltip()).toBe('El título entero');

  over(trash);
  expect(task.getAttribute('title')).toBe('Corto');
  pass(260);
  expect(tooltip()).toBe('Borrar');
  out(trash);
  expect(tooltip()).toBeUndefined();

  over(outside);
  pass(1000);
  expect(tooltip()).toBeUndefined();
  expect(outside.getAttribute('title')).toBe('Afuera');
});

test('a press hides it, and a title that changed meanwhile stays', () => {
  const [, trash] = show();
  over(trash);
  pass(260);
  trash.setAttribute('title', 'Restaurar');
  pointer(trash, 'down');
  expect(tooltip()).toBeUndefined();
  expect(trash.getAttribute('title')).toBe('Restaurar');
});
