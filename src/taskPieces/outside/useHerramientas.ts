import { useEffect, useMemo } from 'react';
import { listarCuentas } from '../../backend/calls/outsideTools';
import { eventBus } from '../../backend/events';
import { type List, useRows } from '../../backend/lists';
import {
  armarCatalogoDeEstados,
  type CuentaExterna,
  type EstadosDeTareaExterna,
  estadosExternosDeTarea,
} from '../../records/outsideTools';
import { esProvisoria, type Herramienta, type ScreenTask } from '../../records/task';
import { esSoloLectura } from '../../records/taskReadOnly';
import { type Destinos, destinosDe } from './destinos';

const cuentasDe = (herramienta: Herramienta): List<CuentaExterna> => ({
  name: `cuentas de ${herramienta}`,
  event: 'workspace:tools:changed',
  read: async (workspaceId, token) =>
    (await listarCuentas[herramienta](workspaceId, token)).accounts,
});

const CUENTAS: Record<Herramienta, List<CuentaExterna>> = {
  clickup: cuentasDe('clickup'),
  jira: cuentasDe('jira'),
};

/** The ClickUp workspaces or Jira sites that a workspace is connected to. */
export function useCuentasExternas(herramienta: Herramienta, workspaceId: string | null) {
  const { rows: cuentas, ...read } = useRows(CUENTAS[herramienta], workspaceId);
  const { refetch } = read;
  useEffect(
    () =>
      eventBus.on(`${herramienta}:config-changed`, (changed) => {
        const isHere = !changed.workspaceId || changed.workspaceId === workspaceId;
        if (isHere && workspaceId !== null) void refetch();
      }),
    [herramienta, workspaceId, refetch],
  );
  return { ...read, cuentas };
}

export interface HerramientasExternas {
  destinos: Record<Herramienta, Destinos>;
  /** The statuses that a task can take where it also lives; null where it can take none. */
  catalogoDe: (task: ScreenTask | null | undefined) => EstadosDeTareaExterna | null;
}

/** Where the tasks of a workspace can also live. On somebody else's board there is no workspace. */
export function useHerramientas(workspaceId: string | null): HerramientasExternas {
  const { cuentas: clickup } = useCuentasExternas('clickup', workspaceId);
  const { cuentas: jira } = useCuentasExternas('jira', workspaceId);
  return useMemo(() => {
    const statuses = [
      armarCatalogoDeEstados(clickup, 'lists'),
      armarCatalogoDeEstados(jira, 'projects'),
    ] as const;
    return {
      destinos: { clickup: destinosDe(clickup), jira: destinosDe(jira) },
      catalogoDe: (task) =>
        !task || esProvisoria(task) || esSoloLectura(task)
          ? null
          : estadosExternosDeTarea(task, ...statuses),
    };
  }, [clickup, jira]);
}
