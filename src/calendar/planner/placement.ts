import { escribirFecha } from '../../i18n';
import { largoDeRango } from '../../records/durations';
import { type Energia, motivoDeZona, type ZonaDelPlanificador } from './blocks';
import type { Dueno } from './buckets';
import type { DayZones } from './dayZones';
import { cruce, huecosLibres, minutosOcupados, type Rango } from './minutes';

export interface PlannerTask {
  id: string;
  owner: Dueno;
  energy: Energia;
  durMin: number;
  /** Its due day: it isn't placed later. */
  hasta: string | null;
}

/** A stretch of the week that is proposed for a task. */
export interface PlannerBlock {
  taskId: string;
  dateStr: string;
  startMin: number;
  durMin: number;
  /** Of the next three a block that was dropped by hand has none. */
  pisa?: number;
  zona?: ZonaDelPlanificador;
  aviso?: string | null;
}

export type BusyByDate = ReadonlyMap<string, readonly Rango[]>;

interface CandidateZone {
  zona: ZonaDelPlanificador;
  dentro: boolean;
  rangos: readonly Rango[];
}

const ORDER: Record<Energia, readonly ZonaDelPlanificador[]> = {
  deep: ['pico', 'jornada', 'pico-fuera', 'caida', 'fuera'],
  shallow: ['jornada', 'caida', 'pico', 'fuera'],
};

/** Where a task may lie, best first. */
export function candidateZones(
  { energy }: Pick<PlannerTask, 'energy'>,
  zones: DayZones,
): CandidateZone[] {
  const ranges: Record<ZonaDelPlanificador, readonly Rango[]> = {
    pico: zones.deepPlan,
    jornada: zones.shallow,
    caida: zones.dip ? [zones.dip] : [],
    'pico-fuera': zones.deepFuera,
    fuera: zones.fuera,
  };
  return ORDER[energy]
    .map((zona) => ({ zona, dentro: !zona.endsWith('fuera'), rangos: ranges[zona] }))
    .filter(({ rangos }) => rangos.length > 0);
}

interface Week {
  tasks: readonly PlannerTask[];
  /** In the order of the calendar. */
  days: readonly string[];
  zones: DayZones;
  busyByDate: BusyByDate;
  soloLibres?: boolean;
  /** Nothing is proposed for what of today is over. */
  ahora?: { day: string; minute: number };
}

/** Proposes a block for each task, demanding work where the person concentrates best. */
export function placeTasksOnWeek({ tasks, days, soloLibres = true, ...week }: Week): {
  placed: PlannerBlock[];
  unplaced: string[];
} {
  const placed: PlannerBlock[] = [];
  const unplaced: string[] = [];
  const busy = new Map(days.map((day) => [day, [...(week.busyByDate.get(day) ?? [])]]));
  // Tasks without a date are spread over the week.
  let rotation = 0;
  for (const task of tasks.toSorted(byUrgency)) {
    const zones = candidateZones(task, week.zones);
    const block =
      freeBlock(task, zones, scanned(task, days, rotation), busy, week.ahora) ??
      (soloLibres ? null : leastOverlap(task, zones, allowed(task, days), busy, week.ahora));
    if (!block) {
      unplaced.push(task.id);
      continue;
    }
    placed.push(block);
    busy.get(block.dateStr)?.push([block.startMin, block.startMin + block.durMin]);
    if (!task.hasta) rotation = (days.indexOf(block.dateStr) + 1) % days.length;
  }
  return { placed, unplaced };
}

const groupOf = ({ energy, owner }: PlannerTask) =>
  energy === 'deep' ? 0 : owner === 'otro' ? 1 : 2;

function byUrgency(a: PlannerTask, b: PlannerTask): number {
  const [dueA, dueB] = [a.hasta ?? '9999', b.hasta ?? '9999'];
  return (
    groupOf(a) - groupOf(b) || Number(dueA > dueB) - Number(dueA < dueB) || b.durMin - a.durMin
  );
}

/** Up to its due day; where that is long past, any. */
function allowed({ hasta }: PlannerTask, days: readonly string[]): readonly string[] {
  const inTime = hasta ? days.filter((day) => day <= hasta) : days;
  return inTime.length > 0 ? inTime : days;
}

