import { readText, removeKey, writeText } from '../../platform/storage';
import { isActive, isRunning, type PomodoroRow } from '../../records/pomodoro';
import { pomodoroStatePut } from '../calls/workspaces';
import { currentConnection, ORIGIN } from './connection';
import { timerState } from './timer';

const DEBOUNCE_MS = 250;
const RETRY = { first: 8000, longest: 60_000 };
/** For so long a change that is not stored yet wins over what the server says. */
const GUARD_MS = 300_000;
/** Outlives the page, which may be left before the server has heard of the change. */
const PENDING_KEY = 'qv_pomodoro_sin_guardar';

/** Counts the changes, so that the answer to an old one doesn't settle a newer one. */
let changes = 0;
let pendingSince = Number(readText(PENDING_KEY)) || null;
let lastStamp = 0;
let retries = 0;
let sending = false;
let debounce: ReturnType<typeof setTimeout> | undefined;
let retry: ReturnType<typeof setTimeout> | undefined;

function setPending(since: number | null): void {
  pendingSince = since;
  if (since === null) removeKey(PENDING_KEY);
  else writeText(PENDING_KEY, String(since));
}

export const isSavePending = () => pendingSince !== null;
export const isLocalChangeGuarded = () =>
  pendingSince !== null && Date.now() - pendingSince < GUARD_MS;

/** Saves the timer as it stands a moment later. */
export function savePomodoroState(): void {
  if (!currentConnection()) return;
  changes += 1;
  setPending(pendingSince ?? Date.now());
  sendSoon();
}

export function sendSoon(): void {
  clearTimeout(debounce);
  debounce = setTimeout(send, DEBOUNCE_MS);
}

async function send(): Promise<void> {
  const connection = currentConnection();
  // Two rows on their way at once could arrive in the wrong order; the end of this one sends again.
  if (!connection || sending) return;
  const sent = changes;
  sending = true;
  try {
    const stored = await pomodoroStatePut(timerRow(), connection.token);
    if (currentConnection()?.userId === connection.userId) settle(sent, stored);
  } catch {
    retryLater();
  }
  sending = false;
  if (isSavePending() && !retry) sendSoon();
}

function settle(sent: number, stored: PomodoroRow | undefined): void {
  clearTimeout(retry);
  retry = undefined;
  retries = 0;
  if (stored) takeStamp(stored);
  if (sent === changes) setPending(null);
}

function retryLater(): void {
  if (retry) return;
  const delay = Math.min(RETRY.first * 2 ** retries, RETRY.longest);
  retries += 1;
  retry = setTimeout(() => {
    retry = undefined;
    if (isSavePending()) sendSoon();
  }, delay);
}

function timerRow(): PomodoroRow {
  const state = timerState();
  if (!isActive(state)) return { activo: false, origen: ORIGIN };
  return {
    activo: true,
    origen: ORIGIN,
    fase: state.fase,
    finMs: state.finMs ?? 0,
    restanteMs: state.restanteMs ?? 0,
    focusMs: state.focusMs,
    breakMs: state.breakMs,
    ...(state.inicioMs && { inicioMs: state.inicioMs }),
    pausaMs: state.pausaMs,
    pausado: !isRunning(state),
  };
}

/** Remembers how new a row of the server is; answers whether it is newer than what was seen. */
export function takeStamp(row: { actualizadoEn?: unknown; actualizado_en?: unknown }): boolean {
  const stamp = readStamp(row.actualizadoEn ?? row.actualizado_en);
  if (stamp === 0) return true;
  if (stamp <= lastStamp) return false;
  lastStamp = stamp;
  return true;
}

/** A number, or the text of a time. */
function readStamp(value: unknown): number {
  const stamp = Number(value ?? 0);
  return (Number.isFinite(stamp) ? stamp : Date.parse(String(value))) || 0;
}

export function forgetServerCopy(): void {
  clearTimeout(debounce);
  clearTimeout(retry);
  retry = undefined;
  retries = 0;
  setPending(null);
  lastStamp = 0;
}
