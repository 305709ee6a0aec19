import { expect, test } from 'vitest';
import { personOptions } from './personOptions';

const persons = ['Tomás Iriarte', 'Eva Sanz'].map((canonical_name, id) => ({ id, canonical_name }));

test.each([
  ['', ['detected Leo', 'person Tomás Iriarte', 'person Eva Sanz']],
  ['e', ['detected Leo', 'person Tomás Iriarte', 'person Eva Sanz']],
  ['tomas iriarte', ['person Tomás Iriarte']],
  [' Le ', ['detected Leo', 'create Le']],
])('«%s» offers %j', (query, expected) => {
  const options = personOptions(query, persons, ['eva sanz', 'Leo']);
  expect(options.map(({ kind, name }) => `${kind} ${name}`)).toEqual(expected);
});
