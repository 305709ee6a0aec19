import { dueAlerts, type EventAlert } from '../calendar/alerts';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';
import { localTime } from '../localTime';
import { reach } from '../reaching/reach';

/** After a longer stop of the server an alert only confuses. */
const OLDEST_MS = 15 * 60_000;

/** Tells people of the events that are about to begin. */
export const eventAlerts: Job = {
  name: 'event-alerts',
  minutes: 1,
  async run(services) {
    const { since, now } = await services.db.transaction(takeSpan);
    const alerts = await dueAlerts(services.db, { after: Math.max(since, now - OLDEST_MS), now });
    await Promise.all(
      alerts.map((alert) =>
        reach(services, alert.person.user_id, newsOf(alert)).catch((error) =>
          console.error('[event-alerts]', error),
        ),
      ),
    );
  },
};

/** Each round goes on where the last one ended: nobody is told twice, and nothing is left out. */
async function takeSpan(db: Database): Promise<{ since: number; now: number }> {
  const { since } = await db.one<{ since: string }>(
    sql`select until as since from told_events for update`,
  );
  const { now } = await db.one<{ now: string }>(
    sql`update told_events set until = clock_timestamp() returning until as now`,
  );
  return { since: Date.parse(since), now: Date.parse(now) };
}

const newsOf = ({ event, person, begins }: EventAlert) => ({
  kind: 'calendar_event' as const,
  say: (language: string) => ({
    title: event.title,
    body: new Intl.DateTimeFormat(language === 'en' ? 'en' : 'es-AR', {
      weekday: 'long',
      day: 'numeric',
      month: 'long',
      timeZone: person.zone,
      ...(!event.all_day && { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' }),
    }).format(begins),
  }),
  query: `tab=calendar&date=${localTime(new Date(begins), person.zone).day}&ws=${event.workspace_id}`,
  // A letter before every meeting is only for those who chose to be told.
  withoutMail: event.alerts === null && person.calendar_alerts === null,
});
