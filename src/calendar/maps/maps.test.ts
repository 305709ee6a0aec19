/*
 * Checks how events, tasks, recaps, Pomodoro stretches and other workspaces are laid out by day.
 * The builders event and task give small valid records of which a test changes only what matters
 * to it. The helper linked runs the steps in the order they depend on: events by day, then the
 * scheduled tasks, then what an event says and which tasks stand alone. Many expectations rest on
 * 2027-03-01 being a Monday.
 */
import { expect, test } from 'vitest';
import type { CalendarEvent } from '../../records/calendar/event';
import type { EventRecurrence } from '../../records/calendar/series';
import type { ScreenTask } from '../../records/task';
import { loadedSpan, mondayOf, shownSpan } from '../days';
import { eventsByDate } from './events';
import { ghostByDate } from './ghosts';
import { pomosByDate, recapOf, recapsByDate } from './marks';
import { linkedTaskState, scheduledTasks, tasksByDate, tasksWithTime, undatedTasks } from './tasks';

/**
 * end_date comes after the spread and follows start_date unless it is given, so a test that moves
 * the start doesn't leave an event that ends before it begins.
 */
const event = (fields: Partial<CalendarEvent>): CalendarEvent => ({
  id: '1',
  title: 'Reunión',
  start_date: '2027-03-01',
  all_day: false,
  start_time: '10:00',
  end_time: '11:00',
  ...fields,
  end_date: fields.end_date ?? fields.start_date ?? '2027-03-01',
});

/**
 * Repeats on Mondays: with byweekday [0], a series from 2027-03-01 is expected again on
 * 2027-03-08.
 */
const weekly: EventRecurrence = {
  ...({ type: 'weekly', interval: 1, byweekday: [0], monthly_mode: 'dom' } as const),
  monthly_ordinal: 1,
  monthly_weekday: 0,
  count: null,
  until: null,
  exdates: [],
};

const MARCH = ['2027-03-01', '2027-03-31'] as const;
const byDate = (events: CalendarEvent[], hidden = new Set<string>(), local = true) =>
  eventsByDate(events, ...MARCH, hidden, local);

test('reads four months around the one that is shown, and lays out more', () => {
  // A January is used so that both spans cross into the year before. The loaded one begins a month
  // earlier and the shown one two.
  expect(loadedSpan('2025-01-01')).toEqual({ from: '2024-12-01', to: '2025-03-31' });
  expect(shownSpan('2025-01-01')).toEqual({ from: '2024-11-01', to: '2025-05-31' });
  // A Monday, a Sunday and a day before 1970, where timestamps are negative.
  expect(['2027-03-01', '2027-03-07', '1969-12-31'].map(mondayOf)).toEqual([
    ...['2027-03-01', '2027-03-01', '1969-12-29'],
  ]);
});

test('an event over midnight has its part of each day, and hidden calendars none', () => {
  // 23:00 is minute 1380, so the first day has 1380 to 1440 and the next 0 to 60. The second event
  // is missing because its collection 7 is hidden.
  const night = event({ start_time: '23:00', end_time: '01:00' });
  const days = byDate([night, event({ id: '2', collection_id: '7' })], new Set(['7']));
  expect([...days].map(([day, [part]]) => [day, part?._from, part?._to])).toEqual([
    ['2027-03-01', 1380, 1440],
    ['2027-03-02', 0, 60],
  ]);
  // An event without a collection depends on the flag for local events, not on the hidden set.
  expect(byDate([night], new Set(), false).size).toBe(0);
});

const task = (fields: Partial<ScreenTask>): ScreenTask => ({
  id: 5,
  title: 'Preparar',
  status: 'pending',
  due_date: '2027-03-08',
  ...fields,
});
/**
 * The link holds the id as text while the task has the number 5, so lookups have to go through
 * String.
 */
const link = { event_tasks: [{ task_id: '5' }] };
const OF_MARCH_1 = { due_date: '2027-03-01' };
/**
 * Noon of the task's default due date: an event from 10:00 to 11:00 on that day is already over.
 */
