import { IS_NATIVE } from '../../platform/detect';
import { onAppEvent } from '../../platform/nativeShell';
import { onPageReturn } from '../../platform/pageReturn';
import { markRinging, stopRinging } from './alarm';
import { pollPomodoroState } from './channel';
import { withNativeTimer } from './nativeTimer';

/** Catches up when the person comes back to the page. Returns the function that stops. */
export function watchPomodoroResume(): () => void {
  return IS_NATIVE ? watchApp() : watchPage();
}

function watchPage(): () => void {
  const catchUp = () => void pollPomodoroState();
  const stopWatching = onPageReturn(catchUp);
  window.addEventListener('online', catchUp);
  return () => {
    stopWatching();
    window.removeEventListener('online', catchUp);
  };
}

function watchApp(): () => void {
  return onAppEvent('appStateChange', async ({ isActive }) => {
    if (!isActive) return;
    const timer = await withNativeTimer((native) => native.estado());
    if (timer?.activo && timer.sonando) markRinging();
    else stopRinging();
    await pollPomodoroState(true);
  });
}
