import { expect, test } from 'vitest';
import { findEntity } from './findEntity';

const atlas = [
  { id: 1, canonical_name: 'Mar', aliases: ['Puerto Alto'] },
  { id: 2, canonical_name: 'Puerto Alto' },
  { id: 3, canonical_name: 'Córdoba Sur', aliases: ['CS'] },
  { id: 4, canonical_name: 'Café @ Mar' },
];

test.each([
  [{ nombre: 'puerto  ALTO' }, 2],
  [{ nombre: 'cordoba sur @ Mar' }, 3],
  [{ nombre: 'cafe @ mar' }, 4],
  [{ nombre: 'cs' }, 3],
  [{ id: '1', nombre: 'cs' }, 1],
  [{ id: 9, nombre: 'mar' }, 1],
  [{ id: '', nombre: ' ' }, undefined],
  [{ nombre: 'Marta' }, undefined],
])('%j is the entity %s', (wanted, id) => expect(findEntity(atlas, wanted)?.id).toBe(id));
