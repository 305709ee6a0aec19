import { randomUUID } from 'node:crypto';
import type { Services } from '../services';

/** Says something to every open page of a person. The id tells the same news from other news. */
export function tell(services: Services, userId: string, event: string, fields: object): void {
  services.channels.broadcast(`user-notify-${userId}`, event, { id: randomUUID(), ...fields });
}
