import type { MessagingChannel } from '../../src/records/messaging';
import type { Channel } from './channel';
import { telegram } from './telegram';
import { whatsapp } from './whatsapp';

export const CHANNELS: Record<MessagingChannel, Channel> = { whatsapp, telegram };
