import { useEffect, useEffectEvent, useRef } from 'react';
import { everyNight } from '../../platform/everyNight';
import { puede } from '../../records/roles';
import type { WorkspaceRole } from '../../records/workspace';
import { useIsPageOpen } from '../../ui/useIsPageOpen';
import type { Seccion } from '../types';
import { cerrarDiasPasados } from './dayClosing/cerrarDiasPasados';
import { answerOtherTabs } from './dayClosing/openNotes';

const HOUR = 3_600_000;
const PAUSE = 3 * 60_000;

interface RutinaDiaria {
  selectedWorkspaceId: string | null;
  /** The person's standing in that workspace. */
  role: WorkspaceRole | undefined;
  token: string | null;
  activeTab: Seccion;
}

/** Closes the days that have passed: once the page is there, every hour, just after midnight, and on entering them. */
export function useRutinaDiaria({
  selectedWorkspaceId,
  role,
  token,
  activeTab,
}: RutinaDiaria): void {
  const workspaceId = puede(role, 'write') ? selectedWorkspaceId : null;
  const isPageOpen = useIsPageOpen();
  const lastRun = useRef(Number.NEGATIVE_INFINITY);

  const isOpen = useEffectEvent((id: string) => id === workspaceId);
  const run = useEffectEvent(() => {
    if (!workspaceId || !token || !isPageOpen) return;
    lastRun.current = Date.now();
    void cerrarDiasPasados(workspaceId, token, isOpen);
  });

  useEffect(answerOtherTabs, []);

  useEffect(() => {
    if (workspaceId && token && isPageOpen) run();
  }, [workspaceId, token, isPageOpen]);

  useEffect(() => {
    if (!workspaceId || !token) return;
    const hourly = setInterval(run, HOUR);
    const stopNightly = everyNight(run, 10);
    return () => {
      clearInterval(hourly);
      stopNightly();
    };
  }, [workspaceId, token]);

  useEffect(() => {
    if (activeTab === 'dailynotes' && Date.now() - lastRun.current >= PAUSE) run();
  }, [activeTab]);
}
