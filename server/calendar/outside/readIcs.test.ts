/*
 * Builds small calendars out of lines of text and checks the events that are read from them:
 * zones, names, series, changed days and descriptions. The helpers nest: event wraps lines,
 * calendar joins events and zone definitions, and read hands over the text with one fixed reader.
 * Series are checked by the days they give, not by the form of their rule. The last test first
 * writes and changes a series, then reads it back.
 */
import { expect, test } from 'vitest';
import { repetitionsOf } from '../../../src/records/calendar/series';
import { inZone } from '../../../src/records/calendar/zones';
import { readIcs } from './readIcs';
import { changedIcs, newIcs } from './writeIcs';

/**
 * None of the lines below names New York, so a result in that zone shows that the reader's own
 * zone filled in.
 */
const READER = { person: 'ana', zone: 'America/New_York', addresses: ['ana@example.com'] };
const calendar = (...lines: string[]) =>
  ['BEGIN:VCALENDAR', ...lines, 'END:VCALENDAR'].join('\r\n');
const event = (...lines: string[]) => ['BEGIN:VEVENT', ...lines, 'END:VEVENT'];
const read = (text: string) => readIcs({ text }, READER).events;

const MADE_UP = [
  ...['BEGIN:VTIMEZONE', 'TZID:Customized Time Zone', 'BEGIN:STANDARD', 'DTSTART:16010101T030000'],
  ...['TZOFFSETFROM:+0200', 'TZOFFSETTO:+0100', 'RRULE:FREQ=YEARLY;BYDAY=-1SU;BYMONTH=10'],
  ...['END:STANDARD', 'BEGIN:DAYLIGHT', 'DTSTART:16010101T020000', 'TZOFFSETFROM:+0100'],
  ...[
    'TZOFFSETTO:+0200',
    'RRULE:FREQ=YEARLY;BYDAY=-1SU;BYMONTH=3',
    'END:DAYLIGHT',
    'END:VTIMEZONE',
  ],
];

// A final Z stays UTC and isn't moved to the reader's zone. The path in front of Europe/Madrid is
// dropped, and the Windows name for Tokyo becomes Asia/Tokyo.
test.each([
  ['DTSTART:20270701T070000Z', '07:00 UTC'],
  ['DTSTART:20270701T090000', '09:00 America/New_York'],
  ['DTSTART;TZID=Europe/Madrid:20270701T090000', '09:00 Europe/Madrid'],
  ['DTSTART;TZID=/citadel/20211/Europe/Madrid:20270701T090000', '09:00 Europe/Madrid'],
  ['DTSTART;TZID=Tokyo Standard Time:20270701T090000', '09:00 Asia/Tokyo'],
])('%s is at %s', (start, expected) => {
  const [found] = read(calendar(...event('UID:a', start)));
  expect(`${found?.start_time} ${found?.time_zone}`).toBe(expected);
});

test('a zone that a program made up is one whose clocks show the same', () => {
  const start = 'DTSTART;TZID=Customized Time Zone:20270701T090000';
  const [found] = read(calendar(...MADE_UP, ...event('UID:a', start)));
  const clock = new Intl.DateTimeFormat('en', {
    timeZone: found?.time_zone ?? '',
    timeStyle: 'short',
    hourCycle: 'h23',
  });
  // 08:00 UTC plus one hour in January and 07:00 plus two in July both show 09:00; a fixed offset
  // would fail one of them. The zone's name is left open, since several fit.
  expect(
    ['2027-01-01T08:00Z', '2027-07-01T07:00Z'].map((at) => clock.format(new Date(at))),
  ).toEqual(['09:00', '09:00']);
});

/** The clocks of a zone that has no summer. */
const fixed = (name: string, ahead: string, since = '16010101') => [
  ...['BEGIN:VTIMEZONE', `TZID:${name}`, 'BEGIN:STANDARD', `DTSTART:${since}T000000`],
  ...[`TZOFFSETFROM:${ahead}`, `TZOFFSETTO:${ahead}`, 'END:STANDARD', 'END:VTIMEZONE'],
];

// The expected times are 09:00 on 1 July taken to UTC. IST gives 07:00 with the file's two hours
// and 03:30 with the usual five and a half, while Asia/Tokyo stays nine ahead, whatever the file
// says.
test.each([
  ['an abbreviation is what the file says', fixed('IST', '+0200'), 'IST', '07:00'],
  ['an abbreviation alone is the usual one', [], 'IST', '03:30'],
  ['a city is known better than to the file', fixed('Asia/Tokyo', '+0200'), 'Asia/Tokyo', '00:00'],
  ['clocks count before they are described', fixed('Mine', '-0300', '20270301'), 'Mine', '12:00'],
])('%s', (_, definition, zone, expected) => {
  const start = `DTSTART;TZID=${zone}:20270701T090000`;
  const [found] = read(calendar(...definition, ...event('UID:a', start)));
  const { start_date: day = '', start_time: time, time_zone } = found ?? {};
  expect(inZone({ day, time: time ?? '' }, time_zone ?? '', 'UTC').time).toBe(expected);
});