const NOON = { today: '2027-03-08', minutes: 12 * 60 };

/** What an event says of its task on a day, and whether the task stands on its own somewhere. */
function linked(events: CalendarEvent[], tasks: ScreenTask[], day: string, now = NOON) {
  const days = byDate(events);
  const byId = new Map(tasks.map((each) => [String(each.id), each]));
  const scheduled = scheduledTasks(days, byId, now);
  const [first] = days.get(day) ?? [];
  // state is undefined where the day has no event at all, and null where its event doesn't show
  // the task.
  return {
    state: first && linkedTaskState(first, byId, scheduled, now),
    alone: [...tasksByDate(tasks, scheduled, now.today).keys()],
  };
}

// In each case the event shows the task, so alone stays empty. The event over midnight ends on
// 2027-03-09 at 01:00, which is after noon of the 8th, and so its task isn't late yet.
test.each<[string, Partial<CalendarEvent>, Partial<ScreenTask>, string, object]>([
  [
    'shows in its event',
    link,
    OF_MARCH_1,
    '2027-03-01',
    { pending: [task(OF_MARCH_1)], overdue: true },
  ],
  [
    'of a series shows on the day on which it is due',
    { ...link, recurrence: weekly },
    {},
    '2027-03-08',
    { pending: [task({})], overdue: true },
  ],
  [
    'is late only when an event over midnight has ended',
    { ...link, start_date: '2027-03-08', start_time: '23:00', end_time: '01:00' },
    {},
    '2027-03-08',
    { overdue: false },
  ],
  ['closed', link, { status: 'completed' }, '2027-03-01', { resolved: true, overdue: false }],
])('a linked task %s', (_, fields, of, day, state) => {
  expect(linked([event(fields)], [task(of)], day)).toMatchObject({ state, alone: [] });
});

test('a linked task stands on its own day where no event shows it', () => {
  const series = event({ ...link, recurrence: weekly });
  // 2027-03-10 is a Wednesday. The series has no repetition on it, so no block takes the task.
  const due = task({ due_date: '2027-03-10' });
  expect(linked([series], [due], '2027-03-08').alone).toEqual(['2027-03-10']);
  expect(linked([], [due], '2027-03-08').alone).toEqual(['2027-03-10']);
});

// The blocks are on the 1st and the 3rd. On February 28 both are to come and the earlier wins; on
// March 2 only the later is left. On March 5 both are over: a task due on the 8th returns to its
// own day while both events still name it, but one due on the 3rd, or done, stays with the last
// block.
test.each<[string, string, Partial<ScreenTask>, string[], { alone: string[]; free: boolean }]>([
  ['the first of its blocks', '28', {}, ['01'], { alone: [], free: false }],
  ['the one that is still to come', '02', {}, ['03'], { alone: [], free: false }],
  ['its later deadline', '05', {}, ['01', '03'], { alone: ['2027-03-08'], free: true }],
  ['the last one', '05', { due_date: '2027-03-03' }, ['03'], { alone: [], free: true }],
  ['the last one, done', '05', { status: 'completed' }, ['03'], { alone: [], free: true }],
])('a task of two events shows in %s', (_, day, fields, shown, { alone, free }) => {
  const now = { today: `2027-${day === '28' ? '02' : '03'}-${day}`, minutes: 12 * 60 };
  // The later event is listed first, so that the order of the input can't produce the right answer
  // by chance.
  const events = [event({ ...link, id: '2', start_date: '2027-03-03' }), event(link)];
  const tasks = [task(fields)];
  const showing = ['01', '03'].filter(
    (each) => linked(events, tasks, `2027-03-${each}`, now).state,
  );
  expect(showing).toEqual(shown);
  expect(linked(events, tasks, '2027-03-01', now).alone).toEqual(alone);
  // free means that no block is still to come or under way.
  expect(tasksWithTime(events, new Map([['5', task(fields)]]), now).size === 0).toBe(free);
});

