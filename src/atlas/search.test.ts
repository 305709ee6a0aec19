import { expect, test } from 'vitest';
import { entityFound } from './search';

test.each([
  ['jose  PER', true],
  ['perez jose', true],
  ['pepe', true],
  ['', true],
  ['jose gomez', false],
  ['cu_list', false],
])('%s', (query, isFound) => {
  const jose = { canonical_name: 'José Pérez', aliases: ['Pepe', 'cu_list_901'] };
  expect(entityFound(query)(jose)).toBe(isFound);
});