// All three start at the same moment without a UID, so only the summaries can keep their ids
// apart. The escaped semicolon makes the entity whole only after parsing, and an address in angle
// brackets is no tag.
test('events without a name stay apart, periods have their days, and descriptions no tags', () => {
  const start = 'DTSTART:20270301T090000Z';
  const found = read(
    calendar(
      ...event('SUMMARY:Una', start, 'RDATE;VALUE=PERIOD:20270303T090000Z/PT1H'),
      ...event(
        'SUMMARY:Otra',
        start,
        'DESCRIPTION:<b>Orden del día</b><br>Temas:<ul><li>Altas &amp\\; bajas</li></ul>',
      ),
      ...event('SUMMARY:Más', start, 'DESCRIPTION:Unirse <https://example.com/a>'),
    ),
  );
  expect(found.map(({ title, description }) => [title, description])).toEqual([
    ['Una', null],
    ['Otra', 'Orden del día\nTemas:\nAltas & bajas'],
    ['Más', 'Unirse <https://example.com/a>'],
  ]);
  expect(new Set(found.map(({ id }) => id)).size).toBe(3);
  expect(found[0]?.recurrence?.listed).toEqual(['2027-03-01', '2027-03-03']);
});

// 1 March 2027 is a Monday. The fortnightly rule ends one second before 09:00 in Madrid on the
// 29th, 07:00 UTC in summer time, so that day is out. The weekend rule counts 6, 7 and 13, and the
// start comes on top. In the last two cases only the start is left.
test.each([
  ['FREQ=WEEKLY;BYDAY=MO,WE', '01 03 08 10 15 17 22 24 29 31'],
  ['FREQ=WEEKLY;INTERVAL=2;UNTIL=20270329T065959Z', '01 15'],
  ['FREQ=MONTHLY;BYDAY=MO;BYSETPOS=1', '01'],
  ['FREQ=MONTHLY;BYMONTHDAY=1,-1', '01 31'],
  ['FREQ=DAILY;BYDAY=SA,SU;COUNT=3', '01 06 07 13'],
  ['FREQ=HOURLY', '01'],
  ['FREQ=DAILY;BYMONTH=2;BYMONTHDAY=30', '01'],
])('%s takes place on %s', (rule, days) => {
  const start = 'DTSTART;TZID=Europe/Madrid:20270301T090000';
  const [found] = read(calendar(...event('UID:a', start, `RRULE:${rule}`)));
  const named = found && repetitionsOf(found, '2027-03-01', '2027-03-31');
  expect(named?.map((day) => day.slice(8)).join(' ')).toBe(days);
});

test('one event that is broken takes no others along, nor do the changes of one series another', () => {
  const at = (day: string) => `DTSTART;TZID=Europe/Madrid:202703${day}T090000`;
  const text = calendar(
    ...event('UID:a', 'SUMMARY:Una', at('01'), 'RRULE:FREQ=WEEKLY'),
    ...event('UID:b', 'SUMMARY:Otra', at('01'), 'RRULE:FREQ=WEEKLY'),
    ...event('UID:b', 'SUMMARY:Movida', 'RECURRENCE-ID:20270308T080000Z', at('09')),
    ...event('UID:c', 'DTSTART:tomorrow'),
    // An invitation to one day of somebody else's series.
    ...event('UID:d', 'SUMMARY:Suelta', 'RECURRENCE-ID:20270308T080000Z', at('08')),
    ...event('UID:e', 'SUMMARY:Lar', ' ga', 'DESCRIPTION:uno', 'dos', at('10')),
  );
  const found = read(`\uFEFF${text}`);
  // The change in b stands for 08:00 UTC on the 8th, and keeps that day although it now takes
  // place on the 9th. The one in d finds no series here and stands alone.
  expect(found.map(({ title, series, repetition }) => [title, series, repetition])).toEqual([
    ['Una', null, null],
    ['Otra', null, null],
    ['Movida', 'b', '2027-03-08'],
    ['Suelta', null, null],
    ['Larga', null, null],
  ]);
  // The line dos has no property name, so its break belongs to the description.
  expect(found.at(-1)?.description).toBe('uno\ndos');
});

test('a series that moves takes its changed repetitions along, and keeps all that nobody touched', () => {
  const when = {
    start_date: '2027-03-01',
    end_date: '2027-03-01',
    all_day: false,
    start_time: '09:00',
    end_time: '10:00',
    time_zone: 'Europe/Madrid',
    recurrence: null,
    exdates: [],
    rule: 'RRULE:FREQ=WEEKLY',
  };
  const text = newIcs('a', { title: 'Serie', when }, 'ana@example.com').replace(
    'END:VCALENDAR',
    [
      ...event('UID:a', 'RECURRENCE-ID:20270308T080000Z', 'DTSTART:20270309T080000Z', 'X-OWN:1'),
      'END:VCALENDAR',
    ].join('\r\n'),
  );
  const later = { ...when, start_date: '2027-03-02', end_date: '2027-03-02', start_time: '08:00' };
  const moved = changedIcs(text, null, { when: later }, 'ana@example.com');
  expect(moved).toContain('X-OWN:1');
  // The day that the change stands for moves from the 8th to the 9th with the series, while its
  // own start still reads 08:00 on the 9th, in UTC.
  expect(read(moved)).toMatchObject([
    { title: 'Serie', start_date: '2027-03-02', start_time: '08:00', end_time: '10:00' },
    { series: 'a', repetition: '2027-03-09', start_date: '2027-03-09', start_time: '08:00' },
  ]);
});
