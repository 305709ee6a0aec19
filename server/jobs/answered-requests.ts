import { sql } from '../database/sql';
import type { Job } from '../jobRunner';

/**
 * Forgets answers that no page waits for any more. A computer that was asleep asks again on the next
 * morning; long texts aren't kept twice for that.
 */
export const answeredRequests: Job = {
  name: 'answered requests',
  minutes: 60,
  run: ({ db }) =>
    db.run(sql`
      delete from answered_requests
      where answered_at < now() - interval '1 day'
        or (answered_at < now() - interval '1 hour' and pg_column_size(reply) > 8000)`),
};
