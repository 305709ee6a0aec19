import { useLayoutEffect, useMemo, useState } from 'react';
import { traducir } from '../../../i18n';
import { addDays } from '../../../records/days';
import type { PlannerPrefs } from '../../../records/profile';
import { esProvisoria } from '../../../records/task';
import { useTaskActions } from '../../../tasks/elsewhere';
import { avisar, mostrarError } from '../../../ui/kit';
import type { CalendarData, CalendarPlace } from '../../contexts';
import { mondayOf, weekOf } from '../../days';
import type { EventActions } from '../../events/useEventActions';
import type { DragStore } from '../../gestures/dragState';
import type { LocalNow } from '../../maps/events';
import { tasksWithTime } from '../../maps/tasks';
import { computeDayZones, type DayZones } from '../dayZones';
import {
  computeWeekCapacity,
  type PlannerBlock,
  placeTasksOnWeek,
  type WeekCapacity,
} from '../placement';
import { diasLaborales } from '../preferences';
import { changesOf, usePlannerPrefs } from '../usePlannerPrefs';
import { useBusyWeek, withBlocks } from './busy';
import {
  bucketOf,
  eventOfBlock,
  NEW_SESSION,
  type PlannerSession,
  type PlannerStep,
  plannerOwner,
  tasksToPlace,
  withKnownTasks,
  withProposal,
} from './session';

export interface WeekPlanner {
  /** Null while the planner is closed. */
  session: PlannerSession | null;
  step: PlannerStep;
  /** The person's own, with what was changed since the planner opened. */
  prefs: PlannerPrefs;
  /** What the hours of a work day are good for. */
  zones: DayZones;
  /** It isn't known yet when the person works. */
  cargando: boolean;
  /** It is being found out what is taken. */
  placing: boolean;
  /** How full what is left of the week is. */
  capSemana: WeekCapacity;
  /** The tasks that have time in the calendar already. What wasn't done in it is offered again. */
  placedTaskIds: ReadonlySet<string>;
  /** The Monday after the week that is planned: what doesn't enter it waits until then. */
  proximaSemana: string;
  /** Where the blocks go; null is the workspace's own calendar. */
  collectionId: string | null;
  startPlanner: () => void;
  closePlanner: () => void;
  change: (edit: (session: PlannerSession) => PlannerSession) => void;
  changePrefs: (edit: (prefs: PlannerPrefs) => PlannerPrefs) => void;
  handleAutoPlace: () => Promise<void>;
  addProposal: (block: PlannerBlock) => void;
  handlePlannerApply: () => Promise<void>;
}

/** Nothing is proposed at 21:26. */
const STEP = 15;

function workDaysLeft(monday: string, prefs: PlannerPrefs, today = monday): string[] {
  const week = weekOf(monday);
  const workDays = diasLaborales(prefs).flatMap((index) => week[index] ?? []);
  return workDays.filter((day) => day >= today);
}

interface Options {
  workspaceId: string;
  data: CalendarData;
  place: CalendarPlace;
  now: LocalNow;
  events: EventActions;
  drag: DragStore;
}

