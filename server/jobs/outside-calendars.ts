import { syncCalendars } from '../calendar/outside/sync';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';

/** People whose calendars are read at the same time. */
const AT_ONCE = 4;

/** Reads connected calendars while no page is open, so that people hear in time of what begins. */
export const outsideCalendars: Job = {
  name: 'outside-calendars',
  minutes: 15,
  async run(services, _round, stopping) {
    const people = await services.db.many<{ workspaceId: string; userId: string }>(sql`
      select distinct workspace_id as "workspaceId", user_id as "userId"
      from calendar_accounts where status = 'active'`);
    const work = async () => {
      for (let next = people.pop(); next && !stopping.aborted; next = people.pop()) {
        await syncCalendars(services, next);
      }
    };
    await Promise.all(Array.from({ length: AT_ONCE }, work));
  },
};
