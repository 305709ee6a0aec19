import { useEffect } from 'react';
import { desktopBridge } from '../../../platform/desktopBridge';
import {
  type PomodoroSnapshot,
  pausePomodoro,
  resumePomodoro,
  startPomodoro,
  stopPomodoro,
  subscribePomodoro,
} from '../../pomodoro';
import { onWindowEvent } from '../../windowEvents';

const TRAY_ORDERS: Record<string, () => void> = {
  empezar: () => startPomodoro(),
  pausar: pausePomodoro,
  reanudar: resumePomodoro,
  terminar: stopPomodoro,
};

/** The desktop host shows the timer in its tray, and drives it from there. */
export function useDesktopPomodoro() {
  useEffect(() => {
    if (!desktopBridge()?.setPomodoroState) return;
    return subscribePomodoro((snapshot) => {
      tellHost(snapshot).catch(() => {});
    });
  }, []);

  useEffect(() => onWindowEvent('qv-tray-pomodoro', (order) => TRAY_ORDERS[order]?.()), []);
}

async function tellHost({ activo, corriendo, pausado, fase, restanteMs }: PomodoroSnapshot) {
  await desktopBridge()?.setPomodoroState?.({ activo, corriendo, pausado, fase, restanteMs });
}
