import { readJson, removeKey, writeJson } from '../../platform/storage';
import {
  asPhase,
  clampMinutes,
  idleTimer,
  interruptedBlock,
  isActive,
  isRunning,
  lengthsOf,
  type PomodoroBlock,
  type PomodoroMinutes,
  type PomodoroPhase,
  type PomodoroState,
  pauseTimer,
  phaseLength,
  resumeTimer,
  rollOver,
  skipPhase,
  startTimer,
} from '../../records/pomodoro';
import { isRinging, ringAlarm, silenceAlarm, storeSound } from './alarm';
import { getPomodoroPrefs } from './prefs';
import { unlockSound } from './sound';

const STATE_KEY = 'qv_pomodoro_estado';
const TICK_MS = 1000;

/** What screens see of the timer. */
export interface PomodoroSnapshot {
  activo: boolean;
  corriendo: boolean;
  pausado: boolean;
  sonando: boolean;
  fase: PomodoroPhase;
  finMs: number | null;
  restanteMs: number;
  totalMs: number;
  focusMin: number;
  breakMin: number;
}

/**
 * Where the timer hands on what happens to it. Given from outside, since the sync, the log and the
 * hosts all read the timer in turn.
 */
export interface TimerOutlets {
  /** Shows the timer outside the page; `avisar` says that a phase has just ended. */
  show(avisar?: boolean): void;
  save(): void;
  log(block: PomodoroBlock): void;
}

let outlets: TimerOutlets = { show() {}, save() {}, log() {} };
let state = idleTimer(getPomodoroPrefs());
let tick: ReturnType<typeof setInterval> | undefined;
const listeners = new Set<(snapshot: PomodoroSnapshot) => void>();

export const timerState = () => state;

/** Takes up the timer that this device was running when the page was left. */
export function restoreTimer(given: TimerOutlets): void {
  outlets = given;
  const stored = readStoredState();
  if (!stored) return;
  state = stored;
  catchUp();
  storeTimer();
}

function readStoredState(): PomodoroState | null {
  const stored = readJson(STATE_KEY) as Partial<Record<keyof PomodoroState, unknown>> | null;
  const focusMs = Number(stored?.focusMs);
  if (!stored || !focusMs) return null;
  const time = (value: unknown) =>
    value === null || value === undefined || !Number.isFinite(Number(value)) ? null : Number(value);
  return {
    fase: asPhase(stored.fase),
    finMs: time(stored.finMs),
    restanteMs: time(stored.restanteMs),
    focusMs,
    breakMs: time(stored.breakMs) ?? 0,
    inicioMs: time(stored.inicioMs),
    pausaMs: time(stored.pausaMs) ?? 0,
    pausaDesde: time(stored.pausaDesde),
  };
}

function storeTimer(): void {
  if (isActive(state)) writeJson(STATE_KEY, state);
  else removeKey(STATE_KEY);
}

/** Takes a state that was not made here, and the phases that have ended since. */
export function adoptState(next: PomodoroState): void {
  state = next;
  catchUp();
  storeTimer();
}

export const resetTimer = () => adoptState(idleTimer(getPomodoroPrefs()));

/** Passes through the phases that have ended; answers whether there were any. */
function catchUp(): boolean {
  const { state: next, finished } = rollOver(state, Date.now());
  if (next === state) return false;
  state = next;
  for (const block of finished) outlets.log(block);
  return true;
}

/** Goes on to the next phase, and rings, when this one has ended. */
export function endPhase(): boolean {
  if (!catchUp()) return false;
  storeTimer();
  outlets.show(true);
  ringAlarm(silencePomodoroAlarm);
  return true;
}

export function pomodoroSnapshot(): PomodoroSnapshot {
  const corriendo = isRunning(state);
  const activo = isActive(state);
  return {
    activo,
    corriendo,
    pausado: activo && !corriendo,
    sonando: isRinging(),
    fase: state.fase,
    finMs: state.finMs,
    restanteMs: isRunning(state) ? Math.max(0, state.finMs - Date.now()) : (state.restanteMs ?? 0),
    totalMs: phaseLength(state) || 1,
    focusMin: Math.round(state.focusMs / 60_000) || 25,
    breakMin: Math.round(state.breakMs / 60_000) || 5,
  };
}

/** Calls back at once, then every second and at every change. Returns the function that stops. */
export function subscribePomodoro(listener: (snapshot: PomodoroSnapshot) => void): () => void {
  listeners.add(listener);
  tick ??= setInterval(() => {
    endPhase();
    notifyListeners();
  }, TICK_MS);
  tell(listener, pomodoroSnapshot());
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    clearInterval(tick);
    tick = undefined;
  };
}

export function notifyListeners(): void {
  const snapshot = pomodoroSnapshot();
  for (const listener of listeners) tell(listener, snapshot);
}

function tell(listener: (snapshot: PomodoroSnapshot) => void, snapshot: PomodoroSnapshot): void {
  try {
    listener(snapshot);
  } catch {
    // One broken screen must not stop the timer of the others.
  }
}

function publish(next: PomodoroState): void {
  state = next;
  storeTimer();
  outlets.show();
  outlets.save();
  notifyListeners();
}

/** Begins a focus phase, with the stored lengths unless others are given. */
export function startPomodoro(given: Partial<PomodoroMinutes> = {}): void {
  silencePomodoroAlarm();
  unlockSound();
  const stored = getPomodoroPrefs();
  const minutes = {
    focusMin: clampMinutes('focusMin', given.focusMin ?? stored.focusMin, 25),
    breakMin: clampMinutes('breakMin', given.breakMin ?? stored.breakMin, 5),
  };
  publish(startTimer(minutes, Date.now()));
}

export function pausePomodoro(): void {
  silencePomodoroAlarm();
  if (isRunning(state)) publish(pauseTimer(state, Date.now()));
}

export function resumePomodoro(): void {
  silencePomodoroAlarm();
  unlockSound();
  if (isActive(state) && !isRunning(state)) publish(resumeTimer(state, Date.now()));
}

export function skipPomodoroPhase(): void {
  silencePomodoroAlarm();
  if (!isActive(state)) return;
  logInterrupted();
  publish(skipPhase(state, Date.now()));
}

export function stopPomodoro(): void {
  silencePomodoroAlarm();
  logInterrupted();
  publish(idleTimer(getPomodoroPrefs()));
}

function logInterrupted(): void {
  const block = interruptedBlock(state, Date.now());
  if (block) outlets.log(block);
}

export function silencePomodoroAlarm(): void {
  if (silenceAlarm()) notifyListeners();
}

export function setPomodoroSound(on: boolean): void {
  storeSound(on);
  if (!on) silenceAlarm();
  // The phone's own timer rings by itself.
  if (isActive(state)) outlets.show();
  notifyListeners();
}

/** New lengths count from the next phase on: the end of the current one doesn't move. */
export function applyPomodoroDurations(minutes: PomodoroMinutes): void {
  const next = { ...state, ...lengthsOf(minutes) };
  if (isActive(state)) {
    publish(next);
    return;
  }
  state = next;
  notifyListeners();
}
