import { SENT_AGAIN_DAYS } from '../../src/records/sentAgain';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';
import { shortened } from '../once';

/**
 * Shortens answers that no page waits for any more to the id of what was made. A computer that was asleep asks
 * again on the next morning; long texts aren't kept twice for that. That it was done is known for longer.
 */
export const answeredRequests: Job = {
  name: 'answered requests',
  minutes: 60,
  async run({ db }) {
    await db.run(sql`
      update answered_requests set reply = ${shortened(sql`reply`)}
      where (answered_at < now() - interval '1 day' and pg_column_size(reply) > 120)
        or (answered_at < now() - interval '1 hour' and pg_column_size(reply) > 8000)`);
    // A device may be a little behind.
    await db.run(sql`
      delete from answered_requests
      where answered_at < now() - make_interval(days => ${SENT_AGAIN_DAYS + 1})`);
  },
};
