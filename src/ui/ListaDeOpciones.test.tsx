// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { ListaDeOpciones, type ListaDeOpcionesProps } from './ListaDeOpciones';
import { click, enter, fire, press, render } from './testing';
import { LIGHT_PALETTE } from './theme';

const chosen = vi.fn();
beforeEach(() => {
  chosen.mockClear();
  Element.prototype.scrollIntoView = () => {};
});

const ten = Array.from({ length: 10 }, (_, id) => ({ id, label: `Proyecto ${id}` }));

function show(props: Partial<ListaDeOpcionesProps<number>>) {
  const { container } = render(
    <ListaDeOpciones theme={LIGHT_PALETTE} onElegir={chosen} {...props} />,
  );
  const rows = () => [...container.querySelectorAll<HTMLElement>('[role=option]')];
  return {
    container,
    rows,
    row: (index: number) => rows()[index] as HTMLElement,
    input: () => container.querySelector('input') as HTMLInputElement,
    list: container.querySelector('[role=listbox]') as HTMLElement,
  };
}

test('a long list can be searched, a short one needs no field', () => {
  expect(show({ opciones: ten.slice(0, 8) }).input()).toBeNull();
  const { input, rows, container } = show({ opciones: ten });
  expect(document.activeElement).toBe(input());
  enter(input(), '  PROYECTO 7 ');
  expect(rows()).toHaveLength(1);
  enter(input(), 'nada así');
  expect(container.textContent).toContain('Nothing by that name');
});

test.each([
  // [keys, id chosen by them]
  [['Enter'], 0],
  [['ArrowDown', 'ArrowDown', 'Enter'], 1],
  [['ArrowUp', 'Enter'], 9],
  [['ArrowUp', 'ArrowDown', 'Enter'], 0],
])('the keys %s', (keys, id) => {
  const { input } = show({ opciones: ten });
  for (const key of keys) press(input(), key);
  expect(chosen).toHaveBeenCalledWith(ten[id]);
});

test('without a search field the list itself takes the keys', () => {
  const { list, row } = show({ opciones: ten.slice(0, 3) });
  expect(list.matches('[data-foco]')).toBe(true);
  press(list, 'Enter');
  expect(chosen).not.toHaveBeenCalled();
  press(list, 'ArrowDown');
  press(row(0), 'Enter');
  expect(chosen).toHaveBeenCalledWith(ten[0]);
});

test('Enter on a row that has the focus chooses that row', () => {
  const { row } = show({ opciones: ten });
  fire(row(2), new FocusEvent('focusin', { bubbles: true }));
  press(row(2), 'Enter');
  expect(chosen).toHaveBeenCalledWith(ten[2]);
});

test('the empty choice is never searched away, and taken only where nothing was found', () => {
  const { input, rows } = show({ opciones: ten, vacio: { label: 'Sin proyecto' } });
  enter(input(), 'proyecto 7');
  press(input(), 'Enter');
  press(input(), 'ArrowDown');
  press(input(), 'Enter');
  expect(chosen.mock.calls).toEqual([[ten[7]], [ten[7]]]);
  enter(input(), 'nada así');
  expect(rows().map((row) => row.textContent)).toEqual(['Sin proyecto']);
  press(input(), 'Enter');
  expect(chosen).toHaveBeenLastCalledWith(null);
});

test('a disabled option looks chosen and cannot be', () => {
  const opciones = [
    { id: 5, label: 'Norte' },
    { id: 6, label: 'Sur', disabled: true },
  ];
  const { rows, row } = show({ opciones, valor: '5' });
  expect(rows().map((each) => each.getAttribute('aria-selected'))).toEqual(['true', 'true']);
  click(row(1));
  expect(chosen).not.toHaveBeenCalled();
});
