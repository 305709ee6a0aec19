/*
 * Sets one night event against others that touch it, overlap it, last all day or are the event
 * itself.
 */
import { expect, test } from 'vitest';
import type { BusyEvent } from '../../records/calendar/event';
import { busyConflicts } from './conflicts';

/**
 * `extra` is spread last, so it can replace a default such as `all_day`.
 */
const busy = (id: string, start_time: string, end_time: string, extra = {}): BusyEvent => ({
  id,
  title: id,
  start_date: '2027-03-01',
  end_date: '2027-03-01',
  all_day: false,
  start_time,
  end_time,
  workspace_id: 'a',
  workspace_name: 'A',
  ...extra,
});
const window = { from: '2027-02-22', to: '2027-05-15' };

test('tells of what overlaps, also over midnight, and not of what only touches', () => {
  const events = [
    ...[busy('antes', '21:00', '22:00'), busy('noche', '23:00', '01:00')],
    ...[busy('feriado', '', '', { all_day: true }), busy('propio', '22:00', '23:30')],
    busy('copia', '22:00', '23:30', { external_id: 'uid' }),
  ];
  // It ends on 2 March, as 02:00 comes before 22:00. "antes" stops just when it starts; "noche"
  // meets it on both days.
  const night = { start_date: '2027-03-01', start_time: '22:00', end_time: '02:00' };
  const ignored = { ignorarId: 'propio', external: 'uid' };
  const found = busyConflicts(night, events, ignored, window);
  expect(found.map(({ id, fecha }) => `${id} ${fecha}`)).toEqual([
    ...['noche 2027-03-01', 'noche 2027-03-02'],
  ]);
});
