import { traducir } from '../../i18n';
import type { CalendarEvent } from '../../records/calendar/event';
import type { CalendarCollection } from '../data/useCollections';
import { endOf, type Occurrence } from '../maps/events';

type Collections = readonly CalendarCollection[];

export const calendarOf = (
  { collection_id: id }: Pick<CalendarEvent, 'collection_id'>,
  collections: Collections,
): CalendarCollection | undefined => (id ? collections.find((each) => each.id === id) : undefined);

/** Why an event can't be changed here; null where it can. */
export function readOnlyReason(
  event: CalendarEvent,
  { collections, mayWrite }: { collections: Collections; mayWrite: boolean },
): string | null {
  const { cancelled, organizer, collection_id } = event;
  if (cancelled) return traducir('Se canceló: queda tachada para que sepas que no va.');
  if (organizer && !organizer.self) {
    const who = organizer.name || organizer.email || traducir('otra persona');
    return traducir(
      'Lo organiza {{who}}: acá se ve, pero se cambia en el calendario de quien lo creó.',
      { who },
    );
  }
  if (!collection_id && !mayWrite) {
    return traducir('Tu rol en este workspace no alcanza para hacer eso.');
  }
  const calendar = calendarOf(event, collections);
  if (calendar?.can_write !== false) return null;
  return traducir(
    '«{{name}}» es un calendario compartido de sólo lectura: no tenés permiso para editarlo.',
    { name: calendar.name },
  );
}

/** An invitation that the person may turn down. */
export function puedeRechazar(event: CalendarEvent, collections: Collections): boolean {
  const calendar = calendarOf(event, collections);
  const isInvitation = Boolean(event.external_id) && event.organizer?.self === false;
  return (
    isInvitation && !event.cancelled && calendar?.can_write === true && calendar.provider !== 'ical'
  );
}

/** What the person has answered to an invitation. */
export function miRespuesta(event: CalendarEvent, collections: Collections): string | null {
  const own = calendarOf(event, collections)?.account_email?.toLowerCase();
  const mine = own && event.attendees?.find(({ email }) => email.toLowerCase() === own);
  return mine ? mine.status : null;
}

/** Whether the pointer can move an event: it has an hour, is known to the server, and ends on its day. */
export function canMoveEvent(event: Occurrence, isReadOnly: boolean): boolean {
  if (isReadOnly || event.all_day || event.id.startsWith('tmp-')) return false;
  return event._to > event._from && endOf(event, event._occDate).day === event._occDate;
}
