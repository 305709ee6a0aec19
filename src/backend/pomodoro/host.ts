import { IS_NATIVE, isDesktopApp } from '../../platform/detect';
import { isActive, isRunning } from '../../records/pomodoro';
import { isPomodoroSoundOn } from './alarm';
import { withNativeTimer } from './nativeTimer';
import { notifyPhase } from './notifications';
import { endPhase, notifyListeners, timerState } from './timer';

const LONGEST_WAIT_MS = 86_400_000;

let phaseEnd: ReturnType<typeof setTimeout> | undefined;

/** Shows the timer on the phone; in a browser, wakes the page when the phase ends, and tells that one has ended. */
export function showOnHost(avisar = false): void {
  if (IS_NATIVE) pushToPhone(avisar);
  if (IS_NATIVE || isDesktopApp()) return;
  // Whichever timer of the page found out first: browsers run those of a hidden one late.
  if (avisar) notifyPhase(timerState());
  armPhaseEnd();
}

function pushToPhone(avisar: boolean): void {
  const state = timerState();
  void withNativeTimer((timer) => {
    if (!isActive(state)) return timer.detener();
    const { fase, finMs, restanteMs, focusMs, breakMs } = state;
    return timer.mostrar({
      alarmaSonora: isPomodoroSoundOn(),
      fase,
      finMs: finMs ?? 0,
      restanteMs: restanteMs ?? 0,
      focusMs,
      breakMs,
      pausado: !isRunning(state),
      avisar,
    });
  });
}

function armPhaseEnd(): void {
  clearTimeout(phaseEnd);
  const state = timerState();
  if (!isRunning(state)) return;
  const left = state.finMs - Date.now();
  if (left <= 0 || left > LONGEST_WAIT_MS) return;
  phaseEnd = setTimeout(() => {
    // Ending the phase arms the next one.
    if (!endPhase()) return armPhaseEnd();
    notifyListeners();
  }, left);
}
