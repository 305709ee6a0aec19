import { expect, test } from 'vitest';
import { normalizarTipoDeEntidad } from './entity';
import { compararNombres, limpiarNombre, normalizarNombre } from './names';

test('spellings of one name have one key', () => {
  const spellings = ['José  Pérez', 'jose\u00a0perez', ' JOSE\u200bPÉREZ ', 'Jose\u0301 Perez'];
  expect(new Set(spellings.map(normalizarNombre))).toEqual(new Set(['jose perez']));
});

test('names go by their letters, and by the numbers in them', () => {
  const names = ['Etapa 10', 'éxito', 'etapa 2', 'Álvaro', 'Zoe', 'Ñandú', 'Nora'];
  const inOrder = ['Álvaro', 'etapa 2', 'Etapa 10', 'éxito', 'Nora', 'Ñandú', 'Zoe'];
  expect(names.toSorted(compararNombres)).toEqual(inOrder);
});

test.each([
  ['Ana Ruiz @ Acme', 'Ana Ruiz'],
  ['ana@acme.com', 'ana@acme.com'],
  ['\u00a0Ana\u200bRuiz ', 'Ana Ruiz'],
  [' @ Acme', ''],
  [undefined, ''],
])('the name of a pill titled %j is %j', (title, name) => expect(limpiarNombre(title)).toBe(name));

test.each([
  ['Persona', 'person'],
  ['PERSONAS', 'person'],
  [' Organización ', 'organization'],
  ['client', 'organization'],
  ['Tópico', 'category'],
  ['Clientes', 'entity'],
  ['Tema', 'entity'],
  ['constructor', 'entity'],
  ['', 'entity'],
  [undefined, 'entity'],
])('%j is of the type %s', (word, type) => expect(normalizarTipoDeEntidad(word)).toBe(type));
