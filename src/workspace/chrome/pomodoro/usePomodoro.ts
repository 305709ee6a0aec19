import { useEffect, useState } from 'react';
import {
  type PomodoroSnapshot,
  pomodoroSnapshot,
  subscribePomodoro,
} from '../../../backend/pomodoro';

/** The timer as it stands now, drawn anew every second. */
export function usePomodoro(): PomodoroSnapshot {
  const [snapshot, setSnapshot] = useState(pomodoroSnapshot);
  useEffect(() => subscribePomodoro(setSnapshot), []);
  return snapshot;
}
