// @vitest-environment jsdom
import { useRef } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { closeOverlays, useOverlay } from './overlays';
import { Portal } from './Portal';
import { click, fire, pointer, press, render } from './testing';

const closed: string[] = [];
const heardByPage = vi.fn();

beforeEach(() => {
  closed.length = 0;
  heardByPage.mockClear();
});

function Menu({ press: reaction }: { press: 'swallow' | 'pass' }) {
  const box = useRef<HTMLDivElement>(null);
  useOverlay({ inside: box, press: reaction, onClose: (how) => closed.push(`menu ${how}`) });
  return (
    <Portal>
      <div ref={box} id="menu">
        <button type="button" id="item" />
      </div>
    </Portal>
  );
}

interface DialogProps {
  menu?: 'swallow' | 'pass';
  closesOnEscape?: boolean;
}

function Dialog({ menu, closesOnEscape }: DialogProps) {
  const backdrop = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const onClose = (how: string) => closed.push(`dialog ${how}`);
  useOverlay({ inside: panel, press: backdrop, closesOnEscape, onClose });
  return (
    <Portal>
      <div ref={backdrop} id="backdrop">
        <div ref={panel} id="panel">
          {menu && <Menu press={menu} />}
        </div>
      </div>
    </Portal>
  );
}

function show(props: DialogProps) {
  return render(
    // biome-ignore lint/a11y: stands for a row of the page that reacts to clicks and keys.
    <div id="row" onClick={heardByPage} onKeyDown={heardByPage} onPointerDown={heardByPage}>
      <Dialog {...props} />
    </div>,
  );
}

function element(id: string) {
  const found = document.getElementById(id);
  if (!found) throw new Error(`no #${id}`);
  return found;
}

test('Escape closes only the topmost, although menu and dialog opened together', () => {
  const { show: again } = show({ menu: 'pass' });
  press(element('panel'), 'Escape');
  expect(closed).toEqual(['menu escape']);

  again(<Dialog />);
  press(document.body, 'Escape');
  expect(closed).toEqual(['menu escape', 'dialog escape']);
});

test('a dialog that leaves Escape to the page still covers what lies under it', () => {
  const under = render(<Menu press="swallow" />);
  show({ closesOnEscape: false });
  const onPage = vi.fn();
  window.addEventListener('keydown', onPage, { once: true });
  press(element('panel'), 'Escape');
  expect(closed).toEqual([]);
  expect(onPage).toHaveBeenCalledOnce();
  under.unmount();
});

test.each(['swallow', 'pass'] as const)(
  'a press beside a menu (%s) leaves its dialog open',
  (menu) => {
    show({ menu });
    const onBackdrop = vi.fn();
    element('backdrop').addEventListener('click', onBackdrop);
    click(element('backdrop'));
    expect(closed).toEqual(['menu press']);
    expect(onBackdrop).toHaveBeenCalledTimes(menu === 'pass' ? 1 : 0);
  },
);

test('a menu stays open when what opened it was pressed twice', () => {
  const row = document.body.appendChild(document.createElement('div'));
  row.addEventListener('click', () => render(<Menu press="swallow" />), { once: true });
  click(row);
  click(row);
  expect(closed).toEqual([]);
  click(row);
  expect(closed).toEqual(['menu press']);
});

test('a key still presses a button after a swallowed press', () => {
  const menu = render(<Menu press="swallow" />);
  click(document.body);
  menu.unmount();
  const onPage = vi.fn();
  document.addEventListener('click', onPage, { once: true });
  document.body.click();
  expect(onPage).toHaveBeenCalledOnce();
});

test('a dialog closes by a whole click on its backdrop', () => {
  show({});
  click(element('panel'));
  expect(closed).toEqual([]);

  // A text selection that ends outside: the browser clicks on what holds both.
  pointer(element('panel'), 'down');
  pointer(element('backdrop'), 'up');
  fire(element('backdrop'), new MouseEvent('click', { bubbles: true, detail: 1 }));
  expect(closed).toEqual([]);

  // The button that opened it was pressed twice.
  fire(element('backdrop'), new MouseEvent('click', { bubbles: true, detail: 2 }));
  expect(closed).toEqual([]);

  click(element('backdrop'));
  expect(closed).toEqual(['dialog press']);
});

test('what happens in a layer stays in it, for React', () => {
  show({ menu: 'pass' });
  const onPage = vi.fn();
  document.addEventListener('click', onPage, { once: true });
  click(element('item'));
  press(element('item'), 'a');
  expect(heardByPage).not.toHaveBeenCalled();
  expect(onPage).toHaveBeenCalledOnce();
});

test('whoever goes elsewhere leaves nothing open behind them but what Escape never closes', () => {
  const before = show({ menu: 'pass' });
  closeOverlays();
  expect(closed).toEqual(['menu escape', 'dialog escape']);
  before.unmount();
  closed.length = 0;
  show({ closesOnEscape: false });
  closeOverlays();
  expect(closed).toEqual([]);
});
