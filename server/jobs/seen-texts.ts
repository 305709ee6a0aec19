import { sql } from '../database/sql';
import type { Job } from '../jobRunner';

/** Whoever writes a text back later than that has it compared with the one that is stored. */
export const seenTexts: Job = {
  name: 'seen texts',
  minutes: 60,
  run: ({ db }) => db.run(sql`delete from seen_texts where seen_at < now() - interval '1 day'`),
};
