import { dayPartsOf, type RepeatingEvent } from '../../records/calendar/series';
import { COLOR_MARCA } from '../../ui/colours';
import type { CalendarEvent } from './types';

/** The events of a day that are not in a hidden calendar: first those that take all day. */
export function eventosDelDia<Evento extends CalendarEvent>(
  eventos: readonly Evento[] | null | undefined,
  dia: string,
  { ocultas }: { ocultas?: ReadonlySet<CalendarEvent['collection_id']> } = {},
): Evento[] {
  if (!Array.isArray(eventos) || !dia) return [];
  return eventos
    .filter((evento: Evento) => !ocultas?.has(evento.collection_id))
    .filter(({ start_date = '', ...evento }) => tieneParte({ ...evento, start_date }, dia))
    .sort((a: Evento, b: Evento) => orden(a).localeCompare(orden(b)));
}

const tieneParte = (evento: RepeatingEvent, dia: string) => dayPartsOf(evento, dia, dia).length > 0;

const orden = ({ all_day, start_time }: CalendarEvent) => (all_day ? '' : start_time || '99');

/** An event shows in the colour of its calendar; without a calendar, in the one that all share. */
export function colorDeEvento(
  { color, coleccion }: { color?: unknown; coleccion?: string | number | null },
  coloresPorColeccion: Readonly<Record<string, string | undefined>> = {},
  porDefecto = COLOR_MARCA,
): string {
  if (coleccion === null || coleccion === undefined) return porDefecto;
  const own = typeof color === 'string' && color.startsWith('#') ? color : porDefecto;
  return coloresPorColeccion[coleccion] || own;
}
