import { readClip } from '../clips/read';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';

/** Reads the clips that a server had no time for before it stopped. */
export const unreadClips: Job = {
  name: 'unread-clips',
  minutes: 10,
  async run(services, _round, signal) {
    const unread = await services.db.ids(sql`
      select id from web_clips
      where classified_at is null and deleted_at is null and created_at < now() - interval '10 minutes'
      order by id limit 100`);
    for (const id of unread) {
      if (signal.aborted) return;
      await readClip(services, id, signal).catch((error) => console.error('[clips]', id, error));
    }
  },
};