test('undated tasks have the day of their urgency, or wait for one', () => {
  const tasks = (['esta_semana', 'proxima_semana', 'sin_fecha'] as const).map((urgency, id) =>
    task({ id, due_date: null, urgency }),
  );
  // Today is a Wednesday. This week stands for its Monday, the 8th, and next week for the 15th;
  // the task without a date or urgency has no day.
  const days = tasksByDate(tasks, new Map(), '2027-03-10');
  expect([...days.keys()]).toEqual(['2027-03-08', '2027-03-15']);
  const ghost = { ...task({ id: 'ghost-1', due_date: null }), ghost: true };
  // The provisional task is passed first and has to come out last.
  expect(undatedTasks([ghost, ...tasks]).map(({ id }) => id)).toEqual([2, 'ghost-1']);
});

test('recaps have a length by their words, and a lane of their own where they overlap', () => {
  const recap = (id: number, time: string, letters: number) => ({
    id,
    name: '',
    workspace_id: 'a',
    date: '2027-03-01',
    created_at: `2027-03-01T${time}:00`,
    transcription_length: letters,
  });
  // At 850 letters a minute, 12,750 give 15 minutes, 4250 give 5, raised to 10, and 340,000 give
  // 400, cut to 180. The 30 letters are too few to count and give 15. The first recap holds lane 0
  // until 10:20, so the one at 10:10 needs lane 1 and the one at 10:25 finds lane 0 free again.
  const recaps = [
    ...[recap(1, '10:00', 12_750), recap(2, '10:10', 30), recap(3, '10:25', 4250)],
    recap(4, '15:00', 340_000),
  ];
  const markers = recapsByDate(recaps).get('2027-03-01') ?? [];
  expect(markers.map(({ durMin, lane }) => [durMin, lane])).toEqual([
    ...[
      [15, 0],
      [15, 1],
      [10, 0],
      [180, 0],
    ],
  ]);
});

test('a series has the recap of its day, and a plain event its own wherever it is moved', () => {
  const recap = { id: 7, name: '', workspace_id: 'a', event_id: 1, date: '2027-03-01' };
  const on = (day: string, recurrence: EventRecurrence | null) =>
    recapOf({ id: '1', recurrence, _occDate: day }, [recap]);
  // The recap was made on the 1st, so the repetition of the 8th has none, though both belong to
  // the same event.
  expect([on('2027-03-01', weekly), on('2027-03-08', weekly)]).toEqual([7, null]);
  expect(on('2027-03-08', null)).toBe(7);
});

test('a stretch of work says how long it was, without its pause', () => {
  // Without an offset the time is read as local, so the hours in the title are the same in every
  // time zone.
  const at = (time: string) => new Date(`2027-03-01T${time}:00`).getTime();
  // 25 minutes less a pause of 120,000 ms, or 2 minutes, leave 23. The break among the blocks
  // gives no mark.
  const block = { id: 1, inicio: at('10:00'), fin: at('10:25'), pausaMs: 120_000 };
  const blocks = [
    { ...block, fase: 'foco', completado: false } as const,
    { ...block, fase: 'descanso', completado: true } as const,
  ];
  expect(pomosByDate(blocks).get('2027-03-01')).toMatchObject([
    { titulo: 'Foco 23 min · 10:00–10:25 · 2 min en pausa · cortado antes de tiempo' },
  ]);
});

test('another workspace takes time by the days of its events, but not with what is shown here, too', () => {
  // The event over two whole days appears on both. The one with the external id is left out
  // because the own workspace has it too.
  const theirs = [
    event({ id: '8', end_date: '2027-03-02', all_day: true }),
    event({ id: '9', external_id: 'uid' }),
  ];
  const other = { wsId: 'b', wsName: 'Otro', events: theirs, tasks: [task({})] };
  const span = { from: MARCH[0], to: MARCH[1], today: '2027-03-01' };
  const days = ghostByDate([other], [event({ external_id: 'uid' })], span);
  expect([...days].map(([day, items]) => [day, items.map(({ id }) => id)])).toEqual([
    ...[
      ['2027-03-01', ['8']],
      ['2027-03-02', ['8']],
      ['2027-03-08', ['5']],
    ],
  ]);
});
