// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { click, fire, render } from '../../testing';
import { AsaDeRedimension } from './AsaDeRedimension';
import { useAnchoRedimensionable } from './useAnchoRedimensionable';
import { useToggleGuardado } from './useToggleGuardado';

beforeEach(() => localStorage.clear());

function Panel({ side }: { side?: 'left' | 'right' }) {
  const { width, onResizeMouseDown } = useAnchoRedimensionable({ storageKey: 'width', side });
  return (
    <>
      <output>{width}</output>
      <AsaDeRedimension onMouseDown={onResizeMouseDown} side={side} />
    </>
  );
}

const mouse = (target: EventTarget, type: string, clientX: number) =>
  fire(target, new MouseEvent(type, { bubbles: true, cancelable: true, clientX }));

test.each([
  [null, '260'],
  ['300', '300'],
  ['900', '480'],
  ['20', '180'],
  ['ancho', '260'],
])('a stored width of %s gives %s', (stored, width) => {
  if (stored) localStorage.setItem('width', stored);
  expect(render(<Panel />).container.textContent).toBe(width);
});

test.each([
  ['right', -50, '210'],
  ['left', -50, '310'],
  ['left', -900, '480'],
] as const)('the handle on the %s, dragged by %i, gives %s', (side, distance, width) => {
  const { container } = render(<Panel side={side} />);
  mouse(container.querySelector('div') as Element, 'mousedown', 500);
  mouse(document, 'mousemove', 500 + distance);
  expect(container.textContent).toBe(width);
  expect(localStorage.getItem('width')).toBeNull();
  mouse(document, 'mouseup', 500 + distance);
  mouse(document, 'mousemove', 700);
  expect(container.textContent).toBe(width);
  expect(localStorage.getItem('width')).toBe(width);
});

function List({ soloLocal }: { soloLocal: boolean }) {
  const [isFolded, toggle] = useToggleGuardado('folded', false, soloLocal);
  return (
    <button type="button" onClick={toggle}>
      {String(isFolded)}
    </button>
  );
}

test('a temporary switch leaves the stored one alone and starts off each time', () => {
  localStorage.setItem('folded', 'true');
  const { container, show } = render(<List soloLocal={false} />);
  const button = container.querySelector('button') as HTMLElement;
  expect(button.textContent).toBe('true');
  show(<List soloLocal />);
  expect(button.textContent).toBe('false');
  click(button);
  expect(button.textContent).toBe('true');
  expect(localStorage.getItem('folded')).toBe('true');

  show(<List soloLocal={false} />);
  click(button);
  expect(localStorage.getItem('folded')).toBe('false');
  show(<List soloLocal />);
  expect(button.textContent).toBe('false');
});
