import { useMemo } from 'react';
import { boardIdOf, changeTaskProjects, updateTaskRelations } from '../../backend/calls/tasks';
import { traducir } from '../../i18n';
import { aplicarMoverOSumar } from '../../items/move/rules';
import type { EjecutarMovimiento } from '../../items/move/types';
import type { Dimension } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
import type { RelatedEntities, ScreenTask } from '../../records/task';
import { LISTAS_DE_DIMENSION, relacionadas } from '../../records/taskRelations';
import { avisar } from '../../ui/kit';
import type { TaskOperations } from '../store/types';

export interface LinkActions {
  vincular: (task: ScreenTask, dimension: Dimension, entity: KnowledgeEntity) => Promise<boolean>;
  desvincular: (task: ScreenTask, dimension: Dimension, id: number | string) => Promise<boolean>;
  /** For "Mover a…", whose question has been answered. */
  moverDeProyecto: EjecutarMovimiento;
}

/** The whole of what a task is about in one dimension, in the list that the server knows it by. */
export function conRelacionadas(
  { related_entities }: Pick<ScreenTask, 'related_entities'>,
  dimension: Dimension,
  items: RelatedEntities['people'],
): RelatedEntities {
  const [list, ...older] = LISTAS_DE_DIMENSION[dimension];
  const others = Object.fromEntries(older.map((name) => [name, undefined]));
  return { ...related_entities, ...others, [list]: items };
}

/** The changes of what a task is about. Of a task on a shared board they are its owner's. */
export function useLinkActions(operations: TaskOperations, clave: string | null): LinkActions {
  const { buscar, cambiarTarea } = operations;
  return useMemo(() => {
    /** Starts from the task as it is stored: what is drawn may hold guesses out of its title. */
    async function relate(
      task: ScreenTask,
      dimension: Dimension,
      change: (items: ReturnType<typeof relacionadas>) => RelatedEntities['people'],
    ): Promise<boolean> {
      if (boardIdOf(clave ?? '')) {
        avisar(
          traducir('Las etiquetas de una tarea de un tablero compartido las cambia su dueño.'),
          { tipo: 'info' },
        );
        return false;
      }
      const items = change(relacionadas(buscar(task.id) ?? task, dimension));
      const [list] = LISTAS_DE_DIMENSION[dimension];
      return cambiarTarea(
        task.id,
        { related_entities: conRelacionadas(buscar(task.id) ?? task, dimension, items) },
        ({ clave: key, id, token }) => updateTaskRelations(id, key, { [list]: items }, token),
        traducir('No se pudieron guardar las relaciones de la tarea.'),
      );
    }

    return {
      vincular: (task, dimension, { id, canonical_name: name }) =>
        relate(task, dimension, (items) =>
          items.some((item) => String(item.id) === String(id)) ? items : [...items, { id, name }],
        ),
      desvincular: (task, dimension, id) =>
        relate(task, dimension, (items) => items.filter((item) => String(item.id) !== String(id))),
      async moverDeProyecto(item, cambio) {
        const task = buscar(item.id);
        if (!task) return false;
        const joined = cambio.sumar.map(({ id, nombre }) => ({ id, name: nombre }));
        const projects = aplicarMoverOSumar(relacionadas(task, 'proyecto'), {
          ...{ sacar: cambio.sacar, sumar: joined },
        });
        return cambiarTarea(
          item.id,
          { related_entities: conRelacionadas(task, 'proyecto', projects) },
          ({ clave: key, id, token }) => changeTaskProjects(id, key, cambio, token),
          traducir('No se pudo mover la tarea.'),
        );
      },
    };
  }, [buscar, cambiarTarea, clave]);
}
