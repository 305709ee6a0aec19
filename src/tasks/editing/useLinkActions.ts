import { useMemo } from 'react';
import {
  changeTaskProjects,
  isBoardWorkspaceKey,
  updateTaskAssignee,
  updateTaskRelations,
} from '../../backend/calls/tasks';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { aplicarMoverOSumar } from '../../items/move/rules';
import type { EjecutarMovimiento } from '../../items/move/types';
import type { Dimension } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
import type { RelatedEntities, ScreenTask } from '../../records/task';
import { HERRAMIENTAS } from '../../records/taskReadOnly';
import {
  type CambioDeVinculos,
  cambioDeVinculos,
  conRelacionadas,
  estaBloqueada,
  type Relacionada,
  relacionadas,
} from '../../records/taskRelations';
import { CAMPO_DE_DESTINO, esDestino } from '../../taskPieces/outside/destinos';
import type { CambioDeTarea } from '../store/changes';
import type { TaskOperations } from '../store/types';
import { llevarAHerramienta } from '../tools/llevarAHerramienta';
import { avisarDelDuenio } from './stateNotices';

export interface LinkActions {
  /** Whether what a task is about can be changed here. */
  puedeVincular: boolean;
  vincular: (task: ScreenTask, dimension: Dimension, entity: KnowledgeEntity) => Promise<boolean>;
  desvincular: (task: ScreenTask, dimension: Dimension, id: number | string) => Promise<boolean>;
  /**
   * Takes a task from one group of a view to another: it leaves what the first stands for and joins
   * the other. Ids of groups that stand for nobody begin with "__". Whoever a task is given to also
   * has it in charge.
   */
  reasignar: (task: ScreenTask, movimientos: readonly Movimiento[]) => Promise<boolean>;
  /** To another list or project of an outside tool, with the relations that change by that. */
  mandarA: (task: ScreenTask, related: RelatedEntities) => Promise<boolean>;
  /** For "Mover a…", whose question has been answered. */
  moverDeProyecto: EjecutarMovimiento;
}

export interface Movimiento {
  dimension: Dimension;
  de: string | null;
  a: { id: number | string; name: string } | null;
}

/** The changes of what a task is about. Of a task on a shared board they are its owner's. */
export function useLinkActions(operations: TaskOperations, clave: string | null): LinkActions {
  const { getToken } = useAuth();
  const { buscar, cambiarTarea } = operations;
  return useMemo(() => {
    /** Starts from the task as it is stored: what is drawn may hold guesses out of its title. */
    async function relate(
      task: ScreenTask,
      dimension: Dimension,
      change: (items: Relacionada[]) => Relacionada[],
    ): Promise<boolean> {
      if (isBoardWorkspaceKey(clave)) {
        avisarDelDuenio();
        return false;
      }
      const stored = buscar(task.id) ?? task;
      const before = relacionadas(stored, dimension);
      const items = change(before);
      const cambio = cambioDeVinculos(before, items);
      return cambiarTarea(
        task.id,
        { related_entities: conRelacionadas(stored, dimension, items) },
        ({ clave: key, id, token }) => updateTaskRelations(id, key, {}, token, cambio),
        traducir('No se pudieron guardar las relaciones de la tarea.'),
      );
    }

    return {
      puedeVincular: !isBoardWorkspaceKey(clave),
      vincular: (task, dimension, { id, canonical_name: name }) =>
        relate(task, dimension, (items) =>
          items.some((item) => String(item.id) === String(id)) ? items : [...items, { id, name }],
        ),
      desvincular: (task, dimension, id) =>
        relate(task, dimension, (items) => items.filter((item) => String(item.id) !== String(id))),
      async reasignar(task, movimientos) {
        const stored = buscar(task.id) ?? task;
        const isBoard = isBoardWorkspaceKey(clave);
        const vinculos: CambioDeVinculos = { sumar: [], sacar: [] };
        let links = stored.related_entities ?? {};
        let cambio: CambioDeTarea = {};
        for (const { dimension, de, a } of movimientos) {
          if (dimension === 'persona') cambio = { assignee_entity_id: a?.id ?? null };
          if (isBoard) continue;
          const before = relacionadas({ related_entities: links }, dimension);
          const kept = before.filter((item) => String(item.id) !== de || estaBloqueada(item));
          const isThere = kept.some(({ id }) => String(id) === String(a?.id));
          const items = a && !isThere ? [...kept, a] : kept;
          const { sumar, sacar } = cambioDeVinculos(before, items);
          vinculos.sumar.push(...sumar);
          vinculos.sacar.push(...sacar);
          links = conRelacionadas({ related_entities: links }, dimension, items);
        }
        const isOwners = isBoard && movimientos.some(({ dimension }) => dimension !== 'persona');
        if (isOwners) avisarDelDuenio();
        const { assignee_entity_id: person } = cambio;
        if (movimientos.length === 0 || (isBoard && person === undefined)) return false;
        return cambiarTarea(
          task.id,
          { ...cambio, ...(isBoard ? {} : { related_entities: links }) },
          // Both are asked for at once, so that the device keeps both: they take turns by themselves.
          ({ clave: key, id, token }) =>
            Promise.all([
              vinculos.sumar.length + vinculos.sacar.length > 0 &&
                updateTaskRelations(id, key, {}, token, vinculos),
              person !== undefined && updateTaskAssignee(key, id, person, token),
            ]),
          movimientos.every(({ dimension }) => dimension === 'persona')
            ? traducir('No se pudo asignar.')
            : traducir('No se pudo mover la tarea.'),
        );
      },
      async mandarA(task, related) {
        const stored = buscar(task.id) ?? task;
        const { projects, ...destino } = related;
        const cambio =
          projects &&
          cambioDeVinculos(
            relacionadas(stored, 'proyecto'),
            relacionadas({ related_entities: { projects } }, 'proyecto'),
          );
        const isSaved = await cambiarTarea(
          task.id,
          { related_entities: { ...stored.related_entities, ...related } },
          ({ clave: key, id, token }) => updateTaskRelations(id, key, destino, token, cambio),
          traducir('No se pudo mover la tarea.'),
        );
        const chosen = HERRAMIENTAS.filter((tool) => esDestino(related[CAMPO_DE_DESTINO[tool]]));
        for (const tool of isSaved && clave ? chosen : []) {
          void llevarAHerramienta(
            tool,
            { id: task.id, title: task.title, workspaceId: clave ?? '' },
            getToken(),
          );
        }
        return isSaved;
      },
      async moverDeProyecto(item, cambio) {
        const task = buscar(item.id);
        if (!task) return false;
        const joined = cambio.sumar.map(({ id, nombre }) => ({ id, name: nombre }));
        const projects = aplicarMoverOSumar(relacionadas(task, 'proyecto'), {
          sacar: cambio.sacar,
          sumar: joined,
        });
        return cambiarTarea(
          item.id,
          { related_entities: conRelacionadas(task, 'proyecto', projects) },
          ({ clave: key, id, token }) => changeTaskProjects(id, key, cambio, token),
          traducir('No se pudo mover la tarea.'),
        );
      },
    };
  }, [buscar, cambiarTarea, clave, getToken]);
}
