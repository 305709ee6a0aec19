import type { CalendarEvent } from '../../records/calendar/event';
import { type RepeatingEvent, takesPlace } from '../../records/calendar/series';
import { COLOR_MARCA } from '../../ui/colours';

/** What the agenda of a day reads of an event. */
export interface EventoDeAgenda
  extends RepeatingEvent,
    Partial<Pick<CalendarEvent, 'title' | 'color' | 'collection_id'>> {
  id: string | number;
}

/**
 * The events of a day that are not in a hidden calendar: first those that take all day. A series has the hours of that
 * day, which may be others than those of its first time for a reader elsewhere.
 */
export function eventosDelDia<Evento extends EventoDeAgenda>(
  eventos: readonly Evento[] | null | undefined,
  dia: string,
  { ocultas }: { ocultas?: ReadonlySet<EventoDeAgenda['collection_id']> } = {},
): Evento[] {
  if (!eventos || !dia) return [];
  return eventos
    .filter((evento) => !ocultas?.has(evento.collection_id) && takesPlace(evento, dia, dia))
    .map((evento) => {
      const own = evento.days?.find((each) => takesPlace({ ...evento, days: [each] }, dia, dia));
      return own ? { ...evento, start_time: own.start_time, end_time: own.end_time } : evento;
    })
    .sort((a, b) => orden(a).localeCompare(orden(b)));
}

const orden = ({ all_day, start_time }: EventoDeAgenda) => (all_day ? '' : start_time || '99');

/** An event shows in the colour of its calendar, else in its own; without a calendar, in the one that all share. */
export function colorDeEvento(
  { color, coleccion }: { color?: string | null; coleccion?: string | number | null },
  coloresPorColeccion: Readonly<Record<string, string | undefined>> = {},
  porDefecto = COLOR_MARCA,
): string {
  if (coleccion === null || coleccion === undefined) return porDefecto;
  return coloresPorColeccion[coleccion] || (color?.startsWith('#') ? color : porDefecto);
}
