import type { NextMeeting } from '../entities/projectStatus/facts';
import type { CalendarEvent } from '../records/calendar/event';
import { dayPartsOf } from '../records/calendar/series';
import { addDays } from '../records/days';
import { aHora } from '../records/durations';
import type { EntradaDelPanel, PanelDeProyectos } from '../records/projectPanel';
import { entidadesDeTarea } from '../records/taskRelations';
import { armarAlcance } from '../taskPieces/scope';

/** What is under way counts, what is over doesn't. */
export function nextMeeting(
  entry: EntradaDelPanel,
  panel: PanelDeProyectos,
  events: readonly CalendarEvent[],
  { today, now }: { today: string; now: Date },
): NextMeeting | null {
  const { pasaEvento, pasaEntidades } = armarAlcance(entry, panel);
  const isOfEntry = (event: CalendarEvent) =>
    pasaEvento(event.title) || pasaEntidades([...entidadesDeTarea(event)]);
  const minutes = now.getHours() * 60 + now.getMinutes();
  const [next] = events
    .filter((event) => !event.all_day && !event.cancelled && isOfEntry(event))
    .flatMap((event) =>
      dayPartsOf(event, today, addDays(today, 30))
        .filter(({ day, end }) => day > today || end > minutes)
        .map(({ day, start }) => ({ fecha: day, hora: aHora(start), titulo: event.title })),
    )
    .sort((a, b) => `${a.fecha} ${a.hora}`.localeCompare(`${b.fecha} ${b.hora}`));
  return next ?? null;
}
