import { queryOptions } from '@tanstack/react-query';
import { traerPanelDeProyectos } from '../../backend/calls/projects';

const FRESH_MS = 5 * 60_000;

/** The project panel of a workspace, read once for all who show something of it. */
export const panelDeProyectos = (workspaceId: string | null, getToken: () => string | null) =>
  queryOptions({
    queryKey: ['panel-proyectos', workspaceId, 'panel'],
    queryFn: () => traerPanelDeProyectos(workspaceId ?? '', getToken()),
    staleTime: FRESH_MS,
    retry: false,
  });
