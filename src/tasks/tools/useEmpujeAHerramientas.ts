import { useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { sincronizar } from '../../backend/calls/outsideTools';
import { useAuth } from '../../backend/session';
import { type CuentaExterna, lugaresDe } from '../../records/outsideTools';
import type { Herramienta } from '../../records/task';
import { HERRAMIENTAS } from '../../records/taskReadOnly';
import { useCuentasExternas } from '../../taskPieces/outside/useHerramientas';

const REST_MS = 2500;

/**
 * Takes changes of tasks to ClickUp and Jira once they have paused, and brings what changed there when
 * somebody comes back to the page. Without tools in use it does nothing. The function stays the same.
 */
export function useEmpujeAHerramientas(workspaceId: string): () => void {
  const { getToken } = useAuth();
  const { cuentas: clickup } = useCuentasExternas('clickup', workspaceId);
  const { cuentas: jira } = useCuentasExternas('jira', workspaceId);
  const latest = useRef({ workspaceId, clickup, jira });
  useLayoutEffect(() => {
    latest.current = { workspaceId, clickup, jira };
  });

  const push = useMemo(() => {
    const timers: Partial<Record<Herramienta, ReturnType<typeof setTimeout>>> = {};
    return () => {
      for (const tool of HERRAMIENTAS) {
        if (!latest.current[tool].some(isInUse)) continue;
        clearTimeout(timers[tool]);
        timers[tool] = setTimeout(() => {
          // The server goes on trying by itself.
          sincronizar[tool](latest.current.workspaceId, getToken()).catch(() => {});
        }, REST_MS);
      }
    };
  }, [getToken]);

  useEffect(() => {
    const onVisible = () => {
      if (document.visibilityState === 'visible') push();
    };
    document.addEventListener('visibilitychange', onVisible);
    return () => document.removeEventListener('visibilitychange', onVisible);
  }, [push]);
  return push;
}

const isInUse = (account: CuentaExterna): boolean =>
  account.status === 'active' && lugaresDe(account).some(({ sync_enabled }) => sync_enabled);
