import { readJson, removeKey, writeJson } from '../platform/storage';
import { addDays, isoDay } from '../records/days';
import { claveSinAcentos } from '../records/names';
import { getHiddenOfDay, guardarOcultosDelDia } from './calls/days';
import type { Token } from './calls/request';
import { sendWindowEvent } from './windowEvents';

/**
 * What somebody hid from the findings of a day. The device keeps it, and the server has a copy, which is sent
 * again where that failed.
 */

type WorkspaceId = string | null | undefined;

const PREFIXES: Record<string, string> = { wlog: 'wlog_', def: 'def_' };

/** The key of something done ("wlog"), a decision ("def") or a task. */
export const ignoreKey = (kind: string, text: string): string =>
  (PREFIXES[kind] ?? 'task_') + claveSinAcentos(text);

export const getIgnoredMarks = (workspaceId: WorkspaceId, date: string | null | undefined) =>
  new Set(date ? storedList(workspaceId, date) : []);

export function setIgnoredMarks(
  workspaceId: WorkspaceId,
  date: string | null | undefined,
  ignored: ReadonlySet<string>,
) {
  if (!date) return;
  writeJson(keyOf(workspaceId, date), [...ignored]);
  if (workspaceId) writeJson(unsentKey(workspaceId, date), true);
  sendWindowEvent('qv:intel-ignored-changed', { workspaceId: workspaceId ?? '', date });
  if (workspaceId) send(workspaceId, date);
}

/** Takes over what was hidden on another device, unless this one has something newer to tell. */
export async function refreshIgnoredMarks(workspaceId: string, date: string, token?: Token) {
  const isNewer = () => readJson(unsentKey(workspaceId, date)) !== null;
  const hidden = isNewer() ? null : await getHiddenOfDay(workspaceId, date, token);
  if (!hidden || isNewer() || String(hidden) === String(storedList(workspaceId, date))) return;
  writeJson(keyOf(workspaceId, date), hidden);
  sendWindowEvent('qv:intel-ignored-changed', { workspaceId, date });
}

/** Sends what the server didn't get while it was away or on an earlier visit, of today and the days before. */
export function resyncIgnoredMarks(workspaceId: WorkspaceId, token?: Token, days = 8) {
  if (!workspaceId) return;
  for (let ago = 0; ago <= days; ago++) {
    const date = addDays(isoDay(), -ago);
    if (readJson(unsentKey(workspaceId, date))) send(workspaceId, date, token);
  }
}

const keyOf = (workspaceId: WorkspaceId, date: string) =>
  `intelligence_ignored_v2_${workspaceId || 'none'}_${date}`;

const unsentKey = (workspaceId: string, date: string) =>
  `intelligence_ignored_unsent_${workspaceId}_${date}`;

function storedList(workspaceId: WorkspaceId, date: string): string[] {
  const list = readJson(keyOf(workspaceId, date));
  return Array.isArray(list) ? list.map(String) : [];
}

let lastSent: Promise<unknown> = Promise.resolve();

/** One after the other, each with the newest list, so that no older one arrives last. */
function send(workspaceId: string, date: string, token?: Token) {
  lastSent = lastSent.then(async () => {
    if (!readJson(unsentKey(workspaceId, date))) return;
    const list = storedList(workspaceId, date);
    const isSent = await guardarOcultosDelDia(workspaceId, date, list, token);
    const isNewest = String(storedList(workspaceId, date)) === String(list);
    if (isSent && isNewest) removeKey(unsentKey(workspaceId, date));
  });
}
