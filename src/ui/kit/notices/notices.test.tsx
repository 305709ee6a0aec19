// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { click, render } from '../../testing';
import { AvisoParaDeshacer } from './AvisoParaDeshacer';
import { mostrarError, ofrecerDeshacer } from './avisos';
import { PilaDeAvisos } from './PilaDeAvisos';
import { PildoraDeEstado } from './PildoraDeEstado';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  render(
    <>
      <AvisoParaDeshacer />
      <PilaDeAvisos />
    </>,
  );
});
afterEach(() => {
  vi.useRealTimers();
});

const pass = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));
const shown = () => document.body.textContent;
const button = (label: string) =>
  [...document.querySelectorAll('button')].find(({ textContent }) =>
    textContent?.includes(label),
  ) as HTMLButtonElement;

function offer(message: string, onUndo: () => unknown = () => {}, duration?: number) {
  act(() => ofrecerDeshacer({ message, onUndo, duration }));
}

test('an offer goes after its time; a newer one takes its place with its own', async () => {
  offer('Primero');
  await pass(5000);
  offer('Segundo', () => {}, 3000);
  expect(shown()).not.toContain('Primero');
  await pass(2900);
  expect(shown()).toContain('Segundo');
  await pass(200);
  expect(shown()).not.toContain('Segundo');
});

test('an offer is read out: it comes into a region that stood there before', () => {
  const regions = [...document.querySelectorAll('[role=status]')];
  offer('Marcada como hecha');
  expect(regions.some(({ textContent }) => textContent?.includes('Marcada como hecha'))).toBe(true);
});

test('a slow undo runs once, and its end leaves a newer offer alone', async () => {
  const onUndo = vi.fn(() => new Promise((resolve) => setTimeout(resolve, 1000)));
  offer('Primero', onUndo);
  click(button('Undo'));
  click(button('Undo'));
  expect(onUndo).toHaveBeenCalledOnce();

  offer('Segundo');
  await pass(5900);
  expect(shown()).toContain('Segundo');
  expect(button('Undo').disabled).toBe(false);
  await pass(200);
  expect(shown()).not.toContain('Segundo');
});

test.each([
  [new Error('El documento ya no está.'), 'El documento ya no está.'],
  [new TypeError('Failed to fetch'), "Couldn't undo it."],
  [new Error('JWT_EXPIRED'), "Couldn't undo it."],
])('an undo that fails with %s says so', async (failure, text) => {
  offer('Primero', () => Promise.reject(failure));
  click(button('Undo'));
  await pass(0);
  expect(shown()).not.toContain('Primero');
  expect(shown()).toContain(text);
});

test('of four errors the last three show, each for six seconds', async () => {
  for (const text of ['Uno', 'Dos', 'Tres', 'Cuatro']) {
    act(() => mostrarError(text));
    await pass(300);
  }
  expect(shown()).toMatch(/^DosTresCuatro/);
  await pass(5200);
  expect(shown()).toMatch(/^TresCuatro/);
  await pass(600);
  expect(shown()).toBe('');
});

test('a pill leads somewhere only once its work is done', () => {
  const onNavigate = vi.fn();
  const onDismiss = vi.fn();
  const pill = { label: 'Generando', doneLabel: 'Listo', onNavigate, onDismiss };
  const { container, show } = render(<PildoraDeEstado {...pill} status="generating" />);
  click(container.firstElementChild as Element);
  expect(onNavigate).not.toHaveBeenCalled();
  expect(container.textContent).toBe('Generando');

  show(<PildoraDeEstado {...pill} status="done" />);
  expect(container.textContent).toContain('Listo');
  click(button('View'));
  expect(onNavigate).toHaveBeenCalledOnce();
  click(container.querySelector('[aria-label=Close]') as Element);
  expect(onDismiss).toHaveBeenCalledOnce();
  expect(onNavigate).toHaveBeenCalledOnce();
});
