import type { CalendarEvent } from '../../records/calendar/event';
import { COLOR_MARCA } from '../../ui/colours';
import { colorDeEvento } from '../agenda/eventos';

/** The colours that an event can have of its own, by the names under which they are stored. */
export const EVENT_PALETTE: Readonly<Record<string, string>> = {
  blue: COLOR_MARCA,
  indigo: '#0070F9',
  purple: '#9951FF',
  pink: '#ec4899',
  red: '#ef4444',
  orange: '#f97316',
  yellow: '#eab308',
  green: '#22c55e',
  teal: '#14b8a6',
  gray: '#6b7280',
};

/** Of its calendar, else its own one. The workspace's events all have the same. */
export function eventColorOf(
  { color, collection_id }: Pick<CalendarEvent, 'color' | 'collection_id'>,
  ofCollections: Readonly<Record<string, string>>,
  ofEvents: string,
): string {
  const own = color?.startsWith('#') ? color : (EVENT_PALETTE[color ?? ''] ?? COLOR_MARCA);
  return colorDeEvento({ color: own, coleccion: collection_id ?? null }, ofCollections, ofEvents);
}
