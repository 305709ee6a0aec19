import { useQueryClient } from '@tanstack/react-query';
import { useEffectEvent, useMemo } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import {
  createCalendarEvent,
  declineCalendarEvent,
  deleteCalendarEvent,
  type FirstAttempt,
  linkEventTask,
  splitCalendarEvent,
  updateCalendarEvent,
} from '../../backend/calls/calendar';
import { changeRows, EVENTS, rowsKey } from '../../backend/lists';
import { isSameId, makeHere, newIdHere } from '../../backend/madeHere';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { useArchivar } from '../../items/move/useArchivar';
import type { EntidadElegida } from '../../items/move/useElegirDestino';
import type { CalendarEvent, EventChanges, NewEvent } from '../../records/calendar/event';
import { firstRepetition, type Scope } from '../../records/calendar/series';
import type { RelatedEntities, ScreenTask } from '../../records/task';
import { type Alcance, entidadesAlNacer } from '../../taskPieces/scope';
import { useTaskActions } from '../../tasks/elsewhere';
import { avisar, cambioOptimista, mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import type { Occurrence, OpenedEvent } from '../maps/events';
import { attemptAfter, failedAttempt } from './attempts';
import {
  anew,
  changesOf,
  type EventEdition,
  esSerieLocal,
  movedSeries,
  movedWhole,
  type PendingEventChange,
  repetitionGiven,
  withChanges,
  withoutOccurrence,
} from './changes';
import { conEntidad } from './entities';

export interface EventActions {
  /**
   * Answers whether the event exists. A task that it is made for is then due on its day at the earliest. `first` is what
   * failed before, here and below.
   */
  crearEvento: (record: NewEvent, task?: ScreenTask, first?: FirstAttempt) => Promise<boolean>;
  /** The same where nobody typed anything: who asked tells what came of it. */
  scheduleTaskEvent: (record: NewEvent, task: ScreenTask) => Promise<boolean>;
  /** Of what is given only what differs from the event as it was opened. */
  guardarEvento: (
    opened: CalendarEvent,
    record: EventEdition,
    first?: FirstAttempt,
  ) => Promise<boolean>;
  /** The task is done during the event. */
  attachTaskToEvent: (event: Occurrence, task: ScreenTask) => Promise<void>;
  detachTaskFromEvent: (eventId: string, taskId: string) => Promise<void>;
  /** `repetition` is the name of the one that it is about. */
  handleEventDelete: (event: CalendarEvent, scope?: Scope, repetition?: string) => Promise<void>;
  handleEventDecline: (event: CalendarEvent) => Promise<boolean>;
  asociarEventoAEntidad: (event: CalendarEvent, entity: EntidadElegida) => Promise<void>;
  confirmarCambio: (change: PendingEventChange, first?: FirstAttempt) => Promise<void>;
}

interface Options {
  workspaceId: string;
  /** What is made inside of it is about it. */
  alcance: Alcance | null;
  /** Ticks the calendar where somebody puts something into one that they don't see; null is the workspace's own. */
  mostrarCalendario: (id: string | null) => void;
  /** What was typed opens again where it couldn't be saved. */
  onUnsaved: (unsaved: UnsavedEvent) => void;
}

export type UnsavedEvent = { first: FirstAttempt | undefined } & (
  | { event: CalendarEvent; record: EventEdition }
  | { event: null; record: NewEvent; task: ScreenTask | undefined }
);

const GUARDANDO = { _guardando: true };

/** Every change shows at once and tells of its own failure. They stay the same whatever happens. */
export function useEventActions(options: Options): EventActions {
  const { workspaceId, alcance, mostrarCalendario, onUnsaved } = options;
  const client = useQueryClient();
  const { getToken } = useAuth();
  const { archivar } = useArchivar();
  const { ponerFecha } = useTaskActions();
  const giveBack = useEffectEvent(onUnsaved);
  const showCalendar = useEffectEvent(mostrarCalendario);
  const withScope = useEffectEvent((links: RelatedEntities) => entidadesAlNacer(alcance, links));

  return useMemo(() => {
    type Edit = (event: CalendarEvent) => readonly CalendarEvent[];
    const change = <Saved>(id: string, edit: Edit, save: (id: string) => Promise<Saved>) => {
      const apply = (rows: CalendarEvent[]) =>
        rows.flatMap((event) => (isSameId(event.id, id) ? edit(event) : event));
      return changeRows(client, EVENTS, workspaceId, {
        apply,
        save: () => save(id),
        settle: (rows) => rows.map(({ _guardando, ...event }) => event),
      });
    };
    const tell = (warning: string | undefined) => warning && avisar(traducir(warning));

    /** A deadline stays where its block lies before it. A series holds only what is due on the very day. */
    const fitDueDay = (task: ScreenTask, day: string, { recurrence }: EventChanges) => {
      const due = task.due_date?.slice(0, 10);
      if (due !== day && (!due || due < day || recurrence)) void ponerFecha(task, day);
    };

    async function create(given: NewEvent, task?: ScreenTask, attempt = attemptAfter(undefined)) {
      const record = { ...given, related_entities: withScope(given.related_entities ?? {}) };
      showCalendar(record.collection_id ?? null);
      const id = newIdHere();
      const send = async () => {
        const linked = task ? { task_id: String(task.id) } : {};
        const fields = { ...record, ...linked, ...attempt };
        const reply = await createCalendarEvent(workspaceId, fields, getToken());
        if (!reply.data) throw new Error('No event in the answer');
        return { id: reply.data.id, event: reply.data, warning: reply.warning };
      };
      const creation = makeHere(id, send);
      const event = newEvent(id, record, task);
      const result = await cambioOptimista({
        guardar: () =>
          changeRows(client, EVENTS, workspaceId, {
            apply: (rows) => [...rows, event],
            save: () => creation,
            settle: (rows, saved) => rows.map((row) => (row.id === id ? saved.event : row)),
          }),
        error: traducir('No se pudo crear el evento.'),
      });
      if (!result.ok) return result;
      tell(result.resultado.warning);
      if (task) fitDueDay(task, firstRepetition(record) ?? record.start_date, record);
      return result;
    }

    const crearEvento: EventActions['crearEvento'] = async (record, task, first) => {
      const attempt = attemptAfter(first);
      const result = await create(record, task, attempt);
      if (!result.ok) {
        const failed = failedAttempt(attempt, record.collection_id, result.error);
        giveBack({ event: null, record, task, first: failed });
      }
      return result.ok;
    };

    const guardarEvento: EventActions['guardarEvento'] = (opened, record, first) =>
      save(opened, changesOf(opened, record), { typed: record, first });

    /** What was typed opens again where it couldn't be saved, for a new event where somebody has deleted that one. */
    const giveEditionBack = (
      event: OpenedEvent,
      record: EventEdition,
      { error }: { error: unknown },
      first?: FirstAttempt,
    ) => {
      const gone = error instanceof ServerFunctionError ? error.code : undefined;
      const isAlone = gone === 'repeticion_borrada';
      giveBack(
        isAlone || gone === 'evento_borrado'
          ? { event: null, record: anew(event, record, isAlone), task: undefined, first }
          : { event, record, first },
      );
    };

    interface Saving {
      /** Null where an event was dragged. */
      typed: EventEdition | null;
      first?: FirstAttempt | undefined;
      /** What was changed, as it was seen. */
      repetition?: ReturnType<typeof repetitionGiven>;
    }

    async function save(
      opened: OpenedEvent,
      given: EventEdition,
      { typed, first, repetition }: Saving,
    ) {
      const { description_base: before = opened.description, ...changes } = given;
      if (Object.keys(changes).length === 0) return true;
      const { move_to_collection_id: calendar } = changes;
      if (calendar !== undefined) showCalendar(calendar);
      const attempt = attemptAfter(first);
      const base = {
        ...attempt,
        ...('description' in changes && { description_base: before ?? '' }),
        ...('attendees' in changes && { attendees_base: opened.attendees ?? [] }),
      };
      const result = await cambioOptimista({
        guardar: () =>
          change(
            opened.id,
            (event) => [{ ...withChanges(event, changes), ...GUARDANDO }],
            (id) => updateCalendarEvent(id, { ...changes, ...repetition, ...base }, getToken()),
          ),
        error: traducir('No se pudo guardar el evento.'),
      });
      if (result.ok) tell(result.resultado.warning);
      else if (typed) {
        giveEditionBack(opened, typed, result, failedAttempt(attempt, calendar, result.error));
      }
      return result.ok;
    }

    return {
      crearEvento,
      scheduleTaskEvent: async (record, task) => (await create(record, task)).ok,
      guardarEvento,
      async attachTaskToEvent(event, task) {
        const taskId = String(task.id);
        fitDueDay(task, event._occDate, event);
        const { ok } = await cambioOptimista({
          guardar: () =>
            change(
              event.id,
              ({ event_tasks: tasks = [], ...rest }) => {
                const others = tasks.filter(({ task_id: id }) => id !== taskId);
                return [{ ...rest, event_tasks: [...others, { task_id: taskId }] }];
              },
              (id) => linkEventTask(id, taskId, 'attach', getToken()),
            ),
          error: traducir('No se pudo asociar la tarea al evento.'),
        });
        if (!ok) return;
        avisar(traducir('«{{t}}» se hace durante «{{e}}»', { t: task.title, e: event.title }));
      },
      async detachTaskFromEvent(eventId, taskId) {
        await cambioOptimista({
          guardar: () =>
            change(
              eventId,
              ({ event_tasks: tasks = [], ...rest }) => [
                { ...rest, event_tasks: tasks.filter(({ task_id: id }) => id !== taskId) },
              ],
              (id) => linkEventTask(id, taskId, 'detach', getToken()),
            ),
          error: traducir('No se pudo sacar la tarea del evento'),
        });
      },
      async handleEventDelete({ id: eventId }, scope = 'all', repetition = '') {
        await cambioOptimista({
          guardar: () =>
            change(
              eventId,
              (event) => {
                const left = withoutOccurrence(event, scope, repetition);
                return left ? [left] : [];
              },
              (id) => deleteCalendarEvent(id, { scope, day: repetition || null }, getToken()),
            ),
          error: traducir('No se pudo eliminar el evento'),
        });
      },
      async handleEventDecline(event) {
        try {
          const { removed } = await declineCalendarEvent(event, getToken());
          void client.invalidateQueries({ queryKey: rowsKey(EVENTS, workspaceId) });
          avisar(
            removed
              ? traducir('Rechazaste la invitación y el evento salió de tu calendario')
              : traducir('Rechazaste la invitación: quien organiza ya lo sabe'),
          );
          return true;
        } catch (error) {
          mostrarError(textoDeError(error, traducir('No se pudo mandar la respuesta')));
          return false;
        }
      },
      async asociarEventoAEntidad(event, entidad) {
        const related = conEntidad(event.related_entities, entidad);
        if (!related) return;
        await cambioOptimista({
          guardar: () =>
            change(
              event.id,
              (now) => {
                const entities = conEntidad(now.related_entities, entidad);
                return [entities ? { ...now, related_entities: entities } : now];
              },
              (id) =>
                archivar(
                  { tipo: 'evento', id, workspace_id: workspaceId, titulo: event.title },
                  entidad,
                ),
            ),
          error: traducir('No se pudo mover el evento.'),
        });
      },
      async confirmarCambio(moved, first) {
        const { ev, modo, alcance, antes, ahora, otros = {} } = moved;
        const typed = moved.otros ? { ...otros, ...ahora } : null;
        const hasNewDay = antes.start_date !== ahora.start_date;
        if (!esSerieLocal(ev)) {
          const saving = { typed, first, repetition: repetitionGiven(moved) };
          const isSaved = await save(ev, movedWhole(moved), saving);
          if (isSaved && ev.recurrence && hasNewDay) avisar(NOTICE.all());
          return;
        }
        const { move_to_collection_id: calendar, ...fields } = otros;
        const own = alcance === 'all' ? null : newIdHere();
        const result = await cambioOptimista({
          guardar: () =>
            change(
              ev.id,
              (event) => {
                const series = movedSeries({ ...moved, ev: { ...ev, ...event } });
                const { stays, others } = series;
                const isApart = own !== null && (stays ?? others) !== null;
                const there = { ...series.moved, ...GUARDANDO, id: isApart ? own : event.id };
                const beside = others && {
                  ...others,
                  ...GUARDANDO,
                  id: stays ? `${own} others` : event.id,
                };
                return [stays, beside, there].filter((each) => each !== null);
              },
              (id) => {
                const { start_date: to_day, ...when } = ahora;
                const from = { from_day: ev._repetition, seen_day: antes.start_date };
                const to = { scope: alcance, ...from, to_day, ...when };
                const base = 'description' in fields && { description_base: ev.description };
                const split = () =>
                  splitCalendarEvent(id, { ...to, ...base, ...fields }, getToken());
                return own ? makeHere(own, split) : split();
              },
            ),
          error: traducir('No se pudo guardar el evento.'),
        });
        if (!result.ok) {
          if (typed) giveEditionBack(ev, typed, result);
          return;
        }
        const isMoved = modo !== 'repetir' && (alcance !== 'all' || hasNewDay);
        if (isMoved) avisar(NOTICE[alcance]());
        if (calendar === undefined) return;
        const there = { ...movedSeries(moved).moved, id: result.resultado.id };
        await guardarEvento(there, { move_to_collection_id: calendar });
      },
    };
  }, [workspaceId, client, getToken, archivar, ponerFecha]);
}

/** As it shows until the server has answered. */
const newEvent = (id: string, record: NewEvent, task: ScreenTask | undefined): CalendarEvent => ({
  id,
  title: record.title,
  start_date: record.start_date,
  end_date: record.end_date || record.start_date,
  all_day: record.all_day === true || !record.start_time,
  start_time: record.start_time ?? null,
  end_time: record.end_time ?? null,
  recurrence: record.recurrence ?? null,
  related_entities: record.related_entities ?? {},
  collection_id: record.collection_id ?? null,
  event_tasks: task ? [{ task_id: String(task.id) }] : [],
  ...GUARDANDO,
});

const NOTICE: Record<Scope, () => string> = {
  this: () => traducir('Se movió sólo esta repetición'),
  future: () => traducir('Se movió esta repetición y las siguientes'),
  all: () => traducir('Se movió la serie entera de eventos'),
};
