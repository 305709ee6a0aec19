// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { enter, press, render } from '../../ui/testing';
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
      {...{ titulo, onGuardar }}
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
