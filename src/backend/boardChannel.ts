import type { RealtimeChannel } from '@supabase/supabase-js';
import type { Token } from './calls/request';
import { backendClient } from './client';

/** How long a message waits for its channel before it is sent all the same. */
const PATIENCE = 2_500;

/** A channel that everybody on this page shares: the library has but one of each name. */
type Board = { channel: Promise<RealtimeChannel>; users: number; listeners: Set<() => void> };

const boards = new Map<string, Board>();

/** A channel must be gone before the next of the same name is made. */
let leaving: Promise<unknown> = Promise.resolve();

/** Tells whoever else looks at a shared board that its tasks changed. Nobody learns whether it went out. */
export async function broadcastBoardChange(boardId: string, token?: Token): Promise<void> {
  const board = enter(boardId, token);
  try {
    const channel = await board.channel;
    await channel.send({ type: 'broadcast', event: 'cambio', payload: { at: Date.now() } });
  } catch {
    // They see the change with their next reload.
  } finally {
    setTimeout(() => leave(boardId, board));
  }
}

/** Calls back when somebody else changed a task of a shared board. Returns the function that stops. */
export function onBoardChange(boardId: string, token: Token, callback: () => void): () => void {
  const board = enter(boardId, token);
  board.listeners.add(callback);
  return () => {
    board.listeners.delete(callback);
    leave(boardId, board);
  };
}

function enter(boardId: string, token: Token): Board {
  const board = boards.get(boardId) ?? open(boardId, token);
  board.users += 1;
  return board;
}

function leave(boardId: string, board: Board) {
  board.users -= 1;
  if (board.users > 0) return;
  boards.delete(boardId);
  const remove = async () => (await backendClient()).removeChannel(await board.channel);
  leaving = leaving.then(remove).catch(() => {});
}

function open(boardId: string, token: Token): Board {
  const listeners = new Set<() => void>();
  const hear = () => {
    for (const callback of listeners) callback();
  };
  const board = { channel: leaving.then(() => join(boardId, token, hear)), users: 0, listeners };
  board.channel.catch(() => {});
  boards.set(boardId, board);
  return board;
}

async function join(boardId: string, token: Token, hear: () => void): Promise<RealtimeChannel> {
  const client = await backendClient();
  if (token) await client.realtime.setAuth(token);
  const config = { broadcast: { self: false }, private: true };
  const channel = client.channel(`board-${boardId}`, { config });
  channel.on('broadcast', { event: 'cambio' }, hear);
  await new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, PATIENCE);
    channel.subscribe((status) => {
      if (status !== 'SUBSCRIBED' && status !== 'CHANNEL_ERROR') return;
      clearTimeout(timer);
      resolve();
    });
  });
  return channel;
}
