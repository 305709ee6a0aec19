import type { Visit } from '../frame';
import { clockTime, localTime, zoneOf } from '../localTime';

/** The day that it is for the person. */
export const todayOf = async ({ services, user }: Visit): Promise<string> =>
  localTime(new Date(), await zoneOf(services.db, user.id)).day;

/** Tells moments as the person's clocks show them. */
export async function clockOf({ services, user }: Visit): Promise<(moment: string) => string> {
  const zone = await zoneOf(services.db, user.id);
  return (moment) => clockTime(new Date(moment), zone);
}
