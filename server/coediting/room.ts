import { setTimeout as wait } from 'node:timers/promises';
import type { Channels } from '../realtime/channels';

const PATIENCE = 400;

/**
 * The state that somebody holds who has an item open right now, or null when nobody answers. Open
 * editors answer each other's question for the whole state, and the server asks just like them.
 */
export async function askEditors(channels: Channels, channel: string): Promise<Uint8Array | null> {
  let stop = () => {};
  const answer = new Promise<Uint8Array>((resolve) => {
    stop = channels.listen((heard, event, payload) => {
      if (heard !== channel || event !== 'sync-reply') return;
      const { u } = payload as { u?: unknown };
      if (typeof u === 'string') resolve(Buffer.from(u, 'base64'));
    });
  });
  channels.broadcast(channel, 'sync-request', {});
  const state = await Promise.race([answer, wait(PATIENCE, null)]);
  stop();
  return state;
}
