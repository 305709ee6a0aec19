import type { RealtimeChannel } from '@supabase/supabase-js';
import { newUuid } from '../platform/uuid';
import type { Token } from './calls/request';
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
  /** Resolves when the channel is open, at the latest after so many milliseconds. */
  joined(patience: number): Promise<void>;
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
export const sesionDePresencia = newUuid();

interface Options {
  /** In place of the stored one. */
  token?: Token;
  /** So long an empty channel stays open, for whoever comes back. */
  linger?: number;
}

const channels = new Map<string, PageChannel>();

/** A channel must be gone before the next of the same name is made. */
let leaving: Promise<unknown> = Promise.resolve();

/** A channel shows who is there from its opening on, or never: all of its members want that, or none. */
export function enterChannel(
  name: string,
  member: ChannelMember,
  { token, linger = 30_000 }: Options = {},
): ChannelSeat {
  const page = channels.get(name) ?? open(name, Boolean(member.onPresence), token);
  clearTimeout(page.closing);
  page.members.add(member);
  if (page.isJoined) queueMicrotask(() => page.members.has(member) && member.onJoined?.(false));
  if (member.onPresence) {
    onChannel((channel) => page.members.has(member) && tellPresence(channel, [member]));
  }
  return {
    joined: (patience) => whenJoined(page, patience),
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
      page.closing = setTimeout(() => close(name, page), linger);
    },
  };

  /** Once it is there. That it can't be opened was said already. */
  function onChannel(act: (channel: RealtimeChannel) => unknown) {
    page.channel.then(act).catch(() => {});
  }
}

async function whenJoined(page: PageChannel, patience: number): Promise<void> {
  if (page.isJoined) return;
  await new Promise<void>((resolve) => {
    const waiting: ChannelMember = {
      hear() {},
      onJoined: done,
    };
    function done() {
      page.members.delete(waiting);
      resolve();
    }
    page.members.add(waiting);
    setTimeout(done, patience);
  });
}

function tellPresence(channel: RealtimeChannel, members: Iterable<ChannelMember>) {
  const records = Object.values(channel.presenceState()).flat();
  for (const member of members) member.onPresence?.(records);
}

function open(name: string, withPresence: boolean, token: Token): PageChannel {
  const page: PageChannel = {
    members: new Set(),
    channel: leaving.then(() => join(name, page, withPresence, token)),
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
  given: Token,
): Promise<RealtimeChannel> {
  const client = await backendClient();
  const token = given || storedAccessToken();
  if (token) await client.realtime.setAuth(token);
  const config = {
    broadcast: { self: false, ack: true },
    private: true,
    ...(withPresence ? { presence: { key: sesionDePresencia } } : {}),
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
