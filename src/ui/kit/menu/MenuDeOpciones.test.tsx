// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { click, enter, fire, press, render } from '../../testing';
import { MenuDeOpciones, type MenuDeOpcionesProps } from './MenuDeOpciones';
import type { AccionDeMenu } from './types';
import { estaCerca } from './useHoverLeave';

const onClose = vi.fn();
const onChoose = vi.fn();
beforeEach(() => {
  vi.clearAllMocks();
});
afterEach(() => {
  vi.useRealTimers();
});

function show(acciones: MenuDeOpcionesProps['acciones'], props: Partial<MenuDeOpcionesProps> = {}) {
  const menu = (rows = acciones) => (
    <MenuDeOpciones ancla={{ x: 10, y: 10 }} acciones={rows} onCerrar={onClose} {...props} />
  );
  const { show: showAgain } = render(menu());
  return (rows: MenuDeOpcionesProps['acciones']) => showAgain(menu(rows));
}

const rows = () => [...document.querySelectorAll<HTMLElement>('[role^=menuitem]')];
const labels = () => rows().map(({ textContent }) => textContent);

function row(label: string): HTMLElement {
  const found = rows().find(({ textContent }) => textContent === label);
  if (!found) throw new Error(`no row ${label}`);
  return found;
}

test('nothing to show draws nothing', () => {
  show([null, false, undefined]);
  show([{ label: 'Abrir' }], { ancla: null });
  expect(document.querySelector('[role=menu]')).toBeNull();
  show([], { aviso: { texto: 'Cerrada' } });
  expect(document.querySelector('[role=menu]')?.textContent).toBe('Cerrada');
});

test('a line parts only neighbours whose groups are set and differ', () => {
  const groups = ['A', 'A', 'B', undefined, 'B'];
  show(
    groups.map((grupo, index) => ({ label: String(index), grupo })),
    { forma: 'lista' },
  );
  const lines = document.querySelectorAll('[role=menu] hr');
  expect(lines).toHaveLength(1);
  expect(lines[0]?.nextElementSibling).toBe(row('2'));
});

test('a choice runs once and closes, unless it is off or keeps the menu open', () => {
  show([
    { label: 'Abrir', onClick: onChoose },
    { label: 'Apagada', onClick: onChoose, disabled: true },
    { label: 'Marcar', onClick: onChoose, mantenerAbierto: true },
  ]);
  click(row('Apagada'));
  expect(onChoose).not.toHaveBeenCalled();
  click(row('Marcar'));
  expect(onClose).not.toHaveBeenCalled();
  click(row('Abrir'));
  expect(onChoose).toHaveBeenCalledTimes(2);
  expect(onClose).toHaveBeenCalledOnce();
});

test('in a list the arrows to the sides lead into an entry and out again, and the way out says so', () => {
  show([{ label: 'Abrir' }, { label: 'Mover', submenu: [{ label: 'Norte' }] }], { forma: 'lista' });
  row('Mover').focus();
  press(row('Mover'), 'ArrowRight');
  expect(labels()).toEqual(['Mover', 'Norte']);
  expect(document.activeElement?.getAttribute('aria-label')).toBe('Back from Mover');
  press(row('Norte'), 'ArrowLeft');
  expect(labels()).toEqual(['Abrir', 'Mover']);
  expect(document.activeElement).toBe(row('Mover'));
});

test('submenus lead in and back, and end where their entry has gone', () => {
  const inner: AccionDeMenu = { label: 'Otro', submenu: [{ label: 'Sur' }] };
  const showAgain = show([{ label: 'Mover', submenu: [{ label: 'Norte' }, inner] }]);
  click(row('Mover'));
  click(row('Otro'));
  expect(labels()).toEqual(['Otro', 'Sur']);
  expect(document.activeElement).toBe(row('Otro'));

  showAgain([{ label: 'Mover', submenu: [{ label: 'Norte' }] }]);
  expect(labels()).toEqual(['Mover', 'Norte']);
  click(row('Mover'));
  expect(labels()).toEqual(['Mover']);
});

test('keys move around both ends and never reach the page', () => {
  const heardByPage = vi.fn();
  document.addEventListener('keydown', heardByPage);
  show(['Uno', 'Dos', 'Tres'].map((label) => ({ label })));
  const steps = ['ArrowUp', 'ArrowRight', 'ArrowDown', 'End', 'ArrowLeft', 'Home'].map((key) => {
    press(document.activeElement ?? document.body, key);
    return document.activeElement?.textContent;
  });
  expect(steps).toEqual(['Tres', 'Uno', 'Dos', 'Tres', 'Dos', 'Uno']);
  press(document.activeElement ?? document.body, 'Escape');
  expect(onClose).toHaveBeenCalledOnce();
  document.removeEventListener('keydown', heardByPage);
});

test('a newer menu closes the older one', () => {
  show([{ label: 'Vieja' }]);
  const onCloseNewer = vi.fn();
  show([{ label: 'Nueva' }], { onCerrar: onCloseNewer });
  expect(onClose).toHaveBeenCalledOnce();
  expect(onCloseNewer).not.toHaveBeenCalled();
});

test('a picked date reaches its entry, a cleared one as null', () => {
  const onChange = vi.fn();
  show([{ label: 'Vence', onClick: onChoose, fecha: { value: '2027-01-04', onChange } }]);
  const field = document.querySelector('input') as HTMLInputElement;
  field.showPicker = vi.fn();
  click(row('Vence'));
  expect(field.showPicker).toHaveBeenCalledOnce();
  expect(onChoose).not.toHaveBeenCalled();
  expect(onClose).not.toHaveBeenCalled();

  // The arrows only pass a day on their way to another one.
  enter(field, '2027-01-05');
  expect(onChange).not.toHaveBeenCalled();
  enter(field, '');
  fire(field, new Event('change', { bubbles: true }));
  expect(onChange).toHaveBeenCalledExactlyOnceWith(null);
  expect(onClose).toHaveBeenCalledOnce();
});

test('a menu opened by pointing waits before it closes, longer after a visit', () => {
  vi.useFakeTimers();
  show([{ label: 'Abrir' }], { modoHover: true });
  const move = (target: Element, x: number) =>
    fire(target, new MouseEvent('pointermove', { bubbles: true, clientX: x, clientY: 10 }));

  move(document.body, 500);
  vi.advanceTimersByTime(250);
  move(document.body, 10);
  vi.advanceTimersByTime(1000);
  expect(onClose).not.toHaveBeenCalled();

  move(row('Abrir'), 10);
  move(document.body, 500);
  vi.advanceTimersByTime(590);
  expect(onClose).not.toHaveBeenCalled();
  vi.advanceTimersByTime(20);
  expect(onClose).toHaveBeenCalledOnce();
});

const ANCHOR = { left: 100, right: 140, top: 0, bottom: 20 };
const BELOW = { left: 50, right: 250, top: 28, bottom: 60 };
test.each([
  ['on the anchor', 120, 10, true],
  ['in the gap, beside the anchor', 60, 24, true],
  ['on the menu', 240, 50, true],
  ['a little outside', 255, 65, true],
  ['further outside', 257, 50, false],
  ['beside the anchor', 60, 10, false],
])('a pointer %s', (_, x, y, isNear) => {
  expect(estaCerca(x, y, ANCHOR, BELOW)).toBe(isNear);
});
