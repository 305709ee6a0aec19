import { expect, test } from 'vitest';
import { signupReason } from './reason';

test.each([
  [
    { error: 'Ya hay una cuenta con ese email.', code: 'already_registered', status: 409 },
    'ya_existe',
  ],
  [{ error: 'La contraseña tiene que tener números', status: 400 }, 'contrasena'],
  [{ error: 'Ese email no parece válido', status: 400 }, 'email'],
  [{ error: 'Failed to fetch' }, 'red'],
  [{ error: 'Probá de nuevo en un rato', status: 429 }, 'otro'],
])('%j is measured as %s', (failure, reason) => {
  expect(signupReason({ success: false, ...failure })).toBe(reason);
});
