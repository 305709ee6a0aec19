import { expect, test } from 'vitest';
import { cambiarIdioma } from '../../i18n';
import type { Meeting } from '../../records/meeting';
import { daysOf, newestFirst, seriesIconKind, seriesOf } from './groups';
import { mergeEligibility } from './merging';
import { seriesSubline } from './texts';

cambiarIdioma('es', { reload: false });

const recap = (id: number, created_at: string, fields: Partial<Meeting> = {}): Meeting => ({
  id,
  created_at,
  date: '',
  name: `${id}`,
  workspace_id: 'w',
  parent_document_id: null,
  ...fields,
});

test('days come newest first, what has no date last', () => {
  const recaps = [
    recap(1, '2027-03-08T10:00:00'),
    recap(2, 'ayer'),
    recap(3, '2027-03-09T10:00:00'),
    recap(4, '2027-03-08T23:59:00'),
  ];
  const days = daysOf(newestFirst(recaps));
  expect(days.map(({ date, recaps }) => [date, ...recaps.map(({ id }) => id)])).toEqual([
    ['2027-03-09', 3],
    ['2027-03-08', 4, 1],
    [null, 2],
  ]);
});

test('a recap belongs to the series of its project first, and else of whatever it has', () => {
  const entity = (type: string, id = 1) => ({ type, id, name: type });
  const recaps = [
    recap(1, '2027-03-09', { entities: [entity('person')] }),
    recap(2, '2027-03-08', { entities: [entity('person'), entity('project')] }),
    recap(3, '2027-03-07'),
    recap(4, '2027-03-06', { entities: [entity('person')] }),
  ];
  const { series, loose } = seriesOf(recaps);
  expect(series.map(({ key, recaps }) => [key, ...recaps.map(({ id }) => id)])).toEqual([
    ['person:1', 1, 4],
    ['project:1', 2],
  ]);
  expect(loose.map(({ id }) => id)).toEqual([3]);
});

// 8 March 2027 is a Monday.
test.each([
  [['08T10:15', '09T09:00', '10T10:59', 'x'], 'Serie recurrente · Lun–Mié · 10:00'],
  [['08T11:00', '10T09:00'], 'Serie recurrente · Lun, Mié · 09:00'],
  [['14T09:00', '15T09:00'], 'Serie recurrente · Lun, Dom · 09:00'],
  [['08T09:00'], 'Serie · Lun · 09:00'],
  [['x'], 'Serie'],
])('a series on %j meets "%s"', (times, subline) => {
  expect(seriesSubline(times.map((time, id) => recap(id, `2027-03-${time}:00`)))).toBe(subline);
});

test.each([
  ['Weekly con Norte', 'status'],
  ['Plan y review', 'planning'],
  ['1:1 Ana', 'oneOnOne'],
  ['Stand up', 'standup'],
  ['Otra', 'meeting'],
])('"%s" is a meeting of the kind %s', (name, kind) => {
  expect(seriesIconKind(name)).toBe(kind);
});

const LIST = [
  recap(3, '2027-03-08T12:00:00'),
  recap(2, '2027-03-08T11:00:00'),
  recap(1, '2027-03-08T10:00:00'),
  recap(5, '2027-03-08T13:00:00'),
  recap(4, '2027-03-08T13:00:00'),
  recap(9, '2027-03-08T09:00:00', { shared: true }),
];
test.each<[number[], number[] | string]>([
  [
    [2, 1],
    [1, 2],
  ],
  [
    [5, 4, 3],
    [3, 4, 5],
  ],
  [[1], 'Elegí 2 recaps o más para fundirlos'],
  [[1, 3], 'Hay otro recap en el medio: sólo se funden recaps uno tras otro'],
  [[1, 9], 'Los recaps compartidos con vos no se pueden fundir'],
  [[3, 5, 4, 2], 'Ese recap se está grabando ahora'],
])('merging %j gives %j', (chosen, expected) => {
  const merging = mergeEligibility(LIST, new Set(chosen), chosen.length === 4 ? '5' : null);
  expect(merging.ok ? merging.ids : merging.reason).toEqual(expected);
});
