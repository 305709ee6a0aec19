import { type List, rememberedRows } from '../../backend/lists';
import { getPomodoroLog } from '../../backend/pomodoro';
import type { LoggedPomodoroBlock } from '../../records/pomodoro';

/** They are the person's, in whatever workspace. */
export const OWN_POMODOROS = 'propios';

/** Read by some months, each a part such as "2027-02-01/2027-05-31". */
export const POMODOROS: List<LoggedPomodoroBlock> = {
  name: 'pomodoros of months',
  async read(_owner, token, part = '') {
    const [from, to] = part.split('/');
    const [start, end] = [`${from}T00:00:00`, `${to}T23:59:59`].map((at) => new Date(at).getTime());
    const blocks = await getPomodoroLog(start ?? 0, end ?? 0, token);
    if (!blocks) throw new Error('The log could not be read');
    return blocks;
  },
  memory: rememberedRows(() => 'qv_cal_pomos'),
};
