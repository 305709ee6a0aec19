import { sql } from '../database/sql';
import type { Job } from '../jobRunner';
import { removeDiscarded } from '../storage/cleaning';
import { removeUnshown } from '../storage/unlisted';

/** Files that were deleted while a text showed them go once no text does, not even one in the trash. */
export const unlistedFiles: Job = {
  name: 'unlisted files',
  minutes: 24 * 60,
  async run(services) {
    const found = await services.db.many<{ workspace_id: string; paths: string[] }>(sql`
      select workspace_id, array_agg(path) as paths from stored_objects
      where unlisted and workspace_id is not null group by workspace_id`);
    for (const { workspace_id, paths } of found) {
      await services.db.transaction((inside) => removeUnshown(inside, workspace_id, paths));
    }
    await removeDiscarded(services);
  },
};
