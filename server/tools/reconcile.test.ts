import { expect, test } from 'vitest';
import type { ExternalStatus } from '../../src/records/outsideTools';
import { reconcile, statusFor } from './reconcile';

const seen = { here: { title: 'A', estado: 'wip' }, there: { title: 'a', estado: 'Doing' } };

test.each([
  ['nothing changed', {}, {}, 'here', [], [], 0],
  ['changed here', { title: 'B' }, {}, 'there', [], ['title'], 0],
  ['changed there', {}, { title: 'B' }, 'here', ['title'], [], 0],
  ['each another field', { title: 'B' }, { estado: 'Done' }, 'here', ['estado'], ['title'], 0],
  ['both, here later', { title: 'B' }, { title: 'C' }, 'here', [], ['title'], 1],
  ['both, there later', { title: 'B' }, { title: 'C' }, 'there', ['title'], [], 1],
  ['both to the same', { title: 'B' }, { title: 'B' }, 'here', [], [], 0],
  ['unknown there', { start_date: '2027-01-02' }, {}, 'here', [], [], 0],
] as const)('%s', (_name, here, there, newer, toHere, toThere, conflicts) => {
  const sides = { here: { ...seen.here, ...here }, there: { ...seen.there, ...there }, newer };
  expect(reconcile(seen, sides)).toEqual({ toHere, toThere, conflicts });
});

const statuses: ExternalStatus[] = [
  { nombre: 'To do', categoria: 'pendiente' },
  { nombre: 'Doing', categoria: 'en_curso' },
  { nombre: 'Review', categoria: 'en_curso' },
  { nombre: 'Done', categoria: 'hecha' },
  { nombre: 'Closed', categoria: 'hecha' },
];

test.each([
  ['wip', 'Review', {}, 'Review'],
  ['wip', 'To do', {}, 'Doing'],
  ['done', undefined, {}, 'Done'],
  ['backlog', undefined, {}, 'To do'],
  ['cancelled', undefined, {}, 'Closed'],
  ['cancelled', undefined, { done: 'cancelled' }, 'Done'],
] as const)('%s is %s or else in the tool', (estado, wanted, status_map, expected) => {
  expect(statusFor({ statuses, status_map }, estado, wanted)?.nombre).toBe(expected);
});
