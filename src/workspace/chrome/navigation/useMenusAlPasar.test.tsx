// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fire, render } from '../../../ui/testing';
import type { MenusAlPasar } from '../../types';
import { useMenusAlPasar } from './useMenusAlPasar';

let menus: MenusAlPasar;

function Bar() {
  menus = useMenusAlPasar();
  return (
    <>
      <button type="button" ref={menus.registrar('a')}>
        a
      </button>
      <p ref={menus.registrar('a:menu')}>panel</p>
      <p>page</p>
    </>
  );
}

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));

it('stays open while the pointer crosses from the entry to its menu', () => {
  render(<Bar />);
  act(() => menus.entrar('a'));
  act(() => menus.salir());
  wait(499);
  act(() => menus.entrar('a'));
  wait(2000);
  expect(menus.abierto).toBe('a');
  act(() => menus.salir());
  wait(500);
  expect(menus.abierto).toBeNull();
});

it('does not close the menu that was entered after another one was left', () => {
  render(<Bar />);
  act(() => menus.entrar('a'));
  act(() => menus.salir());
  act(() => menus.entrar('b'));
  wait(1000);
  expect(menus.abierto).toBe('b');
});

it('closes on a touch outside the entry and its panel, once fingers are at work', () => {
  const { container } = render(<Bar />);
  const [panel, page] = container.querySelectorAll('p');
  const touch = (target: Element | null | undefined) =>
    target && fire(target, new Event('touchstart', { bubbles: true }));
  expect(menus.isTouch).toBe(false);
  touch(page);
  expect(menus.isTouch).toBe(true);

  act(() => menus.setAbierto('a'));
  touch(panel);
  touch(container.querySelector('button'));
  expect(menus.abierto).toBe('a');
  touch(page);
  expect(menus.abierto).toBeNull();
});
