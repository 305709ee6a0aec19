import { useMemo } from 'react';
import { RELATIONS, useRows } from '../../backend/lists';
import { normalizarTipoDeEntidad } from '../../records/entity';
import { relacionadas } from '../../records/taskRelations';
import { useTasksData, useTasksHost } from '../screen/contexts';
import { type Familias, familiasDeProyectos } from './projectFamilies';

/** Which projects belong to which. */
export function useFamilias(): Familias {
  const { workspaceId } = useTasksHost();
  const { entidades, tareas } = useTasksData();
  const { rows: relations } = useRows(RELATIONS, workspaceId);
  return useMemo(() => {
    const projects = new Set([
      ...entidades
        .filter(
          ({ type, entity_type }) => normalizarTipoDeEntidad(type ?? entity_type) === 'project',
        )
        .map(({ id }) => String(id)),
      ...tareas.flatMap((task) => relacionadas(task, 'proyecto').map(({ id }) => String(id))),
    ]);
    return familiasDeProyectos(projects, relations);
  }, [entidades, tareas, relations]);
}
