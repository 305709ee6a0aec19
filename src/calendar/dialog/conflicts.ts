import { escribirFecha, type traducir as Traducir } from '../../i18n';
import type { BusyEvent, CalendarEvent } from '../../records/calendar/event';
import { type DayPart, dayPartsOf, type RepeatingEvent } from '../../records/calendar/series';
import { aHora } from '../planner/minutes';

/** Time that is taken already. */
export interface BusyConflict {
  id: string;
  /** The day of the clash. */
  fecha: string;
  event: BusyEvent;
  part: DayPart;
}

interface Ignored {
  /** The event itself, which may stand in several workspaces where it is of a connected calendar. */
  ignorarId: string | null;
  external?: CalendarEvent['external_id'];
}

/** What an event would meet between two days. Whole days take no hours. */
export function busyConflicts(
  range: RepeatingEvent,
  busy: readonly BusyEvent[],
  { ignorarId, external }: Ignored,
  { from, to }: { from: string; to: string },
): BusyConflict[] {
  if (range.all_day) return [];
  const wanted = new Map<string, DayPart[]>();
  for (const part of dayPartsOf(range, from, to)) {
    wanted.set(part.day, [...(wanted.get(part.day) ?? []), part]);
  }
  const others = busy.filter(
    ({ id, all_day, external_id: other }) =>
      !all_day && id !== ignorarId && !(external && other === external),
  );
  // The same event of a connected calendar may stand in several workspaces.
  const different = new Map(others.map((event) => [event.external_id ?? event.id, event]));
  return [...different.values()]
    .flatMap((event) =>
      dayPartsOf(event, from, to)
        .filter((part) =>
          wanted.get(part.day)?.some(({ start, end }) => part.start < end && start < part.end),
        )
        .map((part) => ({ id: event.id, fecha: part.day, event, part })),
    )
    .sort((a, b) => a.fecha.localeCompare(b.fecha) || a.part.start - b.part.start);
}

/** "lun 1 mar, 10:00–11:00 · Reunión (Otro workspace)" */
export function conflictText(
  { fecha, event, part }: BusyConflict,
  { tr, workspaceId }: { tr: typeof Traducir; workspaceId: string | null },
): string {
  const day = escribirFecha(fecha, { weekday: 'short', day: 'numeric', month: 'short' });
  const title = event.title || tr('Evento');
  const where = event.workspace_id === workspaceId ? '' : ` (${event.workspace_name})`;
  return `${day}, ${aHora(part.start)}–${aHora(part.end)} · ${title}${where}`;
}
