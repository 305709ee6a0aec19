import { traducir } from '../../../i18n';
import type { NewEvent } from '../../../records/calendar/event';
import type { PlannerPrefs } from '../../../records/profile';
import type { ScreenTask } from '../../../records/task';
import type { Energia } from '../blocks';
import {
  type Bucket,
  CUOTA_POR_DEFECTO,
  type Cuota,
  type Dueno,
  duenoDeTarea,
  duracionPorDefecto,
  MAYOR_CUOTA,
  NIVELES_IMPACTO,
} from '../buckets';
import { aHora } from '../minutes';
import type { PlannerBlock, PlannerTask } from '../placement';

export type PlannerStep = 'jornada' | 'elegir' | 'ubicar';

/** The open planner. It is gone when the planner closes, but for what was changed of the preferences. */
export interface PlannerSession {
  /** Null until somebody goes on: who never said when they work is asked that first. */
  step: PlannerStep | null;
  /** Where the energy profile was opened from. */
  volverA: PlannerStep | null;
  picks: Record<Bucket, readonly string[]>;
  /** What was chosen by hand, by task. */
  dur: Readonly<Record<string, number>>;
  owner: Readonly<Record<string, Dueno>>;
  /** Over the preferences as they are known, which may come later or change elsewhere. */
  cambios: PlannerPrefs;
  proposals: readonly PlannerBlock[];
  applying: boolean;
}

export const NEW_SESSION: PlannerSession = {
  step: null,
  volverA: null,
  picks: { critico: [], medio: [], operativa: [] },
  dur: {},
  owner: {},
  cambios: {},
  proposals: [],
  applying: false,
};

type TaskById = ReadonlyMap<string, ScreenTask>;

/** Without the tasks that are done meanwhile, or gone: they would fill a quota that nobody could free. */
export function withKnownTasks(session: PlannerSession, tasks: TaskById): PlannerSession {
  const { critico, medio, operativa } = session.picks;
  const known = (ids: readonly string[]) => ids.filter((id) => tasks.has(id));
  return {
    ...session,
    picks: { critico: known(critico), medio: known(medio), operativa: known(operativa) },
    proposals: session.proposals.filter(({ taskId }) => tasks.has(taskId)),
  };
}

export const cuotaDe = ({ cuota }: PlannerPrefs): Cuota => ({ ...CUOTA_POR_DEFECTO, ...cuota });

export const bucketOf = ({ picks }: Pick<PlannerSession, 'picks'>, taskId: string) =>
  NIVELES_IMPACTO.find(({ key }) => picks[key].includes(taskId)) ?? null;

/** By bucket, and in each in the order in which they were picked. */
export const pickedIds = ({ picks }: Pick<PlannerSession, 'picks'>): string[] =>
  NIVELES_IMPACTO.flatMap(({ key }) => picks[key]);

/** Into the bucket, out of any other; where it is in there already, out of all. */
export function withPick(session: PlannerSession, taskId: string, bucket: Bucket): PlannerSession {
  const wasThere = session.picks[bucket].includes(taskId);
  const left = withoutTasks(session, [taskId], wasThere);
  if (wasThere) return left;
  return { ...left, picks: { ...left.picks, [bucket]: [...left.picks[bucket], taskId] } };
}

/** The task takes the place of another one in a full bucket. */
export const withSwap = (
  session: PlannerSession,
  taskId: string,
  leaving: string,
  bucket: Bucket,
): PlannerSession => withPick(withoutTasks(session, [leaving], true), taskId, bucket);

function withoutTasks(session: PlannerSession, ids: readonly string[], isUnpicked: boolean) {
  const { critico, medio, operativa } = session.picks;
  const others = (list: readonly string[]) => list.filter((id) => !ids.includes(id));
  return {
    ...session,
    picks: { critico: others(critico), medio: others(medio), operativa: others(operativa) },
    proposals: isUnpicked
      ? session.proposals.filter(({ taskId }) => !ids.includes(taskId))
      : session.proposals,
  };
}

/** Null where it can't be: below what is picked already, or out of bounds. */
export function cuotaCambiada(cuota: Cuota, bucket: Bucket, by: 1 | -1, picked: number) {
  const value = cuota[bucket] + by;
  return value < picked || value < 0 || value > MAYOR_CUOTA ? null : { ...cuota, [bucket]: value };
}

export const plannerOwner = ({ owner }: PlannerSession, task: ScreenTask): Dueno =>
  owner[String(task.id)] ?? duenoDeTarea(task);

const energyOf = (session: PlannerSession, taskId: string): Energia =>
  bucketOf(session, taskId)?.energy ?? 'shallow';

export function durationOf(session: PlannerSession, task: ScreenTask): number {
  const id = String(task.id);
  const usual = duracionPorDefecto(plannerOwner(session, task), energyOf(session, id));
  return session.dur[id] ?? usual;
}

/** A block keeps its place whatever its length. */
export const withDuration = (
  session: PlannerSession,
  taskId: string,
  durMin: number,
): PlannerSession => ({
  ...session,
  dur: { ...session.dur, [taskId]: durMin },
  proposals: session.proposals.map((block) =>
    block.taskId === taskId ? { ...block, durMin } : block,
  ),
});

export const withOwner = (session: PlannerSession, taskId: string, owner: Dueno): PlannerSession =>
  withDuration(
    { ...session, owner: { ...session.owner, [taskId]: owner } },
    taskId,
    duracionPorDefecto(owner, energyOf(session, taskId)),
  );

/** Dropped by hand: in place of the one that the task had. */
export const withProposal = (session: PlannerSession, block: PlannerBlock): PlannerSession => ({
  ...session,
  proposals: [...withoutProposal(session, block.taskId).proposals, block],
});

export const withoutProposal = (session: PlannerSession, taskId: string): PlannerSession => ({
  ...session,
  proposals: session.proposals.filter((block) => block.taskId !== taskId),
});

/** What is to be placed. What stands in the calendar already isn't. */
export function tasksToPlace(
  session: PlannerSession,
  tasks: TaskById,
  placed: ReadonlySet<string>,
): PlannerTask[] {
  return pickedIds(session).flatMap((id): PlannerTask | [] => {
    const task = tasks.get(id);
    if (!task || placed.has(id)) return [];
    const owner = plannerOwner(session, task);
    return {
      id,
      owner,
      durMin: durationOf(session, task),
      energy: owner === 'otro' ? 'shallow' : energyOf(session, id),
      hasta: task.due_date?.slice(0, 10) ?? null,
    };
  });
}

const LAST_MINUTE = 24 * 60 - 1;

/** What stands in the calendar for a block. */
export function eventOfBlock(
  block: PlannerBlock,
  task: ScreenTask,
  { owner, collectionId }: { owner: Dueno; collectionId: string | null },
): NewEvent {
  const { dateStr, startMin, durMin } = block;
  return {
    title:
      owner === 'otro' ? traducir('Seguimiento: {{title}}', { title: task.title }) : task.title,
    start_date: dateStr,
    all_day: false,
    start_time: aHora(startMin),
    end_time: aHora(Math.min(startMin + durMin, LAST_MINUTE)),
    collection_id: collectionId,
    planned: true,
  };
}
