// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { deleteAccount } from '../../backend/calls/workspaces';
import { click, enter, render } from '../../ui/testing';
import { EliminarCuentaModal } from './EliminarCuentaModal';

vi.hoisted(() => localStorage.setItem('quorvanelle_language', 'es'));

const session = vi.hoisted(() => ({
  user: { id: 'u1', email: 'ana@mail.com' },
  getToken: () => 'token',
  signOut: vi.fn(),
}));
vi.mock('../../backend/session', () => ({ useAuth: () => session }));
vi.mock('../useSignOut', () => ({ useSignOut: () => session.signOut }));
vi.mock('../../backend/calls/workspaces', () => ({ deleteAccount: vi.fn() }));

// What the environment lacks.
const scrollIntoView = vi.fn();
Element.prototype.scrollIntoView = scrollIntoView;

const button = (name: string) =>
  [...document.querySelectorAll('button')].find(
    (it) => it.textContent === name,
  ) as HTMLButtonElement;

function type(selector: string, text: string) {
  enter(document.querySelector(selector) as HTMLInputElement, text);
}

/** Presses a button and lets the server's answer arrive. */
async function press(name: string) {
  click(button(name));
  await act(async () => {});
}

it('deletes only after a reason, the typed word and the password that the server asks for', async () => {
  const { show } = render(<EliminarCuentaModal open onClose={() => {}} />);
  await press('Continuar');
  expect(button('Continuar').disabled).toBe(true);
  click(document.querySelectorAll('input[type=radio]')[1] as Element);
  expect(scrollIntoView).toHaveBeenCalled();
  type('textarea', '   ');
  expect(button('Continuar').disabled).toBe(true);
  type('textarea', ' los atajos ');
  await press('Continuar');

  type('input', 'elimina');
  expect(button('Eliminar para siempre').disabled).toBe(true);
  type('input', 'eliminar ');
  show(<EliminarCuentaModal open={false} onClose={() => {}} />);
  show(<EliminarCuentaModal open onClose={() => {}} />);

  vi.mocked(deleteAccount).mockRejectedValueOnce(new Error('PASSWORD_REQUIRED'));
  await press('Eliminar para siempre');
  expect(document.body.textContent).toContain('Ingresá tu contraseña para confirmar.');
  expect(session.signOut).not.toHaveBeenCalled();

  type('input[type=password]', 'Secreta123');
  vi.mocked(deleteAccount).mockResolvedValueOnce(undefined);
  await press('Eliminar para siempre');
  expect(session.signOut).toHaveBeenCalled();
  expect(deleteAccount).toHaveBeenLastCalledWith(
    {
      confirmation: 'ELIMINAR',
      password: 'Secreta123',
      reason: 'dificil',
      details: 'los atajos',
      platform: 'web',
    },
    'token',
  );
});
