import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach } from 'vitest';

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
// A document without a layout has nothing at any place.
document.elementsFromPoint ??= () => [];

const mounted = new Set<() => void>();
afterEach(() => {
  for (const unmount of mounted) unmount();
});

/** Draws a part of the interface into the document of a test, until the test ends. */
export function render(node: ReactNode) {
  const container = document.body.appendChild(document.createElement('div'));
  const root = createRoot(container);
  const show = (next: ReactNode) => act(() => root.render(next));
  const unmount = () => {
    mounted.delete(unmount);
    act(() => root.unmount());
    container.remove();
  };
  mounted.add(unmount);
  show(node);
  return { container, show, unmount };
}

/** Sends an event as the browser would, and lets React finish with it. */
export function fire(target: EventTarget, event: Event): boolean {
  let passed = true;
  act(() => {
    passed = target.dispatchEvent(event);
  });
  return passed;
}

/** Puts a text into a field as typing does: React ignores what is assigned to `value` itself. */
export function enter(field: HTMLInputElement | HTMLTextAreaElement, text: string): void {
  Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value')?.set?.call(field, text);
  fire(field, new InputEvent('input', { bubbles: true }));
}

export const press = (target: EventTarget, key: string, init: KeyboardEventInit = {}) =>
  fire(target, new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...init }));

/** A whole click with the mouse: pressed and released on the same element. */
export function click(target: Element): void {
  pointer(target, 'down');
  pointer(target, 'up');
  fire(target, new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1 }));
}

export function pointer(target: Element, move: 'down' | 'up'): void {
  const init = { bubbles: true, cancelable: true, button: 0 };
  if (fire(target, new MouseEvent(`pointer${move}`, init))) {
    fire(target, new MouseEvent(`mouse${move}`, init));
  }
}

/** Lets answers come in and React draw them, until what is on the screen is as it should be. */
export async function until(asItShouldBe: () => void): Promise<void> {
  const end = Date.now() + PATIENCE;
  for (;;) {
    // Always to its end: React would take what the next test does for a part of it.
    await act(() => new Promise((resolve) => setTimeout(resolve, 10)));
    try {
      return asItShouldBe();
    } catch (error) {
      if (Date.now() > end) throw error;
    }
  }
}

/** For a busy machine, and less than a test has. */
const PATIENCE = 10_000;
