import { addDays } from '../../src/records/days';
import { picoDeEnergia } from '../../src/records/energyPeak';
import type { Meeting } from '../../src/records/meeting';
import type { PlannerPrefs } from '../../src/records/profile';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { localTime } from '../localTime';
import { spokenSentences } from '../recaps/transcript';

/** Whom a report is about, and by whose clock. */
export interface Subject {
  id: string;
  timezone: string | null;
  planner: PlannerPrefs | null;
}

/** How somebody took part in the meetings of some days. */
export interface Figures {
  meetings: number;
  /** Of all that was said, in percent. */
  share: number;
  /** In each meeting, on average. */
  questions: number;
  /** Meetings that began when they concentrate best; null where nobody knows when that is. */
  atPeak: number | null;
  tasks: { title: string; is_done: boolean; is_late: boolean }[];
  /** Their own words. */
  said: string;
}

type Heard = Pick<Meeting, 'id' | 'date' | 'transcription' | 'duration_minutes'>;

const MOST_MEETINGS = 60;
const MOST_SAID = 30_000;

/** The days up to one, counted back from it. */
export async function figuresOf(
  db: Database,
  { id: userId, timezone, planner }: Subject,
  to: string,
  days: number,
): Promise<Figures> {
  // "Yo" in a transcript is whoever recorded it.
  const meetings = await db.many<Heard>(sql`
    select id, date, transcription, duration_minutes from meetings
    where created_by = ${userId} and con_mi_voz and deleted_at is null
      and date >= ${addDays(to, 1 - days)}::date and date < ${to}::date + 1
      and workspace_id in (select workspace_id from workspace_members where user_id = ${userId})
    order by date desc limit ${MOST_MEETINGS}`);
  const sentences = meetings.flatMap((meeting) => spokenSentences(meeting));
  const own = sentences.filter(({ speaker }) => speaker === 'Yo').map(({ text }) => text);
  const all = sentences.map(({ text }) => text);
  const count = meetings.length;
  return {
    meetings: count,
    share: Math.round((100 * wordsIn(own)) / Math.max(1, wordsIn(all))),
    questions: Math.round(own.filter((text) => text.endsWith('?')).length / Math.max(1, count)),
    atPeak: planner?.configurada
      ? meetings.filter(({ date }) => isAtPeak(date, timezone, planner)).length
      : null,
    tasks: await db.many(sql`
      select title, status = 'completed' as is_done,
        status in ('pending', 'wip') and coalesce(due_date < ${to}::date, false) as is_late
      from tasks join knowledge_entities person on person.id = assignee_entity_id
      where source_meeting_id = any(${meetings.map(({ id }) => id)}::bigint[])
        and self_of = ${userId} and tasks.deleted_at is null and status <> 'cancelled'
      order by due_date nulls last, tasks.id`),
    said: own.join('\n').slice(0, MOST_SAID),
  };
}

const wordsIn = (texts: readonly string[]): number =>
  texts.reduce((sum, text) => sum + text.split(/\s+/).length, 0);

function isAtPeak(date: string, timezone: string | null, planner: PlannerPrefs): boolean {
  const [start, end] = picoDeEnergia(planner);
  const minute = localTime(new Date(date), timezone).hour * 60;
  return minute >= start && minute < end;
}
