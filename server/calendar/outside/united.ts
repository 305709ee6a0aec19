import type { EventAttendee } from '../../../src/records/calendar/event';
import { joinedDescription } from '../../tasks/changes';
import type { SharedFields, WrittenFields } from './remote';

type Guests = readonly EventAttendee[] | null | undefined;

/** Whether the event has to be read there first. */
export const isShared = ({ description, attendees }: WrittenFields): boolean =>
  description !== undefined || attendees !== undefined;

/** A change for an event that may say something else by now: what others wrote there since stays. */
export function unitedWith<Fields extends WrittenFields>(
  now: SharedFields,
  fields: Fields,
): Fields {
  const { before = now, description, attendees } = fields;
  return {
    ...fields,
    ...(description !== undefined && {
      description: joinedDescription(before.description, now.description, description),
    }),
    ...(attendees !== undefined && {
      attendees: joinedGuests(before.attendees, now.attendees, attendees),
    }),
  };
}

export const isGuest =
  (email: string) =>
  (guest: { email: string }): boolean =>
    guest.email.toLowerCase() === email.toLowerCase();

function joinedGuests(before: Guests, now: Guests, mine: Guests): EventAttendee[] {
  const isIn = (guests: Guests, { email }: EventAttendee) => guests?.some(isGuest(email)) ?? false;
  const staying = now?.filter((guest) => isIn(mine, guest) || !isIn(before, guest)) ?? [];
  const added = mine?.filter((guest) => !isIn(before, guest) && !isIn(now, guest)) ?? [];
  return [...staying, ...added];
}
