import { useMemo } from 'react';
import { recordarProvisoriaDescartada } from '../../backend/provisional';
import { traducir } from '../../i18n';
import { esProvisoria, type GhostTask } from '../../records/task';
import { conRelacionadas, NOMBRES_DE_DIMENSION } from '../../records/taskRelations';
import { posponerFecha } from '../../taskPieces/dates';
import { avisar } from '../../ui/kit';
import type { ProvisionalStore } from '../store/useGhostTasks';
import type { FieldActions } from './useFieldActions';
import type { LinkActions, Movimiento } from './useLinkActions';

type Compartidas = Pick<FieldActions, 'cambiarEstado' | 'ponerFecha' | 'posponer'> &
  Pick<LinkActions, 'vincular' | 'reasignar'>;

export interface ProvisionalActions extends Compartidas {
  /** It is no task. */
  descartar: (task: GhostTask) => Promise<boolean>;
}

/** What can be done with a task and with a line of a note alike: of a line, the note keeps it. */
export function useProvisionalActions(
  { cambiarProvisoria }: Pick<ProvisionalStore, 'cambiarProvisoria'>,
  workspaceId: string,
  tareas: Compartidas,
): ProvisionalActions {
  return useMemo(() => {
    const error = traducir('No se pudo guardar en la nota.');
    const ponerDia = (task: GhostTask, date: string | null) =>
      cambiarProvisoria(task, {
        accion: 'set_day',
        datos: { due_date: date },
        error,
        queda: { ...task, due_date: date },
      });
    const nombrar = (
      task: GhostTask,
      movimientos: readonly Pick<Movimiento, 'dimension' | 'a'>[],
    ) => {
      let queda = task;
      for (const { dimension, a } of movimientos) {
        queda = {
          ...queda,
          related_entities: conRelacionadas(queda, dimension, a ? [a] : []),
          _payload: {
            ...queda._payload,
            [NOMBRES_DE_DIMENSION[dimension]]: a ? [a.name] : [],
            ...(dimension === 'persona' && { doers: a ? [a.name] : [] }),
          },
        };
      }
      const datos = { payload: queda._payload };
      return cambiarProvisoria(task, { accion: 'update', datos, queda, error });
    };
    return {
      async cambiarEstado(task, estado) {
        if (!esProvisoria(task)) return tareas.cambiarEstado(task, estado);
        if (estado === 'done') {
          const ghostDone = !task.ghostDone;
          const accion = ghostDone ? 'done' : 'undone';
          return cambiarProvisoria(task, { accion, queda: { ...task, ghostDone }, error });
        }
        avisar(traducir('Todavía no existe como tarea: confirmala primero'), { tipo: 'info' });
        return false;
      },
      ponerFecha: (task, date) =>
        esProvisoria(task) ? ponerDia(task, date) : tareas.ponerFecha(task, date),
      posponer: (task, dias) =>
        esProvisoria(task)
          ? ponerDia(task, posponerFecha(task.due_date, dias))
          : tareas.posponer(task, dias),
      vincular: (task, dimension, entity) =>
        esProvisoria(task)
          ? nombrar(task, [{ dimension, a: { id: entity.id, name: entity.canonical_name } }])
          : tareas.vincular(task, dimension, entity),
      reasignar: (task, movimientos) =>
        esProvisoria(task) ? nombrar(task, movimientos) : tareas.reasignar(task, movimientos),
      async descartar(task) {
        const isSaved = await cambiarProvisoria(task, {
          accion: 'dismiss',
          queda: null,
          error: traducir('No se pudo descartar.'),
        });
        if (isSaved) recordarProvisoriaDescartada(workspaceId, task.id, task.title);
        return isSaved;
      },
    };
  }, [cambiarProvisoria, workspaceId, tareas]);
}
