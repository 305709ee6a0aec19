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
  /** Where the service can, it tells the server by `mark` that it has taken the text. */
  say(settings: Settings, account: string, text: string, mark?: string): Promise<Receipt>;
  /** Where `say` reaches nobody who wrote nothing for a day: the other way, if there is one. */
  sayLate?(settings: Settings, account: string, text: string): Promise<Receipt> | null;
}

/** Under which the service may yet say that a text never arrived; null where it can't. */
export type Receipt = string | null;

export interface Chat {
  channel: MessagingChannel;
  account: string;
}

/** What the bot answered. */
export interface Said extends Chat {
  text: string;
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

/** Either chat takes a little more. */
const LONGEST = 4000;

/** A text as chats take it: not too long, whole signs alone, and still with the link that it ends with. */
export function sayable(text: string, longest = LONGEST): string {
  const [end = ''] = /(?:\s\S{1,500})?$/.exec(text) ?? [];
  const short = text.length > longest ? `${text.slice(0, longest - end.length - 1)}…${end}` : text;
  return short.replace(/\p{Surrogate}/gu, '');
}
