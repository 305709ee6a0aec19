import { formatoMinSeg } from './durations';
import type { PomodoroPrefs } from './profile';

export const POMODORO_FOCUS = 'foco';
export const POMODORO_BREAK = 'descanso';
export type PomodoroPhase = typeof POMODORO_FOCUS | typeof POMODORO_BREAK;

const MINUTE = 60_000;
const MOST_PHASES_AT_ONCE = 5000;
const MOST_BLOCKS_AT_ONCE = 6;

/** Running with an end, paused with a rest, idle with neither. Every time is in milliseconds. */
export interface PomodoroState {
  fase: PomodoroPhase;
  finMs: number | null;
  restanteMs: number | null;
  focusMs: number;
  breakMs: number;
  inicioMs: number | null;
  /** Paused time of the current block, without the pause in progress. */
  pausaMs: number;
  pausaDesde: number | null;
}

/** A finished or interrupted phase, as it goes to the log. `origen` is the page that saw it. */
export interface PomodoroBlock {
  fase: PomodoroPhase;
  inicioMs: number;
  finMs: number;
  pausaMs: number;
  completado: boolean;
  origen?: string;
}

/** The same, as the log answers it. */
export interface LoggedPomodoroBlock {
  id: string | number;
  fase: PomodoroPhase;
  inicio: number;
  fin: number;
  pausaMs: number;
  completado: boolean;
}

/** The timer as it travels between the devices of a person. */
export type PomodoroRow = { origen: string; actualizadoEn?: number | string } & (
  | { activo: false }
  | {
      activo: true;
      fase: PomodoroPhase;
      finMs: number;
      restanteMs: number;
      focusMs: number;
      breakMs: number;
      inicioMs?: number;
      pausaMs: number;
      pausado: boolean;
    }
);

export type PomodoroMinutes = Pick<PomodoroPrefs, 'focusMin' | 'breakMin'>;

export const USUAL_MINUTES: PomodoroMinutes = { focusMin: 25, breakMin: 5 };

const LONGEST = { focusMin: 180, breakMin: 60 };

/** Whole minutes within what the phase may last; `fallback` for a blank or unreadable value. */
export function clampMinutes(
  phase: keyof PomodoroMinutes,
  value: unknown,
  fallback: number,
): number {
  if (value === null || value === undefined || String(value).trim() === '') return fallback;
  const minutes = Math.round(Number(value));
  return Number.isFinite(minutes) ? Math.min(Math.max(minutes, 1), LONGEST[phase]) : fallback;
}

export const asPhase = (value: unknown): PomodoroPhase =>
  value === POMODORO_BREAK ? POMODORO_BREAK : POMODORO_FOCUS;

const otherPhase = (phase: PomodoroPhase): PomodoroPhase =>
  phase === POMODORO_FOCUS ? POMODORO_BREAK : POMODORO_FOCUS;

export const phaseLength = ({ fase, focusMs, breakMs }: PomodoroState) =>
  fase === POMODORO_BREAK ? breakMs : focusMs;

export const isRunning = (state: PomodoroState): state is PomodoroState & { finMs: number } =>
  Boolean(state.finMs);
export const isActive = (state: PomodoroState) => isRunning(state) || state.restanteMs !== null;

export const lengthsOf = ({ focusMin, breakMin }: PomodoroMinutes) => ({
  focusMs: focusMin * MINUTE,
  breakMs: breakMin * MINUTE,
});

export function idleTimer(minutes: PomodoroMinutes): PomodoroState {
  return {
    fase: POMODORO_FOCUS,
    finMs: null,
    restanteMs: null,
    ...lengthsOf(minutes),
    inicioMs: null,
    pausaMs: 0,
    pausaDesde: null,
  };
}

export function startTimer(minutes: PomodoroMinutes, now: number): PomodoroState {
  const idle = idleTimer(minutes);
  return { ...idle, finMs: now + idle.focusMs, inicioMs: now };
}

export function pauseTimer(state: PomodoroState, now: number): PomodoroState {
  if (!isRunning(state)) return state;
  return { ...state, finMs: null, restanteMs: Math.max(0, state.finMs - now), pausaDesde: now };
}

export function resumeTimer(state: PomodoroState, now: number): PomodoroState {
  if (isRunning(state) || state.restanteMs === null) return state;
  return {
    ...state,
    finMs: now + state.restanteMs,
    restanteMs: null,
    pausaMs: pausedTime(state, now),
    pausaDesde: null,
  };
}

/** Goes on with the other phase from its beginning; a paused timer stays paused. */
export function skipPhase(state: PomodoroState, now: number): PomodoroState {
  if (!isActive(state)) return state;
  const next = { ...state, ...freshBlock(state, now) };
  const length = phaseLength(next);
  if (isRunning(state)) return { ...next, finMs: now + length };
  return { ...next, restanteMs: length, pausaDesde: now };
}

/** What the log learns when the current block is cut short. */
export function interruptedBlock(state: PomodoroState, now: number): PomodoroBlock | null {
  if (!isActive(state) || !state.inicioMs) return null;
  return {
    fase: state.fase,
    inicioMs: state.inicioMs,
    finMs: now,
    pausaMs: pausedTime(state, now),
    completado: false,
  };
}

/**
 * Passes through every phase that has ended by now. Each device works them out by itself from the
 * same end and lengths. After a long absence only the first blocks count as worked.
 */
export function rollOver(state: PomodoroState, now: number) {
  const finished: PomodoroBlock[] = [];
  let current = state;
  for (let passed = 0; passed < MOST_PHASES_AT_ONCE; passed++) {
    if (!isRunning(current) || now < current.finMs) break;
    const { fase, finMs, inicioMs, pausaMs } = current;
    if (passed < MOST_BLOCKS_AT_ONCE) {
      const start = inicioMs ?? finMs - phaseLength(current) - pausaMs;
      finished.push({ fase, inicioMs: start, finMs, pausaMs, completado: true });
    }
    const next: PomodoroState = { ...current, ...freshBlock(current, finMs) };
    current = { ...next, finMs: finMs + phaseLength(next) };
  }
  return { state: current, finished };
}

const freshBlock = ({ fase }: PomodoroState, start: number) => ({
  fase: otherPhase(fase),
  inicioMs: start,
  pausaMs: 0,
  pausaDesde: null,
});

/** The clock may have been set back during a pause. */
const pausedTime = ({ pausaMs, pausaDesde }: PomodoroState, now: number) =>
  pausaMs + (pausaDesde === null ? 0 : Math.max(0, now - pausaDesde));

export const formatMmSs = (ms: number): string => formatoMinSeg(ms / 1000);
