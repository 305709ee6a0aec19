import { z } from 'zod';
import { serverFunction } from '../frame';
import { refuse } from '../refusal';

const channel = z.enum(['whatsapp', 'telegram']);

/** No chat bot runs beside this server: both channels say so, and nothing can be linked. */
const notConfigured = {
  configured: false,
  linked: false,
  account: '',
  readAll: false,
  readWorkspaceIds: [],
};

export const messagingLink = serverFunction({
  name: 'messaging-link',
  input: z.discriminatedUnion('action', [
    z.object({ action: z.literal('status') }),
    z.object({ action: z.enum(['verify', 'set_workspace', 'unlink']), channel }),
  ]),
  run({ input }) {
    if (input.action !== 'status')
      refuse(503, 'Este canal todavía no está configurado en el servidor.');
    return { whatsapp: notConfigured, telegram: notConfigured };
  },
});