/** Chooses what enters the shown week, and lays it into the hours that are free. */
export function useWeekPlanner(options: Options): WeekPlanner {
  const { workspaceId, data, place, now, events, drag } = options;
  const { taskById, collections } = data;
  const { calendarWeek, calView, setCalendarWeek } = place;
  const { ponerPlan } = useTaskActions();
  const { planner: own, guardar, cargando } = usePlannerPrefs();
  const [placing, setPlacing] = useState(false);
  const [open, setOpen] = useState<PlannerSession | null>(null);
  const session = useMemo(() => open && withKnownTasks(open, taskById), [open, taskById]);
  const { busy, read } = useBusyWeek({
    workspaceId,
    events: data.events,
    monday: calendarWeek,
    isWanted: calView === 'week',
  });

  const prefs = useMemo(() => ({ ...own, ...open?.cambios }), [own, open?.cambios]);
  const zones = useMemo(() => computeDayZones(prefs), [prefs]);
  const days = useMemo(() => {
    const left = workDaysLeft(calendarWeek, prefs, now.today);
    return left.length > 0 ? left : workDaysLeft(calendarWeek, prefs);
  }, [calendarWeek, prefs, now.today]);
  const step = open?.step ?? (prefs.configurada ? 'elegir' : 'jornada');
  // Nothing is planned for days whose hours are over: from a Friday evening on it is about the next week. What is
  // proposed by then stays in sight.
  const isPlanning = open?.proposals.length === 0 && !cargando && step !== 'jornada';
  const nextDay = now.minutes < zones.usableEnd ? now.today : addDays(now.today, 1);
  useLayoutEffect(() => {
    const isOver = (monday: string) => workDaysLeft(monday, prefs, nextDay).length === 0;
    if (!isPlanning || !isOver(calendarWeek)) return;
    const thisWeek = mondayOf(now.today);
    setCalendarWeek(isOver(thisWeek) ? addDays(thisWeek, 7) : thisWeek);
  }, [isPlanning, calendarWeek, setCalendarWeek, prefs, now.today, nextDay]);
  const capSemana = useMemo(
    () =>
      computeWeekCapacity({ days, zones, busyByDate: withBlocks(busy, session?.proposals ?? []) }),
    [days, zones, busy, session?.proposals],
  );
  const placedTaskIds = useMemo(
    () => tasksWithTime(data.events, taskById, now),
    [data.events, taskById, now],
  );
  // Other workspaces have other calendars, and one may have been disconnected since.
  const collectionId =
    collections.find(({ id, can_write }) => can_write && id === prefs.collectionId)?.id ?? null;

  const change: WeekPlanner['change'] = (edit) =>
    setOpen((before) => before && edit(withKnownTasks(before, taskById)));

  const closePlanner = () => {
    if (open && Object.keys(open.cambios).length > 0) guardar(open.cambios);
    setOpen(null);
    drag.set({ block: null, overDay: null, dropPreview: null });
  };

  async function handleAutoPlace() {
    if (!session) return;
    setPlacing(true);
    const busyNow = await read().catch(() => null);
    setPlacing(false);
    if (!busyNow) {
      mostrarError(traducir('No se pudo leer lo que ya tenés agendado. Probá de nuevo.'));
      return;
    }
    const { placed } = placeTasksOnWeek({
      tasks: tasksToPlace(session, taskById, placedTaskIds),
      days,
      zones,
      busyByDate: busyNow,
      soloLibres: prefs.soloLibres !== false,
      ahora: { day: now.today, minute: Math.ceil(now.minutes / STEP) * STEP },
    });
    change((before) => ({ ...before, proposals: placed }));
    const n = placed.filter(({ pisa }) => pisa).length;
    if (n === 1) avisar(traducir('1 bloque quedó encima de algo ya agendado'));
    if (n > 1) avisar(traducir('{{n}} bloques quedaron encima de algo ya agendado', { n }));
  }

  async function handlePlannerApply() {
    if (!session || session.applying || session.proposals.length === 0) return;
    change((before) => ({ ...before, applying: true }));
    const created = new Set<string>();
    for (const block of session.proposals) {
      const { taskId } = block;
      const task = taskById.get(taskId);
      if (!task || placedTaskIds.has(taskId)) continue;
      const owner = plannerOwner(session, task);
      const event = eventOfBlock(block, task, { owner, collectionId });
      if (!(await events.scheduleTaskEvent(event, task))) continue;
      created.add(taskId);
      if (esProvisoria(task)) continue;
      void ponerPlan(task, { owner, plan_bucket: bucketOf(session, taskId)?.key ?? null });
    }
    const left = session.proposals.filter(({ taskId }) => !created.has(taskId));
    const n = created.size;
    if (n > 0) {
      avisar(
        n === 1
          ? traducir('Semana planificada: 1 bloque en el calendario')
          : traducir('Semana planificada: {{n}} bloques en el calendario', { n }),
      );
    }
    if (left.length === 0) closePlanner();
    // What couldn't be created stays proposed.
    else setOpen((before) => before && { ...before, applying: false, proposals: left });
  }

  const isAhead = calendarWeek > now.today;
  return {
    session,
    proximaSemana: addDays(isAhead ? calendarWeek : mondayOf(now.today), 7),
    prefs,
    zones,
    cargando,
    placing,
    capSemana,
    placedTaskIds,
    collectionId,
    step,
    startPlanner: () => setOpen(NEW_SESSION),
    closePlanner,
    change,
    handleAutoPlace,
    handlePlannerApply,
    changePrefs: (edit) =>
      change((before) => {
        const known = { ...own, ...before.cambios };
        return { ...before, cambios: { ...before.cambios, ...changesOf(known, edit(known)) } };
      }),
    addProposal: (block) => change((before) => withProposal(before, block)),
  };
}
