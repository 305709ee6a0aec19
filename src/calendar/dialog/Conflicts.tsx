/*
 * Reads the person's busy times around the event's start and lists those that `busyConflicts`
 * finds against the form. The form is compared as it stands, unsaved changes included, and nothing
 * is rendered where there is no conflict.
 */
import { useQuery } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { useMemo } from 'react';
import { listBusyTimes } from '../../backend/calls/calendar';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { BusyEvent, CalendarEvent } from '../../records/calendar/event';
import { addDays } from '../../records/days';
import { useCalendarHost } from '../contexts';
import { busyConflicts, conflictText } from './conflicts';
import styles from './Dialog.module.css';
import type { EventForm } from './useForm';

/**
 * The heading still counts them all: with seven conflicts it says 7, above five lines and an
 * ellipsis.
 */
const SHOWN = 5;
/**
 * One shared array, so that the memo below isn't recomputed at each render while there is no
 * answer yet.
 */
const NONE: BusyEvent[] = [];

interface ConflictsProps {
  form: EventForm;
  event: CalendarEvent | null;
}

/** What the person has at the same time, in any of their workspaces. It never keeps them from saving. */
export function Conflicts({ form, event }: ConflictsProps) {
  const { workspaceId } = useCalendarHost();
  const { getToken } = useAuth();
  const { startDate, endDate, startTime, endTime, allDay, recurrence } = form;
  // For a start on 2027-03-01 this runs from 2027-02-22 to 2027-05-15. Both ends are in the query
  // key, so another start day reads again, while another hour only compares again.
  const [from, to] = [addDays(startDate, -7), addDays(startDate, 75)];
  const { data: busy = NONE } = useQuery({
    queryKey: ['busy times', from, to],
    queryFn: () => listBusyTimes(from, to, getToken()),
    staleTime: 0,
  });
  const conflicts = useMemo(
    () =>
      busyConflicts(
        {
          start_date: startDate,
          end_date: endDate,
          all_day: allDay,
          recurrence,
          start_time: startTime,
          end_time: endTime,
        },
        busy,
        { ignorarId: event?.id ?? null, external: event?.external_id ?? null },
        { from, to },
      ),
    [startDate, endDate, allDay, recurrence, startTime, endTime, busy, event, from, to],
  );
  if (conflicts.length === 0) return null;
  return (
    <div className={styles.conflicts} role="status">
      <b>
        <TriangleAlert size={13} aria-hidden="true" />
        {conflicts.length === 1
          ? traducir('Ya tenés algo en ese horario')
          : traducir('Se pisa con {{n}} cosas que ya tenés agendadas', { n: conflicts.length })}
      </b>
      <ul>
        {conflicts.slice(0, SHOWN).map((conflict) => (
          <li key={`${conflict.id} ${conflict.fecha} ${conflict.part.start}`}>
            {conflictText(conflict, { tr: traducir, workspaceId })}
          </li>
        ))}
        {conflicts.length > SHOWN && <li>…</li>}
      </ul>
    </div>
  );
}
