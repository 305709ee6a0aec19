import { expect, it } from 'vitest';
import type { ItemOfRecap } from '../store/leftovers';
import { type DayGrouping, groupDayActionItems } from './groups';

const row = (id: string, recap: string, person: string | null) =>
  ({
    id,
    meeting_id: recap,
    meeting_name: `Recap ${recap}`,
    meeting_at: { b: '2027-03-09T09:05:00', c: '2027-03-09T15:00:00' }[recap] ?? null,
    person: person && { id: person.length, canonical_name: person },
  }) as ItemOfRecap;

const rows = [
  row('1', 'c', 'Zoe'),
  row('2', 'b', null),
  row('3', 'a', 'Ana Paz'),
  row('4', 'c', 'Zoe'),
  row('5', 'b', null),
  row('6', 'b', null),
  row('7', 'a', 'Julia'),
];

it.each<[DayGrouping, string[]]>([
  ['reunion', ['Recap a  37', 'Recap b 09:05 256', 'Recap c 15:00 14']],
  ['person', ['Zoe  14', 'Ana Paz  3', 'Julia  7', 'Sin persona  256']],
])('groups a day by %s', (mode, expected) => {
  const groups = groupDayActionItems(rows, mode).map(
    ({ etiqueta, detalle = '', filas }) =>
      `${etiqueta} ${detalle} ${filas.map(({ id }) => id).join('')}`,
  );
  expect(groups).toEqual(expected);
});
