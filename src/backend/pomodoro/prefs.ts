import { askHost } from '../../platform/desktopBridge';
import { readText, writeText } from '../../platform/storage';
import { clampMinutes, USUAL_MINUTES } from '../../records/pomodoro';
import type { PomodoroPrefs } from '../../records/profile';

const FOCUS_KEY = 'qv_pomodoro_focus_min';
const BREAK_KEY = 'qv_pomodoro_break_min';
const CHECKIN_KEY = 'qv_pomodoro_checkin';

export type GivenPrefs = { [Name in keyof PomodoroPrefs]?: unknown };

/** What this device remembers. */
export function getPomodoroPrefs(): PomodoroPrefs {
  return clampPrefs({
    focusMin: readText(FOCUS_KEY),
    breakMin: readText(BREAK_KEY),
    checkin: readText(CHECKIN_KEY) === '1',
  });
}

/** Holds the given minutes within their bounds; what can't be read takes the fallback. */
export function clampPrefs(given: GivenPrefs, fallback = USUAL_MINUTES): PomodoroPrefs {
  return {
    focusMin: clampMinutes('focusMin', given.focusMin, fallback.focusMin),
    breakMin: clampMinutes('breakMin', given.breakMin, fallback.breakMin),
    checkin: typeof given.checkin === 'boolean' ? given.checkin : getPomodoroPrefs().checkin,
  };
}

export function storePrefs({ focusMin, breakMin, checkin }: PomodoroPrefs): void {
  writeText(FOCUS_KEY, String(focusMin));
  writeText(BREAK_KEY, String(breakMin));
  writeText(CHECKIN_KEY, checkin ? '1' : '0');
  void askHost((host) => host.setPomodoroConfig?.({ focusMin, breakMin }));
}
