import { useEffect } from 'react';
import { askHost } from '../../../platform/desktopBridge';
import { connectPomodoro, disconnectPomodoro, loadPomodoroPrefs } from '../../pomodoro';

/** The timer belongs to the person who is signed in. */
export function usePomodoroSession(
  token: string | null,
  userId: string | undefined,
  initializing: boolean,
) {
  useEffect(() => {
    if (initializing) return;
    if (!token) {
      disconnectPomodoro();
      return;
    }
    void tellHostLengths(token);
    connectPomodoro({ token, userId });
  }, [token, userId, initializing]);
}

async function tellHostLengths(token: string) {
  const { focusMin, breakMin } = await loadPomodoroPrefs(token);
  await askHost((host) => host.setPomodoroConfig?.({ focusMin, breakMin }));
}
