import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { alRenombrar } from './renombrar';

const person = (id: number, canonical_name: string, more: Partial<KnowledgeEntity> = {}) => ({
  id,
  canonical_name,
  type: 'person' as const,
  ...more,
});
const marta = person(1, 'Marta');

test.each<[string, KnowledgeEntity[], string, object]>([
  ['a surname', [], 'Marta Ruiz', { pierdeTareas: false }],
  ['another first name', [], 'Marina Ruiz', { pierdeTareas: true }],
  [
    'a surname beside another Marta',
    [person(2, 'Marta Sosa')],
    'Marta Ruiz',
    { pierdeTareas: true },
  ],
  [
    'a surname beside one that nobody confirmed',
    [person(2, 'Marta Sosa', { confianza: 'sombra' })],
    'Marta Ruiz',
    { pierdeTareas: false },
  ],
  [
    'the name of somebody else, who is the only Marta then',
    [person(2, 'Marta Ruiz')],
    'marta ruiz',
    { seJuntaCon: { id: 2 }, pierdeTareas: false },
  ],
  [
    'what somebody else is also called',
    [person(2, 'Beatriz Paz', { aliases: ['Betty'] })],
    'Betty',
    { seJuntaCon: null, leSaca: { id: 2 } },
  ],
])('says what follows from %s', (_, others, name, consequences) => {
  expect(alRenombrar([marta, ...others], marta, name)).toMatchObject(consequences);
});
