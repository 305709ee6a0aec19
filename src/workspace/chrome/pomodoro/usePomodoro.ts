import { useEffect, useState } from 'react';
import {
  type PomodoroSnapshot,
  pomodoroSnapshot,
  subscribePomodoro,
} from '../../../backend/pomodoro';

/** The timer as it stands now, drawn anew every second that it runs. */
export function usePomodoro(): PomodoroSnapshot {
  const [snapshot, setSnapshot] = useState(pomodoroSnapshot);
  useEffect(
    () => subscribePomodoro((now) => setSnapshot((shown) => (isSame(shown, now) ? shown : now))),
    [],
  );
  return snapshot;
}

const isSame = (one: PomodoroSnapshot, other: PomodoroSnapshot) =>
  Object.entries(one).every(([name, value]) => other[name as keyof PomodoroSnapshot] === value);
