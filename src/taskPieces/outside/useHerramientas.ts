import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { listarCuentas } from '../../backend/calls/outsideTools';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import {
  armarCatalogoDeEstados,
  type CuentaExterna,
  type EstadosDeTareaExterna,
  estadosExternosDeTarea,
} from '../../records/outsideTools';
import { esProvisoria, type Herramienta, type ScreenTask } from '../../records/task';
import { esSoloLectura } from '../../records/taskReadOnly';
import { type Destinos, destinosDe } from './destinos';

const NINGUNA: CuentaExterna[] = [];

export const claveDeCuentas = (herramienta: Herramienta, workspaceId: string | null) => [
  'cuentas externas',
  herramienta,
  workspaceId,
];

/** The ClickUp workspaces or Jira sites that a workspace is connected to. */
export function useCuentasExternas(herramienta: Herramienta, workspaceId: string | null) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const queryKey = useMemo(
    () => claveDeCuentas(herramienta, workspaceId),
    [herramienta, workspaceId],
  );
  useEffect(
    () =>
      eventBus.on(`${herramienta}:config-changed`, (changed) => {
        if (!changed.workspaceId || changed.workspaceId === workspaceId) {
          void client.invalidateQueries({ queryKey });
        }
      }),
    [client, herramienta, workspaceId, queryKey],
  );
  const query = useQuery({
    queryKey,
    enabled: workspaceId !== null,
    queryFn: async () => (await listarCuentas[herramienta](workspaceId ?? '', getToken())).accounts,
    staleTime: 60_000,
  });
  return { ...query, cuentas: query.data ?? NINGUNA };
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
