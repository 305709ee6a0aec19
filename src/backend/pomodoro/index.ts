import { IS_NATIVE } from '../../platform/detect';
import { queuePomodoroBlock } from './blockLog';
import { showOnHost } from './host';
import { mergePomodoroState } from './merge';
import { withNativeTimer } from './nativeTimer';
import { savePomodoroState } from './serverCopy';
import { restoreTimer } from './timer';

export { isPomodoroSoundOn } from './alarm';
export { getPomodoroLog } from './blockLog';
export { requestPomodoroPermission } from './notifications';
export { getPomodoroPrefs } from './prefs';
export { loadPomodoroPrefs, savePomodoroPrefs } from './profilePrefs';
export { connectPomodoro, disconnectPomodoro } from './session';
export {
  type PomodoroSnapshot,
  pausePomodoro,
  pomodoroSnapshot,
  resumePomodoro,
  setPomodoroSound,
  silencePomodoroAlarm,
  skipPomodoroPhase,
  startPomodoro,
  stopPomodoro,
  subscribePomodoro,
} from './timer';

// The one timer of the page starts with the page, whether or not a screen shows it.
restoreTimer({ show: showOnHost, save: savePomodoroState, log: queuePomodoroBlock });
setTimeout(attachToHost);

function attachToHost(): void {
  if (!IS_NATIVE) {
    showOnHost();
    return;
  }
  void withNativeTimer(async (timer) => {
    if (mergePomodoroState(await timer.estado())) showOnHost();
    await timer.addListener('cambio', (state) => mergePomodoroState(state));
  });
}
