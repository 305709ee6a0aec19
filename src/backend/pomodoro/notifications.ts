import { traducir } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import { POMODORO_FOCUS, type PomodoroState, phaseLength } from '../../records/pomodoro';
import { withNativeTimer } from './nativeTimer';

/** Asks to be allowed to notify; answers whether it is. */
export async function requestPomodoroPermission(): Promise<boolean> {
  if (IS_NATIVE) {
    const answer = await withNativeTimer((timer) => timer.pedirPermiso());
    return answer?.otorgado !== false;
  }
  if (typeof Notification === 'undefined') return false;
  if (Notification.permission !== 'default') return Notification.permission === 'granted';
  try {
    return (await Notification.requestPermission()) === 'granted';
  } catch {
    return false;
  }
}

/** Tells which phase begins, for whoever looks at another window. */
export function notifyPhase(state: PomodoroState): void {
  const n = Math.round(phaseLength(state) / 60_000);
  const [title, body] =
    state.fase === POMODORO_FOCUS
      ? [
          traducir('Pomodoro — ¡A concentrarse!'),
          traducir('Empieza un bloque de foco de {{n}} min.', { n }),
        ]
      : [traducir('Pomodoro — Descanso'), traducir('Tomate {{n}} min de descanso.', { n })];
  try {
    if (Notification.permission !== 'granted') return;
    new Notification(title, { body, icon: '/pwa-192x192.png', tag: 'qv-pomodoro' });
  } catch {
    // Some browsers only notify from a worker; the alarm still rings.
  }
}
