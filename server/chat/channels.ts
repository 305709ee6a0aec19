import type { MessagingChannel } from '../../src/records/messaging';
import type { Settings } from '../settings';
import type { Channel, Chat } from './channel';
import { telegram } from './telegram';

/** WhatsApp has no bot here. */
const whatsapp: Channel = { ...telegram, title: 'WhatsApp', bot: () => null };

export const CHANNELS: Record<MessagingChannel, Channel> = { whatsapp, telegram };

/** Each takes a little more. */
const LONGEST = 4000;

export function say(settings: Settings, { channel, account }: Chat, text: string) {
  const short = text.length > LONGEST ? `${text.slice(0, LONGEST)}…` : text;
  // Neither takes half of an emoji.
  return CHANNELS[channel].say(settings, account, short.replace(/\p{Surrogate}/gu, ''));
}
