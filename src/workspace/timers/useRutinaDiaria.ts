import { useEffect, useRef } from 'react';
import type { Seccion } from '../types';
import { cerrarDiasPasados } from './dayClosing/cerrarDiasPasados';

const HOUR = 3_600_000;
const PAUSE = 3 * 60_000;

/** Closes the days that have passed: now, every hour, and just after midnight. */
export function useRutinaDiaria({
  selectedWorkspaceId,
  token,
  activeTab,
}: {
  selectedWorkspaceId: string | null;
  token: string | null;
  activeTab: Seccion;
}): void {
  const lastRun = useRef(Number.NEGATIVE_INFINITY);
  const latest = useRef({ selectedWorkspaceId, token });
  useEffect(() => {
    latest.current = { selectedWorkspaceId, token };
  });

  useEffect(() => {
    if (!selectedWorkspaceId || !token) return;
    const run = () => {
      lastRun.current = Date.now();
      void cerrarDiasPasados(selectedWorkspaceId, token, isCurrent);
    };
    const isCurrent = () => latest.current.selectedWorkspaceId === selectedWorkspaceId;
    let nightly: ReturnType<typeof setTimeout>;
    const scheduleNight = () => {
      nightly = setTimeout(() => {
        run();
        scheduleNight();
      }, untilNextDay());
    };
    run();
    scheduleNight();
    const hourly = setInterval(run, HOUR);
    return () => {
      clearTimeout(nightly);
      clearInterval(hourly);
    };
  }, [selectedWorkspaceId, token]);

  useEffect(() => {
    if (activeTab !== 'dailynotes' || Date.now() - lastRun.current < PAUSE) return;
    const { selectedWorkspaceId: workspaceId, token: current } = latest.current;
    if (!workspaceId || !current) return;
    lastRun.current = Date.now();
    void cerrarDiasPasados(
      workspaceId,
      current,
      () => latest.current.selectedWorkspaceId === workspaceId,
    );
  }, [activeTab]);
}

/** Until ten seconds into tomorrow: by then every clock of the day has turned. */
export function untilNextDay(now = new Date()): number {
  const next = new Date(now);
  next.setDate(next.getDate() + 1);
  next.setHours(0, 0, 10, 0);
  return Math.max(1000, next.getTime() - now.getTime());
}
