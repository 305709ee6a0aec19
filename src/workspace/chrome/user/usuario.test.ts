import { expect, it } from 'vitest';
import { inicialesDeUsuario } from './usuario';

it.each([
  [{ first_name: 'Ana', last_name: 'Paz' }, 'AP'],
  [{ first_name: 'Ana', last_name: '' }, 'A'],
  [{ first_name: 'Ana', last_name: 'de la Paz', full_name: 'Otro Nombre' }, 'AP'],
  [{ full_name: 'ana de  la Paz' }, 'AP'],
  [{ full_name: 'Ana María Paz' }, 'AP'],
  [{ full_name: 'de la', email: 'ana@example.com' }, 'A'],
  [{ email: 'ana@example.com' }, 'A'],
  [{}, '?'],
  [null, '?'],
])('%j has the initials %s', (user, initials) => {
  expect(inicialesDeUsuario(user)).toBe(initials);
});
