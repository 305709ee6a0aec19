import type { Token } from '../backend/calls/request';
import { messagingLinkStatus } from '../backend/calls/workspaces';
import { freshCache } from '../backend/freshCache';
import { traducir } from '../i18n';
import type { MessagingChannel } from '../records/messaging';

type LinkedChannels = Record<MessagingChannel, boolean>;

const linked = freshCache<LinkedChannels>(60_000);

/** Which chat channels are linked to the user's account; none when that can't be found out. */
export async function estadoDeMensajeria(token?: Token): Promise<LinkedChannels> {
  try {
    return await linked.read('', async () => {
      const state = await messagingLinkStatus(token);
      return {
        whatsapp: state?.whatsapp?.linked === true,
        telegram: state?.telegram?.linked === true,
      };
    });
  } catch {
    return { whatsapp: false, telegram: false };
  }
}

/** How a reminder will arrive. */
export function textoDeCanalesDeAviso({ whatsapp, telegram }: LinkedChannels): string {
  if (!whatsapp && !telegram) {
    return traducir('Te avisamos con una notificación o por mail a esa hora');
  }
  const one = whatsapp ? 'WhatsApp' : 'Telegram';
  const canales = whatsapp && telegram ? traducir('WhatsApp y Telegram') : one;
  return traducir('Te avisamos por {{canales}} a esa hora', { canales });
}
