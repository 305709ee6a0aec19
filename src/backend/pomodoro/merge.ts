import { asPhase, isActive, type PomodoroState, phaseLength } from '../../records/pomodoro';
import { markRinging, stopRinging } from './alarm';
import { showOnHost } from './host';
import type { NativeTimerState } from './nativeTimer';
import { isLocalChangeGuarded, savePomodoroState, takeStamp } from './serverCopy';
import { adoptState, notifyListeners, resetTimer, silencePomodoroAlarm, timerState } from './timer';

/** A timer as another device, the server or the phone's system describes it. */
export type ForeignState = NativeTimerState & { actualizadoEn?: unknown; actualizado_en?: unknown };

type Source = 'nativo' | 'servidor';

/** Takes over a timer from elsewhere unless the local one is newer; answers whether one runs. */
export function mergePomodoroState(
  foreign: ForeignState | null | undefined,
  source: Source = 'nativo',
): boolean {
  if (!foreign) return false;
  const local = timerState();
  if (source === 'servidor' && (isLocalChangeGuarded() || !takeStamp(foreign))) {
    return isActive(local);
  }

  if (!foreign.activo) {
    if (isActive(local)) {
      resetTimer();
      silencePomodoroAlarm();
      handOn(source);
    }
    return false;
  }

  if (source === 'nativo' && foreign.sonando === true) markRinging();
  if (source === 'nativo' && foreign.sonando === false) stopRinging();
  adoptState(combine(foreign, local, Date.now()));
  handOn(source);
  return true;
}

/** Each side learns what came from the other. */
function handOn(source: Source): void {
  if (source === 'servidor') showOnHost();
  else savePomodoroState();
  notifyListeners();
}

function combine(foreign: ForeignState, local: PomodoroState, now: number): PomodoroState {
  const paused = Boolean(foreign.pausado);
  const finMs = paused ? null : Number(foreign.finMs) || null;
  const restanteMs = paused ? Number(foreign.restanteMs) || 0 : null;
  const fase = asPhase(foreign.fase);
  const isSameBlock =
    fase === local.fase &&
    finMs === local.finMs &&
    restanteMs === local.restanteMs &&
    (!foreign.inicioMs || Number(foreign.inicioMs) === local.inicioMs);
  // What the other side leaves out is known here when both speak of the same block.
  const known = isSameBlock ? local : null;
  const state: PomodoroState = {
    fase,
    finMs,
    restanteMs,
    focusMs: Number(foreign.focusMs) || local.focusMs,
    breakMs: Number(foreign.breakMs) || local.breakMs,
    inicioMs: Number(foreign.inicioMs) || (known?.inicioMs ?? null),
    pausaMs: Number(foreign.pausaMs) || (known?.pausaMs ?? 0),
    pausaDesde: paused ? (known?.pausaDesde ?? now) : null,
  };
  const end = state.finMs ?? now + (state.restanteMs ?? 0);
  state.inicioMs ??= end - phaseLength(state) - state.pausaMs;
  return state;
}
