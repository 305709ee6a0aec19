import type { RealtimeChannel } from '@supabase/supabase-js';
import { pomodoroStateGet } from '../calls/workspaces';
import { backendClient } from '../client';
import { currentConnection, ORIGIN } from './connection';
import { type ForeignState, mergePomodoroState } from './merge';

const RECONNECT = { first: 1000, longest: 30_000 };
const POLL_EVERY_MS = 60_000;
const POLL_GAP_MS = 4000;

let channel: RealtimeChannel | null = null;
let leaving: Promise<void> = Promise.resolve();
let subscribed = false;
/** A join that finishes after a newer one has begun must not open its channel. */
let joins = 0;
let attempts = 0;
let reconnect: ReturnType<typeof setTimeout> | undefined;
let polling: ReturnType<typeof setInterval> | undefined;
let lastPoll = 0;

export const hasChannel = () => channel !== null;

/** Asks the server for the timer; unless `forced`, not right after the last time. */
export async function pollPomodoroState(forced = false): Promise<void> {
  const connection = currentConnection();
  if (!connection || (!forced && Date.now() - lastPoll < POLL_GAP_MS)) return;
  lastPoll = Date.now();
  try {
    const row = await pomodoroStateGet(connection.token);
    if (connection === currentConnection()) mergePomodoroState(row, 'servidor');
  } catch {
    lastPoll = 0;
  }
}

/** Covers for the channel while that is down. */
export function startPolling(): void {
  clearInterval(polling);
  polling = setInterval(() => {
    if (!subscribed && !document.hidden) void pollPomodoroState();
  }, POLL_EVERY_MS);
}

export async function joinPomodoroChannel(): Promise<void> {
  clearTimeout(reconnect);
  reconnect = undefined;
  const connection = currentConnection();
  if (!connection) return;
  joins += 1;
  const join = joins;
  const isLate = () => join !== joins || connection !== currentConnection();
  try {
    const client = await backendClient();
    await client.realtime.setAuth();
    await leaving;
    if (isLate()) return;

    const joined = client.channel(`pomodoro-${connection.userId}`, { config: { private: true } });
    channel = joined;
    subscribed = false;
    joined
      .on('broadcast', { event: 'cambio' }, ({ payload }) => receive(payload?.fila))
      .subscribe((status) => {
        if (channel === joined) follow(status);
      });
  } catch {
    if (isLate()) return;
    void pollPomodoroState();
    reconnectLater();
  }
}

function follow(status: string): void {
  subscribed = status === 'SUBSCRIBED';
  if (!subscribed) {
    void pollPomodoroState();
    reconnectLater();
    return;
  }
  attempts = 0;
  void pollPomodoroState(true);
}

function reconnectLater(): void {
  if (reconnect || !currentConnection()) return;
  const delay = Math.min(RECONNECT.first * 2 ** attempts, RECONNECT.longest);
  attempts += 1;
  reconnect = setTimeout(() => {
    reconnect = undefined;
    leaveChannel();
    void joinPomodoroChannel();
  }, delay);
}

/** The library knows channels by their name alone: the old one must be gone before the next opens. */
function leaveChannel(): void {
  const left = channel;
  channel = null;
  subscribed = false;
  if (left) {
    leaving = leaving
      .then(backendClient)
      .then((client) => client.removeChannel(left))
      .then(ignore, ignore);
  }
}

const ignore = () => {};

export function stopFollowing(): void {
  joins += 1;
  clearTimeout(reconnect);
  reconnect = undefined;
  clearInterval(polling);
  leaveChannel();
}

/** A row of the server's table, as the channel carries it. */
function receive(fila: Record<string, unknown> | undefined): void {
  if (!fila || fila.origen === ORIGIN) return;
  const number = (value: unknown) => Number(value) || 0;
  const state: ForeignState = {
    activo: Boolean(fila.activo),
    fase: String(fila.fase),
    finMs: number(fila.fin_ms),
    restanteMs: number(fila.restante_ms),
    focusMs: number(fila.focus_ms),
    breakMs: number(fila.break_ms),
    inicioMs: number(fila.inicio_ms),
    pausaMs: number(fila.pausa_ms),
    pausado: Boolean(fila.pausado),
    actualizadoEn: fila.actualizado_en,
  };
  mergePomodoroState(state, 'servidor');
}
