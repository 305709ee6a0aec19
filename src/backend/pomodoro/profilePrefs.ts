import type { PomodoroPrefs } from '../../records/profile';
import { getUserProfile, updateUserProfile } from '../calls/workspaces';
import { clampPrefs, type GivenPrefs, getPomodoroPrefs, storePrefs } from './prefs';
import { applyPomodoroDurations } from './timer';

/** Takes over what the person chose on another device. A running timer keeps its lengths. */
export async function loadPomodoroPrefs(token: string | null): Promise<PomodoroPrefs> {
  const local = getPomodoroPrefs();
  if (!token) return local;
  try {
    const given = (await getUserProfile(token))?.pomodoro_prefs;
    if (!given) return local;
    const prefs = clampPrefs(given, local);
    storePrefs(prefs);
    return prefs;
  } catch {
    return local;
  }
}

export async function savePomodoroPrefs(
  given: GivenPrefs,
  token: string | null,
): Promise<PomodoroPrefs> {
  const prefs = clampPrefs(given);
  storePrefs(prefs);
  applyPomodoroDurations(prefs);
  // This device keeps them in any case.
  if (token) await updateUserProfile({ pomodoro_prefs: prefs }, token).catch(() => {});
  return prefs;
}