const scanned = (task: PlannerTask, days: readonly string[], rotation: number) =>
  task.hasta ? allowed(task, days) : [...days.slice(rotation), ...days.slice(0, rotation)];

type Busy = ReadonlyMap<string, readonly Rango[]>;

/** What of a range still lies ahead. */
function ahead([start, end]: Rango, day: string, now: Week['ahora']): Rango {
  return now?.day === day ? [Math.max(start, now.minute), end] : [start, end];
}

/** The best zone of any day comes before the second best of the first one. */
function freeBlock(
  task: PlannerTask,
  zones: readonly CandidateZone[],
  days: readonly string[],
  busy: Busy,
  now: Week['ahora'],
): PlannerBlock | null {
  for (const { zona, rangos } of zones) {
    for (const day of days) {
      for (const range of rangos) {
        const gap = huecosLibres(ahead(range, day, now), busy.get(day) ?? []).find(
          (free) => largoDeRango(free) >= task.durMin,
        );
        if (gap) return blockAt(task, day, gap[0], zona, 0);
      }
    }
  }
  return null;
}

const STEP = 15;

/** Where nothing is free: the place in the work day where it is least in the way. */
function leastOverlap(
  task: PlannerTask,
  zones: readonly CandidateZone[],
  days: readonly string[],
  busy: Busy,
  now: Week['ahora'],
): PlannerBlock | null {
  let best: PlannerBlock | null = null;
  for (const { zona, rangos } of zones.filter(({ dentro }) => dentro)) {
    for (const day of days) {
      for (const range of rangos) {
        const [from, to] = ahead(range, day, now);
        if (from >= to) continue;
        for (let start = from; start <= Math.max(from, to - task.durMin); start += STEP) {
          const taken = minutosOcupados(start, task.durMin, busy.get(day) ?? []);
          if (best && taken >= (best.pisa ?? 0)) continue;
          best = blockAt(task, day, start, zona, taken);
        }
      }
    }
  }
  return best;
}

const blockAt = (
  { id, durMin, energy }: PlannerTask,
  dateStr: string,
  startMin: number,
  zona: ZonaDelPlanificador,
  pisa: number,
): PlannerBlock => ({
  taskId: id,
  dateStr,
  startMin,
  durMin,
  pisa,
  zona,
  aviso: motivoDeZona(zona, energy),
});

export interface WeekCapacity {
  capacidad: number;
  ocupado: number;
  libre: number;
  pct: number;
}

/** How full the work time of some days is. What is booked twice counts once. */
export function computeWeekCapacity({
  days = [],
  zones,
  busyByDate = new Map(),
}: {
  days?: readonly string[];
  zones: DayZones;
  busyByDate?: BusyByDate;
}): WeekCapacity {
  const ranges = [...zones.deepPlan, ...zones.shallow];
  const sum = (all: readonly Rango[]) => all.reduce((total, one) => total + largoDeRango(one), 0);
  const capacidad = days.length * sum(ranges);
  const taken = days.reduce((total, day) => {
    const busy = united(busyByDate.get(day) ?? []);
    const inRanges = busy.flatMap((one) => ranges.map((range) => cruce(one, range)));
    return total + sum(inRanges.filter((one) => largoDeRango(one) > 0));
  }, 0);
  const ocupado = Math.min(taken, capacidad);
  const pct = capacidad === 0 ? 0 : Math.round((ocupado / capacidad) * 100);
  return { capacidad, ocupado, libre: capacidad - ocupado, pct };
}

function united(busy: readonly Rango[]): Rango[] {
  const all: Rango[] = [];
  for (const [from, to] of busy.toSorted((a, b) => a[0] - b[0])) {
    const last = all.at(-1);
    if (last && from <= last[1]) all[all.length - 1] = [last[0], Math.max(last[1], to)];
    else all.push([from, to]);
  }
  return all;
}

/** "Lun" */
export function diaCortoDeFecha(dateStr: string): string {
  const name = escribirFecha(`${dateStr}T12:00:00`, { weekday: 'short' })?.replace('.', '') ?? '';
  return name.charAt(0).toUpperCase() + name.slice(1, 3);
}
