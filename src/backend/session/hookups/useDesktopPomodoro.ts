import { useEffect } from 'react';
import { askHost, desktopBridge } from '../../../platform/desktopBridge';
import {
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
    return subscribePomodoro(({ activo, corriendo, pausado, fase, restanteMs }) => {
      const timer = { activo, corriendo, pausado, fase, restanteMs };
      void askHost((host) => host.setPomodoroState?.(timer));
    });
  }, []);

  useEffect(() => onWindowEvent('qv-tray-pomodoro', (order) => TRAY_ORDERS[order]?.()), []);
}
