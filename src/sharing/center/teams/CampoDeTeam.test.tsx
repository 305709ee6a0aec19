// @vitest-environment jsdom
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { enter, render } from '../../../ui/testing';
import { CampoDeTeam } from './CampoDeTeam';

const nombre = (text: string) => text.trim().replace(/\s+/g, ' ') || null;

function show(onGuardar: (text: string) => Promise<boolean>) {
  const page = render(<CampoDeTeam guardado="Obra" forma={nombre} onGuardar={onGuardar} />);
  const field = page.container.querySelector('input');
  if (!field) throw new Error('No field');
  const leave = () =>
    act(async () => field.dispatchEvent(new FocusEvent('focusout', { bubbles: true })));
  return { ...page, field, leave };
}

test('a name is saved tidily when its field is left, and blanks save nothing', async () => {
  const save = vi.fn(async () => true);
  const { field, leave } = show(save);
  enter(field, '  Obra   norte ');
  await leave();
  expect(save.mock.calls).toEqual([['Obra norte']]);
  enter(field, '   ');
  await leave();
  expect(save).toHaveBeenCalledOnce();
  expect(field.value).toBe('Obra');
});

test('what could not be saved stays written, and is saved when the dialog goes', async () => {
  const save = vi.fn(async () => false);
  const { field, leave, unmount } = show(save);
  enter(field, 'Otra');
  await leave();
  expect(field.value).toBe('Otra');
  unmount();
  expect(save.mock.calls).toEqual([['Otra'], ['Otra']]);
});
