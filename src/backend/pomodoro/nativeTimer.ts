import { IS_NATIVE } from '../../platform/detect';
import { nativePlugin, type PluginEvents } from '../../platform/nativeShell';
import type { PomodoroPhase } from '../../records/pomodoro';

/** The timer as the phone's system shows it, also while the page sleeps. */
export interface NativeTimerState {
  activo: boolean;
  sonando?: boolean;
  fase?: string;
  finMs?: number;
  restanteMs?: number;
  focusMs?: number;
  breakMs?: number;
  inicioMs?: number;
  pausaMs?: number;
  pausado?: boolean;
}

interface NativeTimer extends PluginEvents<{ cambio: NativeTimerState }> {
  estado(): Promise<NativeTimerState | null | undefined>;
  mostrar(timer: {
    alarmaSonora: boolean;
    fase: PomodoroPhase;
    finMs: number;
    restanteMs: number;
    focusMs: number;
    breakMs: number;
    pausado: boolean;
    /** A phase has just ended: the phone alerts. */
    avisar: boolean;
  }): Promise<void>;
  detener(): Promise<void>;
  callar(): Promise<void>;
  pedirPermiso(): Promise<{ otorgado?: boolean }>;
}

/** Runs an operation of the phone's timer. Without a phone, or when it fails, answers nothing. */
export async function withNativeTimer<Result>(
  run: (timer: NativeTimer) => Promise<Result> | Result,
): Promise<Result | undefined> {
  const timer = IS_NATIVE ? nativePlugin<NativeTimer>('Pomodoro') : null;
  try {
    return timer ? await run(timer) : undefined;
  } catch {
    return undefined;
  }
}
