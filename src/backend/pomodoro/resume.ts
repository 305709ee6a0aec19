import { IS_NATIVE } from '../../platform/detect';
import { nativePlugin, type PluginEvents } from '../../platform/nativeShell';
import { markRinging, stopRinging } from './alarm';
import { pollPomodoroState } from './channel';
import { withNativeTimer } from './nativeTimer';

type AppPlugin = PluginEvents<{ appStateChange: { isActive: boolean } }>;

/** Catches up when the person comes back to the page. Returns the function that stops. */
export function watchPomodoroResume(): () => void {
  return IS_NATIVE ? watchApp() : watchPage();
}

function watchPage(): () => void {
  const catchUp = () => {
    if (!document.hidden) void pollPomodoroState();
  };
  document.addEventListener('visibilitychange', catchUp);
  window.addEventListener('focus', catchUp);
  window.addEventListener('online', catchUp);
  return () => {
    document.removeEventListener('visibilitychange', catchUp);
    window.removeEventListener('focus', catchUp);
    window.removeEventListener('online', catchUp);
  };
}

function watchApp(): () => void {
  const listener = Promise.resolve(
    nativePlugin<AppPlugin>('App')?.addListener('appStateChange', async ({ isActive }) => {
      if (!isActive) return;
      const timer = await withNativeTimer((native) => native.estado());
      if (timer?.activo && timer.sonando) markRinging();
      else stopRinging();
      await pollPomodoroState(true);
    }),
  );
  return () => {
    listener.then((added) => added?.remove()).catch(() => {});
  };
}
