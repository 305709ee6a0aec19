import { flushPomodoroBlocks, forgetSentBlocks } from './blockLog';
import {
  hasChannel,
  joinPomodoroChannel,
  pollPomodoroState,
  startPolling,
  stopFollowing,
} from './channel';
import { currentConnection, type PomodoroConnection, setConnection } from './connection';
import { showOnHost } from './host';
import { watchPomodoroResume } from './resume';
import { forgetServerCopy, isSavePending, sendSoon } from './serverCopy';
import { notifyListeners, resetTimer, silencePomodoroAlarm } from './timer';

let stopWatching: (() => void) | null = null;

/** Ties the timer to a session; again after every new token. */
export async function connectPomodoro({
  token,
  userId,
}: {
  token: string | null;
  userId: string | null | undefined;
}): Promise<void> {
  if (!token || !userId) return;
  const before = currentConnection();
  if (before && before.userId !== userId) disconnectPomodoro();
  const unchanged = before?.token === token && before.userId === userId;
  const connection: PomodoroConnection = unchanged ? before : { token, userId };
  setConnection(connection);

  // Whoever joins the channel asks for the timer then: only now would be to ask twice.
  if (!unchanged || !hasChannel()) {
    unfollow();
    stopWatching = watchPomodoroResume();
    void joinPomodoroChannel();
  } else await pollPomodoroState(true);
  if (connection !== currentConnection()) return;
  void flushPomodoroBlocks();
  if (isSavePending()) sendSoon();
  startPolling();
}

function unfollow(): void {
  stopFollowing();
  stopWatching?.();
  stopWatching = null;
}

/** Ends the session's timer on this device; on the server and on other devices it runs on. */
export function disconnectPomodoro(): void {
  silencePomodoroAlarm();
  unfollow();
  setConnection(null);
  forgetServerCopy();
  forgetSentBlocks();
  resetTimer();
  showOnHost();
  notifyListeners();
}
