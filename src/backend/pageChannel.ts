import type { RealtimeChannel } from '@supabase/supabase-js';
import { backendClient } from './client';
import { storedAccessToken } from './tokens';

/** One of those in this page who use a channel. */
export interface ChannelMember {
  hear(event: string, payload: unknown): void;
  /** The channel is open: from now on, or anew after a break. */
  onJoined?(isAgain: boolean): void;
  onLost?(): void;
}

/** What a member does on its channel. */
export interface ChannelSeat {
  /** Answers whether the backend took it. */
  say(event: string, payload: object): Promise<boolean>;
  /** The backend doesn't echo what this page says: to the others in it, it is said directly. */
  tellPage(event: string, payload: object): void;
  leave(): void;
}

/** The library has but one channel of each name: all who use it in this page share it. */
interface PageChannel {
  members: Set<ChannelMember>;
  channel: Promise<RealtimeChannel>;
  isJoined: boolean;
  wasJoined: boolean;
  closing?: ReturnType<typeof setTimeout>;
}

/** So long an empty channel stays open, for whoever comes back. */
const LINGER = 30_000;

const channels = new Map<string, PageChannel>();

/** A channel must be gone before the next of the same name is made. */
let leaving: Promise<unknown> = Promise.resolve();

export function enterChannel(name: string, member: ChannelMember): ChannelSeat {
  const page = channels.get(name) ?? open(name);
  clearTimeout(page.closing);
  page.members.add(member);
  if (page.isJoined) queueMicrotask(() => page.members.has(member) && member.onJoined?.(false));
  return {
    async say(event, payload) {
      const channel = await page.channel;
      return (await channel.send({ type: 'broadcast', event, payload })) === 'ok';
    },
    tellPage(event, payload) {
      for (const other of page.members) if (other !== member) other.hear(event, payload);
    },
    leave() {
      page.members.delete(member);
      if (page.members.size > 0) return;
      clearTimeout(page.closing);
      page.closing = setTimeout(() => close(name, page), LINGER);
    },
  };
}

function open(name: string): PageChannel {
  const page: PageChannel = {
    members: new Set(),
    channel: leaving.then(() => join(name, page)),
    isJoined: false,
    wasJoined: false,
  };
  page.channel.catch((error) => console.warn(`[realtime] ${name}:`, error));
  channels.set(name, page);
  return page;
}

function close(name: string, page: PageChannel) {
  channels.delete(name);
  const remove = async () => (await backendClient()).removeChannel(await page.channel);
  leaving = leaving.then(remove).catch(() => {});
}

async function join(name: string, page: PageChannel): Promise<RealtimeChannel> {
  const client = await backendClient();
  const token = storedAccessToken();
  if (token) await client.realtime.setAuth(token);
  const config = { broadcast: { self: false, ack: true }, private: true };
  const channel = client.channel(name, { config });
  channel.on('broadcast', { event: '*' }, ({ event, payload }) => {
    for (const member of page.members) member.hear(event, payload);
  });
  // After a break the library joins again by itself, and says so.
  channel.subscribe((status) => {
    const isJoined = status === 'SUBSCRIBED';
    if (isJoined === page.isJoined) return;
    const isAgain = page.wasJoined;
    page.isJoined = isJoined;
    page.wasJoined ||= isJoined;
    for (const member of page.members) {
      if (isJoined) member.onJoined?.(isAgain);
      else member.onLost?.();
    }
  });
  return channel;
}
