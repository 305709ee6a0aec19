import { useState } from 'react';
import type { RelatedEntities } from '../../../records/task';
import type { DropOptions } from '../../dropping/useSoltarEnEntidad';
import type { EntityTask } from '../useDossier';
import type { EntityContent } from '../useEntityContent';

/** Shows a task that was dropped on the page of an entity until the server says that it belongs there. */
export function useDroppedTasks({ tareas, hitos, recargar }: EntityContent) {
  const [arriving, setArriving] = useState<readonly EntityTask[]>([]);
  const known = new Set([...tareas, ...hitos].map(({ id }) => String(id)));

  const alSoltar: DropOptions['alSoltar'] = ({ tipo, id, titulo = '', relacionadas }) => {
    if (tipo !== 'tarea' || known.has(String(id))) return null;
    const related_entities = (relacionadas ?? null) as RelatedEntities | null;
    const task: EntityTask = {
      id,
      title: titulo,
      status: 'pending',
      related_entities,
      guardando: true,
    };
    const leave = () => setArriving((tasks) => tasks.filter((one) => one !== task));
    setArriving((tasks) => [task, ...tasks]);
    return { deshacer: leave, listo: () => void recargar().finally(leave) };
  };
  return {
    tareas: [...arriving.filter(({ id }) => !known.has(String(id))), ...tareas],
    alSoltar,
  };
}
