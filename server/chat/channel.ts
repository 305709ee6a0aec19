import type { MessagingChannel } from '../../src/records/messaging';
import type { Settings } from '../settings';

/** What both chats are asked for. */
export interface Channel {
  /** As people know it. */
  title: string;
  /** This server's bot, as the service counts it; null where there is none. */
  bot(settings: Settings): string | null;
  /** How people find the bot there. */
  handle(settings: Settings): Promise<string>;
  /** Opens a chat with the bot. */
  link(handle: string): string;
  say(settings: Settings, account: string, text: string): Promise<unknown>;
}

export interface Chat {
  channel: MessagingChannel;
  account: string;
}

/** What somebody wrote to the bot. */
export interface Written extends Chat {
  /** Unique in its channel: what comes twice is answered once. */
  id: string;
  /** Whose chat it is, for people to see. */
  name: string;
  /** Null where the chat doesn't tell. */
  language: string | null;
  /** Null for pictures, voices and the like. */
  text: string | null;
  written_at: string;
}
