import type { Token } from './calls/request';
import { enterChannel } from './pageChannel';

/** How long a message waits for its channel before it is sent all the same. */
const PATIENCE = 2_500;

const nameOf = (boardId: string) => `board-${boardId}`;

/** Tells whoever else looks at a shared board that its tasks changed. Nobody learns whether it went out. */
export async function broadcastBoardChange(boardId: string, token?: Token): Promise<void> {
  const seat = enterChannel(nameOf(boardId), { hear() {} }, { token, linger: 0 });
  await seat.joined(PATIENCE);
  // They see the change with their next reload where it doesn't arrive.
  await seat.say('cambio', { at: Date.now() }).catch(() => {});
  seat.leave();
}

/** Calls back when somebody else changed a task of a shared board. Returns the function that stops. */
export function onBoardChange(boardId: string, token: Token, callback: () => void): () => void {
  return enterChannel(nameOf(boardId), { hear: callback }, { token, linger: 0 }).leave;
}
