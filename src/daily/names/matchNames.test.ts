import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { matchNameToAtlas, resolveNames } from './matchNames';

const person = (id: number, canonical_name: string, aliases: string[] = []): KnowledgeEntity => ({
  id,
  canonical_name,
  aliases,
  type: 'person',
});
const quiroga = person(1, 'Tomás Quiroga', ['TQ']);
const ledesma = person(2, 'Tomás Ledesma');
const pampa: KnowledgeEntity = { id: 3, canonical_name: 'Pampa Sur', type: 'client' };

test.each([
  ['TOMÁS  quiroga', [quiroga, ledesma], quiroga],
  ['Quiroga Tomás', [quiroga, ledesma], quiroga],
  ['tq', [quiroga, ledesma], quiroga],
  ['Tomasito Quiroga', [quiroga], quiroga],
  ['Tomasito Quiroga', [person(4, 'Quiroga Tomás')], person(4, 'Quiroga Tomás')],
  ['Tomás', [quiroga], quiroga],
  ['Tomás Bruno', [quiroga, person(5, 'Tomás')], person(5, 'Tomás')],
  ['Tomás Bruno', [quiroga], null],
  ['juan pablo', [person(6, 'Juan Pablo Ríos'), person(7, 'Juan')], person(6, 'Juan Pablo Ríos')],
  ['Pampa', [pampa], null],
] as const)('"%s" is found', (name, atlas, entity) => {
  expect(matchNameToAtlas(name, 'person', atlas).entity).toEqual(entity);
});

test('an organization is called by its whole name', () => {
  const atlas: KnowledgeEntity[] = [
    { id: 1, canonical_name: 'Banco Litoral Seguros', type: 'organization' },
  ];
  expect(matchNameToAtlas('Banco Litoral', 'organization', atlas).entity).toBeNull();
});

test('of many namesakes those are offered that appear most', () => {
  const atlas = Array.from({ length: 30 }, (_, id) => ({
    ...person(id, `Ana ${'abcdefghijklmnopqrstuvwxyzñáéí'[id]}`),
    occurrence_count: id,
  }));
  const day = { atlas, respuestas: new Map(), salteadas: new Set<string>(), noteText: 'Vino Ana' };
  const { pending } = resolveNames({ ...day, detected: { people: ['Ana'] } });
  expect(pending[0]?.candidates.map(({ id }) => id)).toEqual([29, 28, 27, 26, 25, 24]);
});

test.each([
  ['Hablé con Tomás Quiroga y con Tomás Ledesma', undefined, 0],
  ['Tomás Quiroga llamó; después Tomás mandó el mail', quiroga, 0],
  ['Llamó Tomás', undefined, 1],
  ['Tomás Quiroga y Tomás Ledesma; Tomás llamó', undefined, 1],
])('"%s" tells which Tomás, or somebody is asked', (noteText, who, questions) => {
  const day = { atlas: [quiroga, ledesma, pampa], respuestas: new Map(), noteText };
  const detected = { people: ['Tomás'], organizations: ['Pampa'] };
  const ask = (salteadas: string[]) =>
    resolveNames({ ...day, detected, salteadas: new Set(salteadas) });
  const { resolved, pending } = ask([]);
  expect(resolved.get('Tomás')).toBe(who);
  expect(resolved.get('Pampa')).toBe(pampa);
  expect(pending).toHaveLength(questions);
  expect(ask(['person:tomas']).pending).toEqual([]);
});
