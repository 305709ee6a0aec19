import { followArtifact } from '../artifacts/follow';
import { sql } from '../database/sql';
import type { Job } from '../jobRunner';

/** Looks whether the conversations that artifacts came from have brought new versions. */
export const followedArtifacts: Job = {
  name: 'followed-artifacts',
  minutes: 30,
  async run(services, _round, stopping) {
    const followed = await services.db.ids(
      sql`select id from artifacts where externo_seguir and externo_url is not null order by id`,
    );
    for (const id of followed) {
      if (stopping.aborted) return;
      await followArtifact(services, id, stopping).catch((error) =>
        console.error('[artifacts]', id, error),
      );
    }
  },
};
