import type { RealtimeChannel } from '@supabase/supabase-js';
import { backendClient } from './client';
import { storedAccessToken } from './tokens';

/** One of those in this page who use a channel. */
export interface ChannelMember {
  hear(event: string, payload: unknown): void;
  /** The channel is open: from now on, or anew after a break. */
  onJoined?(isAgain: boolean): void;
  onLost?(): void;
  /** Hears who is there, each by what their page shows, and again with every change of it. */
  onPresence?(records: readonly object[]): void;
}

/** What a member does on its channel. */
export interface ChannelSeat {
  /** Answers whether the backend took it. */
  say(event: string, payload: object): Promise<boolean>;
  /** The backend doesn't echo what this page says: to the others in it, it is said directly. */
  tellPage(event: string, payload: object): void;
  /** Shows to everybody on the channel that this page is there, until it leaves. */
  show(record: object): void;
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

/** Names this page among those on a channel: two tabs of one person are two. */
export const PAGE_ID: string =
  globalThis.crypto?.randomUUID?.() ?? `s-${Math.random().toString(36).slice(2)}-${Date.now()}`;

/** So long an empty channel stays open, for whoever comes back. */
const LINGER = 30_000;

const channels = new Map<string, PageChannel>();

/** A channel must be gone before the next of the same name is made. */
let leaving: Promise<unknown> = Promise.resolve();

/** A channel shows who is there from its opening on, or never: all of its members want that, or none. */
export function enterChannel(name: string, member: ChannelMember): ChannelSeat {
  const page = channels.get(name) ?? open(name, Boolean(member.onPresence));
  clearTimeout(page.closing);
  page.members.add(member);
  if (page.isJoined) queueMicrotask(() => page.members.has(member) && member.onJoined?.(false));
  if (member.onPresence) {
    onChannel((channel) => page.members.has(member) && tellPresence(channel, [member]));
  }
  return {
    async say(event, payload) {
      const channel = await page.channel;
      return (await channel.send({ type: 'broadcast', event, payload })) === 'ok';
    },
    tellPage(event, payload) {
      for (const other of page.members) if (other !== member) other.hear(event, payload);
    },
    show(record) {
      onChannel((channel) => channel.track(record));
    },
    leave() {
      // The channel lingers, the person doesn't.
      if (member.onPresence && page.members.size === 1) onChannel((channel) => channel.untrack());
      page.members.delete(member);
      if (page.members.size > 0) return;
      clearTimeout(page.closing);
      page.closing = setTimeout(() => close(name, page), LINGER);
    },
  };

  /** Once it is there. That it can't be opened was said already. */
  function onChannel(act: (channel: RealtimeChannel) => unknown) {
    page.channel.then(act).catch(() => {});
  }
}

function tellPresence(channel: RealtimeChannel, members: Iterable<ChannelMember>) {
  const records = Object.values(channel.presenceState()).flat();
  for (const member of members) member.onPresence?.(records);
}

function open(name: string, withPresence: boolean): PageChannel {
  const page: PageChannel = {
    members: new Set(),
    channel: leaving.then(() => join(name, page, withPresence)),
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

async function join(
  name: string,
  page: PageChannel,
  withPresence: boolean,
): Promise<RealtimeChannel> {
  const client = await backendClient();
  const token = storedAccessToken();
  if (token) await client.realtime.setAuth(token);
  const config = {
    broadcast: { self: false, ack: true },
    private: true,
    ...(withPresence ? { presence: { key: PAGE_ID } } : {}),
  };
  const channel = client.channel(name, { config });
  channel.on('broadcast', { event: '*' }, ({ event, payload }) => {
    for (const member of page.members) member.hear(event, payload);
  });
  if (withPresence) {
    channel.on('presence', { event: 'sync' }, () => tellPresence(channel, page.members));
  }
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
