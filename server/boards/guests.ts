import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { announceChange, type PublicCall } from '../frame';
import { guestsWith } from '../sharing/received';
import { tellGuests } from './following';
import { type Board, boardOf, namedOn } from './stored';

/** People and teams from outside that were given boards of a workspace, by the entities that their boards ask for. */
export async function guestsOfEntities(
  db: Database,
  workspaceId: string,
): Promise<Map<number, string[]>> {
  const boards = await db.many<Pick<Board, 'definition'> & { guests: string[] }>(sql`
    select definition, ${guestsWith(sql`board_id = boards.id`, workspaceId)} as guests
    from boards
    where workspace_id = ${workspaceId} and exists (select from shares where board_id = boards.id)`);
  const found = new Map<number, Set<string>>();
  for (const { definition, guests } of boards) {
    if (guests.length === 0) continue;
    for (const id of namedOn({ definition })) {
      found.set(id, new Set([...(found.get(id) ?? []), ...guests]));
    }
  }
  return new Map([...found].map(([id, guests]) => [id, [...guests]]));
}

/** Somebody has a board now, or no longer: its guests hear of it, and the atlas, which tells whose tasks they see. */
export async function tellOfGuests(
  { db, services, afterCommit }: Pick<PublicCall<unknown>, 'db' | 'services' | 'afterCommit'>,
  boardId: string,
): Promise<void> {
  const board = await boardOf(db, boardId);
  afterCommit(() => {
    tellGuests(services.channels, boardId);
    announceChange(services, board.workspace_id, 'knowledge_entities', 'UPDATE', namedOn(board));
  });
}
