import { DIMENSION_DE_VISTA, type VistaDeTareas } from '../../records/board';
import type { IntelligenceItem } from '../../records/lines/types';
import { claveSinAcentos } from '../../records/names';
import { type ProvisionalLine, provisionalLineOf } from '../../records/provisional';
import type { GhostTask, NombresDeRenglon } from '../../records/task';
import { NOMBRES_DE_DIMENSION } from '../../records/taskRelations';
import {
  type AccionDeRenglon,
  getProvisionalLines,
  refreshNoteLines,
  resolveNoteSegment,
  syncNoteLines,
} from '../calls/noteLines';
import type { Token } from '../calls/request';
import { eventBus } from '../events';
import { isSameId } from '../madeHere';
import { sendWindowEvent } from '../windowEvents';
import { changeKept, readKept } from './kept';

/**
 * Lines of daily notes that read like tasks. Until their day is closed they are shown as provisional tasks, here
 * and there; "qv:ghost-tasks-changed" says that there may be others by now.
 */

/** Those that this device last had, at once. */
export function leerProvisoriasGuardadas(workspaceId: string): GhostTask[] {
  const { tasks, dismissed, names } = readKept(workspaceId);
  return tasks
    .filter(({ id }) => !dismissed.includes(String(id)))
    .map((task) => withNames(task, names[String(task.id)]));
}

/** The same: what was done here shows at once. */
export const provisoriasAjustadas = leerProvisoriasGuardadas;

/** Workspaces whose provisional tasks this page has shown. */
const shown = new Set<string>();

/** Null where they can't be read. */
export const traerProvisorias = (workspaceId: string, token?: Token): Promise<GhostTask[] | null> =>
  readProvisorias(workspaceId, token).catch(() => null);

export async function readProvisorias(workspaceId: string, token?: Token): Promise<GhostTask[]> {
  shown.add(workspaceId);
  const tasks = (await getProvisionalLines(workspaceId, token)).map(taskOf);
  const ids = new Set(tasks.map(({ id }) => String(id)));
  changeKept(workspaceId, ({ dismissed, names }) => ({
    tasks,
    dismissed: dismissed.filter((id) => ids.has(id)),
    names: Object.fromEntries(Object.entries(names).filter(([id]) => ids.has(id))),
  }));
  return leerProvisoriasGuardadas(workspaceId);
}

/** Has the notes read that changed without this device. Answers how many lines changed. */
export const actualizarProvisorias = (workspaceId: string, token?: Token): Promise<number> =>
  refreshNoteLines(workspaceId, token);

/**
 * Whom or what a provisional task is about that no note keeps: on this device alone. An empty name stands for
 * nobody. Answers whether that is new.
 */
export function ajustarProvisoria(
  workspaceId: string,
  id: GhostTask['id'],
  vista: VistaDeTareas,
  nombre: string,
): boolean {
  const task = leerProvisoriasGuardadas(workspaceId).find((each) => isSameId(each.id, id));
  const dimension = DIMENSION_DE_VISTA[vista];
  if (!task || !dimension) return false;
  const list = NOMBRES_DE_DIMENSION[dimension];
  if ((task._payload?.[list]?.[0] ?? '') === nombre) return false;
  const chosen = { ...task._payload, [list]: nombre ? [nombre] : [] };
  changeKept(workspaceId, ({ names }) => ({ names: { ...names, [String(id)]: chosen } }));
  return true;
}

/** It doesn't come back while the server still lists it. */
export function recordarProvisoriaDescartada(
  workspaceId: string,
  id: GhostTask['id'],
  _titulo?: string,
): void {
  changeKept(workspaceId, ({ dismissed }) => ({ dismissed: [...dismissed, String(id)] }));
}

/** Does something to a line of a note. False where the server refuses. */
export async function resolverSegmentoDeNota(
  workspaceId: string,
  noteDate: string,
  segmentId: number | string,
  action: AccionDeRenglon,
  extra: { payload?: NombresDeRenglon; due_date?: string | null } = {},
  token?: Token,
): Promise<boolean> {
  try {
    await resolveNoteSegment(workspaceId, noteDate, segmentId, action, extra, token);
  } catch {
    return false;
  }
  changeKept(workspaceId, ({ tasks }) => ({
    tasks: tasks.map((task) =>
      task.segmentId === segmentId ? changed(task, action, extra) : task,
    ),
  }));
  return true;
}

/** Makes the provisional tasks of a day match what was found in its note; an empty list removes them. */
export async function syncProvisionalTasks(
  workspaceId: string,
  date: string,
  tasks: readonly IntelligenceItem[],
  token?: Token,
): Promise<void> {
  const lines = tasks.filter(({ text }) => text.trim()).map(provisionalLineOf);
  const found = await syncNoteLines(workspaceId, date, lines, token);
  if (found > 0) await traerProvisorias(workspaceId, token);
}

/** The text of a day as it is being written: a line that was deleted is no task any more. */
export function noteProvisionalText(workspaceId: string, date: string, text: string): void {
  const written = claveSinAcentos(text);
  const isThere = ({ noteDate, title }: GhostTask) =>
    noteDate !== date || written.includes(claveSinAcentos(title));
  if (readKept(workspaceId).tasks.every(isThere)) return;
  changeKept(workspaceId, ({ tasks }) => ({ tasks: tasks.filter(isThere) }));
}

/** Its lines are tasks now. */
export function provisionalDayClosed(workspaceId: string, date: string): void {
  changeKept(workspaceId, ({ tasks }) => ({
    tasks: tasks.filter(({ noteDate }) => noteDate !== date),
  }));
}

/** What others write becomes provisional tasks here, too. */
eventBus.on('workspace:dailynotes:changed', async ({ workspaceId }) => {
  if (!workspaceId || !shown.has(String(workspaceId))) return;
  const before = JSON.stringify(readKept(workspaceId).tasks);
  await traerProvisorias(workspaceId);
  const isNew = JSON.stringify(readKept(workspaceId).tasks) !== before;
  if (isNew) sendWindowEvent('qv:ghost-tasks-changed');
});

function taskOf({ id, text, date, done, names, ...line }: ProvisionalLine) {
  return {
    ...line,
    id: `ghost-${id}`,
    ghost: true,
    title: text,
    status: 'pending',
    ghostDone: done,
    ghostDate: date,
    noteDate: date,
    segmentId: id,
    _payload: names,
  } satisfies GhostTask;
}

function changed(
  task: GhostTask,
  action: AccionDeRenglon,
  { payload, due_date }: { payload?: NombresDeRenglon; due_date?: string | null },
): GhostTask {
  if (action === 'done' || action === 'undone') return { ...task, ghostDone: action === 'done' };
  if (action === 'set_day') return { ...task, due_date: due_date ?? null };
  return action === 'update' ? withNames(task, payload) : task;
}

function withNames(task: GhostTask, names: NombresDeRenglon | undefined): GhostTask {
  if (!names) return task;
  const related_entities = {
    people: names.relatedPersons ?? [],
    organizations: names.relatedOrganizations ?? [],
    projects: names.relatedProjects ?? [],
    entities: names.relatedLabels ?? [],
  };
  return { ...task, _payload: names, related_entities, assignee_entity_id: null, owner: null };
}
