import type { CalendarEvent } from '../../records/calendar/event';
import { listCalendarEvents } from '../calls/calendar';
import { rememberedRows } from './memory';
import { comparedTexts, type List } from './rows';

/** The events of a workspace between two days: the part is "2027-02-01/2027-05-31". */
export const EVENTS: List<CalendarEvent> = {
  name: 'events',
  read(id, token, part = '') {
    const [from = '', to = ''] = part.split('/');
    return listCalendarEvents(id, from, to, false, token);
  },
  readSome(id, token, ids, part = '') {
    const [from = '', to = ''] = part.split('/');
    return listCalendarEvents(id, from, to, false, token, ids);
  },
  inOrder: (one, other) =>
    comparedTexts(beginningOf(one), beginningOf(other)) || Number(one.id) - Number(other.id),
  event: 'workspace:events:changed',
  // Whatever was shown last is a good beginning for the days around it.
  memory: rememberedRows((id) => `qv_cal_events_${id}`),
};

const beginningOf = ({ start_date, start_time }: CalendarEvent) =>
  `${start_date} ${start_time ?? ''}`;

export const partOf = ({ from, to }: { from: string; to: string }) => `${from}/${to}`;
