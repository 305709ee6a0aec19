import { getMeetings } from '../../backend/calls/recaps';
import type { List } from '../../backend/lists';
import { getPomodoroLog } from '../../backend/pomodoro';
import { readJson, writeJson } from '../../platform/storage';
import type { Meeting } from '../../records/meeting';
import type { LoggedPomodoroBlock } from '../../records/pomodoro';

/** Lists of which the calendar reads some months, each with a part such as "2027-02-01/2027-05-31". */

const lastOnes = <Row>(keyOf: (owner: string) => string) => ({
  load(owner: string) {
    const rows = readJson(keyOf(owner));
    return Array.isArray(rows) ? { rows: rows as Row[], at: 0 } : null;
  },
  save: (owner: string, rows: Row[]) => writeJson(keyOf(owner), rows),
});

export const RECAPS_OF_MONTHS: List<Meeting> = {
  name: 'recaps of months',
  read(id, token, part = '') {
    const [date_from = '', date_to = ''] = part.split('/');
    return getMeetings(id, { date_from, date_to, limit: 500, light: true }, token);
  },
  event: 'workspace:meetings:changed',
  kind: 'meeting',
  memory: lastOnes((id) => `qv_cal_recaps_${id}`),
};

/** They are the person's, in whatever workspace. */
export const OWN_POMODOROS = 'propios';

export const POMODOROS: List<LoggedPomodoroBlock> = {
  name: 'pomodoros of months',
  async read(_owner, token, part = '') {
    const [from, to] = part.split('/');
    const [start, end] = [`${from}T00:00:00`, `${to}T23:59:59`].map((at) => new Date(at).getTime());
    const blocks = await getPomodoroLog(start ?? 0, end ?? 0, token);
    if (!blocks) throw new Error('The log could not be read');
    return blocks;
  },
  memory: lastOnes(() => 'qv_cal_pomos'),
};
