import { sql } from '../database/sql';
import { requireDiskLeft } from '../diskRoom';
import { refuse } from '../refusal';
import type { Services } from '../services';

/** What a quota counts together: all of a workspace, or what one person keeps outside of any. */
export interface Space {
  workspaceId: string | null;
  owner: string;
}

/** How many bytes still fit; refuses where the asked ones don't. */
export async function requireRoom(
  { db, settings }: Pick<Services, 'db' | 'settings'>,
  { workspaceId, owner }: Space,
  asked: number,
): Promise<number> {
  await requireDiskLeft(settings.dataDir, asked);
  const { used } = await db.one<{ used: number }>(sql`
    select coalesce(sum(size), 0) as used from stored_objects
    where ${workspaceId ? sql`workspace_id = ${workspaceId}` : sql`workspace_id is null and owner = ${owner}`}`);
  const room = settings.storageQuotaMb * 1024 * 1024 - used;
  return asked > room ? refuseFull() : room;
}

export function refuseFull(): never {
  return refuse(429, 'No queda espacio para ese archivo: borrá alguno y probá de nuevo.');
}
