import { sql } from '../database/sql';
import type { Job } from '../jobRunner';

/** Forgets answers that no page waits for any more. */
export const answeredRequests: Job = {
  name: 'answered requests',
  minutes: 60,
  run: ({ db }) =>
    db.run(sql`delete from answered_requests where answered_at < now() - interval '1 day'`),
};
