// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { enter, fire, press, render } from '../../ui/testing';
import { TituloEditable } from './TituloEditable';

test.each([
  { typed: 'Otro', key: 'Enter', saved: [['Otro']] },
  { typed: 'Otro', key: 'Escape', saved: [] },
  { typed: null, key: 'Enter', saved: [] },
])('a field with $typed typed, left by $key, saves $saved', ({ typed, key, saved }) => {
  const onGuardar = vi.fn();
  const title = (titulo: string) => (
    <TituloEditable
      tareaId={1}
      editando
      className=""
      onEditar={() => {}}
      titulo={titulo}
      onGuardar={onGuardar}
    />
  );
  const { container, show } = render(title('Plan'));
  const field = container.querySelector('input') as HTMLInputElement;
  field.focus();
  if (typed) enter(field, typed);
  // A colleague gives the task another name.
  show(title('Plan de Beto'));
  press(field, key);
  expect(onGuardar.mock.calls).toEqual(saved);
});

test('a double click that opened its list doesn’t edit it', () => {
  const onEditar = vi.fn();
  const props = { tareaId: 1, titulo: 'Plan', editando: false, className: '', onGuardar: vi.fn() };
  const { container } = render(<TituloEditable {...props} onEditar={onEditar} />);
  const title = container.querySelector('span') as HTMLElement;
  const mouse = (type: string, detail: number) =>
    fire(title, new MouseEvent(type, { bubbles: true, detail }));
  mouse('mousedown', 2);
  mouse('dblclick', 2);
  expect(onEditar).not.toHaveBeenCalled();
  mouse('mousedown', 1);
  mouse('mousedown', 2);
  mouse('dblclick', 2);
  expect(onEditar).toHaveBeenCalledWith(true);
});
