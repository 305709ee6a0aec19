import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { getWorkspaceRelations } from '../../backend/calls/atlas';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { normalizarTipoDeEntidad } from '../../records/entity';
import { relacionadas } from '../../records/taskRelations';
import { useTasksData, useTasksHost } from '../screen/contexts';
import { type Familias, familiasDeProyectos } from './projectFamilies';

/** Which projects belong to which. */
export function useFamilias(): Familias {
  const { workspaceId } = useTasksHost();
  const { entidades, tareas } = useTasksData();
  const { getToken } = useAuth();
  const { data: relations, refetch } = useQuery({
    queryKey: ['relaciones del atlas', workspaceId],
    queryFn: () => getWorkspaceRelations(workspaceId, getToken()),
    staleTime: 0,
  });
  useEffect(
    () =>
      eventBus.on('workspace:relations:changed', (told) => {
        if (told.workspaceId === workspaceId) void refetch();
      }),
    [workspaceId, refetch],
  );
  return useMemo(() => {
    const projects = new Set([
      ...entidades
        .filter(
          ({ type, entity_type }) => normalizarTipoDeEntidad(type ?? entity_type) === 'project',
        )
        .map(({ id }) => String(id)),
      ...tareas.flatMap((task) => relacionadas(task, 'proyecto').map(({ id }) => String(id))),
    ]);
    return familiasDeProyectos(projects, relations ?? []);
  }, [entidades, tareas, relations]);
}
