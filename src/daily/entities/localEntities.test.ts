import { expect, test } from 'vitest';
import { deduplicarEntidades, localEntitiesOf, type NamedEntity } from './localEntities';

/** "Ana" is in the atlas, "?Ana" is not. */
const entities = (names: string): NamedEntity[] =>
  names.split(', ').map((name, id) => ({
    id,
    canonical_name: name.replace('?', ''),
    ...(name.startsWith('?') && { _local: true as const }),
  }));
const names = (list: readonly NamedEntity[]) =>
  list.map(({ canonical_name, _local }) => (_local ? '?' : '') + canonical_name).join(', ');

test.each([
  ['?ana paz, Beto, Ana  Paz', 'Ana  Paz, Beto'],
  ['?Tomás, Tomás Quiroga', 'Tomás Quiroga'],
  ['Tomás, ?Tomás Quiroga', 'Tomás, ?Tomás Quiroga'],
  ['?Tomas, ?Tomás', '?Tomas'],
])('%s are %s', (given, left) => expect(names(deduplicarEntidades(entities(given)))).toBe(left));

test('names of one letter are none', () => {
  const found = localEntitiesOf({ people: [{ name: 'Eva ' }, 'X'], projects: ['Portal'] });
  expect(names(found)).toBe('?Eva, ?Portal');
});
