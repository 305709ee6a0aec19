import { useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { sincronizar } from '../../backend/calls/outsideTools';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { type CuentaExterna, lugaresDe } from '../../records/outsideTools';
import type { Herramienta } from '../../records/task';
import { HERRAMIENTAS } from '../../records/taskReadOnly';
import { useCuentasExternas } from '../../taskPieces/outside/useHerramientas';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import type { TareaGuardada } from '../store/useTaskOperations';
import { rechazoDe } from './rechazoDe';

const REST_MS = 2500;

type Pending = Map<number, string> | 'all';

/**
 * Takes changes of tasks to ClickUp and Jira once they have paused, and brings what changed there when
 * somebody comes back to the page. Without tools in use it does nothing. The function stays the same.
 */
export function useEmpujeAHerramientas(workspaceId: string): (task?: TareaGuardada) => void {
  const { getToken } = useAuth();
  const { cuentas: clickup } = useCuentasExternas('clickup', workspaceId);
  const { cuentas: jira } = useCuentasExternas('jira', workspaceId);
  const latest = useRef({ workspaceId, clickup, jira });
  useLayoutEffect(() => {
    latest.current = { workspaceId, clickup, jira };
  });

  const push = useMemo(() => {
    const timers: Partial<Record<Herramienta, ReturnType<typeof setTimeout>>> = {};
    const pending: Partial<Record<Herramienta, Pending>> = {};

    const sync = async (tool: Herramienta) => {
      const changed = pending[tool] ?? 'all';
      delete pending[tool];
      const options = changed === 'all' ? {} : { tareas: [...changed.keys()] };
      const reply = await sincronizar[tool](latest.current.workspaceId, getToken(), options);
      for (const title of changed === 'all' ? [] : changed.values()) {
        const detalle = rechazoDe(title, reply?.stats.errors ?? []);
        if (!detalle) continue;
        sendWindowEvent('qv:tarea-externa-rechazada', {
          code: 'rechazado_por_herramienta',
          mensaje: `${nombreDeHerramienta(tool)}: ${detalle}`,
        });
      }
    };

    return (task?: TareaGuardada) => {
      for (const tool of HERRAMIENTAS) {
        if (!latest.current[tool].some(isInUse)) continue;
        const before = pending[tool] ?? new Map<number, string>();
        pending[tool] = task && before !== 'all' ? before.set(Number(task.id), task.title) : 'all';
        clearTimeout(timers[tool]);
        timers[tool] = setTimeout(() => {
          // The server goes on trying by itself.
          sync(tool).catch(() => {});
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
