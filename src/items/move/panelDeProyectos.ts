import { queryOptions } from '@tanstack/react-query';
import { leerPanelDeProyectos } from '../../backend/calls/projects';

const FRESH_MS = 5 * 60_000;

/** The project panel of a workspace and what recaps say of its tasks, read once for all who show something of it. */
export const lecturaDelPanel = (workspaceId: string | null, getToken: () => string | null) =>
  queryOptions({
    queryKey: ['panel-proyectos', workspaceId, 'lectura'],
    queryFn: () => leerPanelDeProyectos(workspaceId ?? '', getToken()),
    staleTime: FRESH_MS,
    retry: false,
  });

export const panelDeProyectos = (workspaceId: string | null, getToken: () => string | null) =>
  queryOptions({
    ...lecturaDelPanel(workspaceId, getToken),
    select: ({ panel }) => panel,
  });
