import { sql } from '../database/sql';
import type { Channels } from '../realtime/channels';
import type { Services } from '../services';

const FEED = 'ws-cambios-';

/**
 * Tells the guests of shared boards that tasks changed in their owner's workspace: what the workspace
 * itself is told, they don't hear.
 */
export function followTasks({ db, channels, background }: Services): void {
  channels.listenHere((channel, _event, payload) => {
    if (!channel.startsWith(FEED) || (payload as { tabla: string }).tabla !== 'tasks') return;
    background.run('boards', async () => {
      const shared = await db.many<{ id: string }>(sql`
        select id from boards where workspace_id = ${channel.slice(FEED.length)}
          and exists (select from shares where board_id = boards.id)`);
      for (const { id } of shared) tellGuests(channels, id);
    });
  });
}

/** They read the board anew: something changed on it, or in what they may do there. */
export const tellGuests = (channels: Channels, boardId: string): void =>
  channels.broadcast(`board-${boardId}`, 'cambio', { at: Date.now() });
