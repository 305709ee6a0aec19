// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { click, enter, press, render } from '../../ui/testing';
import { ParentDocPicker } from './ParentDocPicker';

vi.mock('../seen/useSeen', () => ({
  useSeenTrees: () => [{ id: 5, name: 'Plano', quienes: ['Bruno'], quienes_sin_arbol: [] }],
}));

const onChange = vi.fn();
beforeEach(() => {
  onChange.mockClear();
  // As newer browsers do.
  Element.prototype.scrollIntoView = async () => {};
});

const documents = ['Clientes', 'Acme', 'Ventas', 'Anexos', 'Plano'].map((name, index) => ({
  id: index + 1,
  name,
  parent_document_id: index || null,
  workspace_id: 'w',
}));
const ofOthers = {
  id: 9,
  name: 'Clientes de otros',
  parent_document_id: null,
  workspace_id: 'other',
  shared: true,
};

function open(value: string) {
  const { container } = render(
    <ParentDocPicker
      type="document"
      iconOnly
      documents={[...documents, ofOthers]}
      value={value}
      onChange={onChange}
      placeholder="-"
    />,
  );
  click(container.querySelector('button') as HTMLElement);
  const list = document.querySelector('[data-doc-search-pop]') as HTMLElement;
  const rows = () => [...list.querySelectorAll('[role=option]')].map((row) => row.textContent);
  return { container, list, rows, field: list.querySelector('input') as HTMLInputElement };
}

test('a folder is found with what lies up to three levels below it', () => {
  const { field, rows } = open('');
  enter(field, 'clien');
  expect(rows()).toEqual([
    ...['-', 'Clientes', 'ClientesAcme', 'Clientes › AcmeVentas'],
    'Clientes › Acme › VentasAnexos',
  ]);
  press(field, 'ArrowDown');
  press(field, 'Enter');
  expect(onChange).toHaveBeenCalledExactlyOnceWith('2');
  expect(document.querySelector('[data-doc-search-pop]')).toBeNull();
});

test('Enter on a search that finds nothing keeps the present choice', () => {
  const { field, list } = open('2');
  enter(field, 'nada');
  press(field, 'Enter');
  expect(onChange).not.toHaveBeenCalled();
  click(list.querySelector('[role=option]') as HTMLElement);
  expect(onChange).toHaveBeenCalledExactlyOnceWith('');
});

test('who sees what lies in a folder stands beside it', () => {
  const { rows } = open('');
  expect(rows().filter((row) => row?.includes('Bruno'))).toEqual([
    expect.stringContaining('Plano'),
  ]);
});
