import { IS_NATIVE, isDesktopApp } from '../../platform/detect';
import { nativePlugin } from '../../platform/nativeShell';
import { readText, writeText } from '../../platform/storage';
import { withNativeTimer } from './nativeTimer';
import { beep, vibrate } from './sound';

const SOUND_KEY = 'qv_pomodoro_alarma_sonora';
const LONGEST_RING_MS = 300_000;
const REPEAT_MS = 1800;

interface Haptics {
  notification(kind: { type: 'SUCCESS' }): Promise<void>;
}

let ringing = false;
let silencer: ReturnType<typeof setTimeout> | undefined;
let repeat: ReturnType<typeof setInterval> | undefined;

export const isRinging = () => ringing;

export const isPomodoroSoundOn = () => readText(SOUND_KEY) !== '0';
export const storeSound = (on: boolean) => writeText(SOUND_KEY, on ? '1' : '0');

/** Rings until silenced, and calls `silence` when nobody did. The desktop host alerts by itself. */
export function ringAlarm(silence: () => void): void {
  if (isDesktopApp()) return;
  markRinging();
  clearTimeout(silencer);
  silencer = setTimeout(silence, LONGEST_RING_MS);
  if (IS_NATIVE) {
    void nativePlugin<Haptics>('Haptics')
      ?.notification({ type: 'SUCCESS' })
      .catch(() => {});
    return;
  }
  clearInterval(repeat);
  alert();
  if (isPomodoroSoundOn()) repeat = setInterval(alert, REPEAT_MS);
}

function alert(): void {
  vibrate([450, 250, 450]);
  if (isPomodoroSoundOn()) beep();
}

/** The phone's own timer rings. */
export function markRinging(): void {
  ringing = true;
}

/** The phone's own timer went silent; it needs not be told. */
export function stopRinging(): void {
  ringing = false;
  clearTimeout(silencer);
  clearInterval(repeat);
}

/** Answers whether the alarm was ringing. */
export function silenceAlarm(): boolean {
  if (!ringing) return false;
  stopRinging();
  vibrate(0);
  void withNativeTimer((timer) => timer.callar());
  return true;
}
