import { useMemo, useState } from 'react';
import {
  acceptActionItem,
  assignActionItemEntity,
  deleteActionItem,
  setActionItemExtras,
  unacceptActionItem,
} from '../../backend/calls/actionItems';
import {
  changeTaskProjects,
  deleteCompletedTask,
  updateTaskDueDate,
  updateTaskFields,
  updateTaskUrgent,
} from '../../backend/calls/tasks';
import { traducir } from '../../i18n';
import type { CambioDeProyectos } from '../../items/move/types';
import type { ActionItem, ActionItemSlot, RecapLeftovers } from '../../records/actionItem';
import type { KnowledgeEntity } from '../../records/entity';
import { CAMPOS_DE_ESTADO, type EstadoDeTarea } from '../../records/task';
import { urgenciaElegida } from '../../records/taskUrgency';
import { ofrecerDeshacer } from '../../ui/kit';
import { useAlive } from '../../ui/useAlive';
import {
  confirmed,
  inColumn,
  mainOf,
  returned,
  type SlotWithExtras,
  taskOf,
  withExtras,
  withMain,
  withProjects,
} from './changes';
import type { ItemOfRecap } from './leftovers';
import { type LeftoversChange, useLeftoversChange } from './useLeftoversChange';

interface RowChange<Saved> extends Pick<LeftoversChange<Saved>, 'save' | 'task'> {
  /** Null takes the row out of the list. */
  patch: (row: ActionItem) => ActionItem | null;
  settle?: (row: ActionItem, saved: Saved) => ActionItem;
}

export type ItemChanges = ReturnType<typeof useItemChanges>['on'];

/** What can be done with action items. Each answers whether it was saved. */
export function useItemChanges(workspaceId: string) {
  const { change, forgetError, ...state } = useLeftoversChange(workspaceId);
  const [isBatchRunning, setBatchRunning] = useState(false);
  const isAlive = useAlive();

  const on = useMemo(() => {
    const changeRow = <Saved>(
      { id, meeting_id: recapId }: ItemOfRecap,
      { patch, settle, ...saving }: RowChange<Saved>,
    ) => {
      const patched =
        (each: (row: ActionItem) => ActionItem | null) => (leftovers: RecapLeftovers) => ({
          ...leftovers,
          rows: leftovers.rows.flatMap((row) => (row.id === id ? (each(row) ?? []) : row)),
        });
      return change<Saved>({
        recapId,
        about: id,
        ...saving,
        apply: patched(patch),
        settle: settle && ((leftovers, saved) => patched((row) => settle(row, saved))(leftovers)),
      });
    };

    const namesOf = ({ actionable_id, task_id }: ItemOfRecap) => ({
      actionableId: actionable_id,
      taskId: task_id,
    });
    const taskIn = ({ accepted, task_id }: ItemOfRecap) => (accepted ? () => task_id : undefined);

    const accept = (row: ItemOfRecap, hecho = false) =>
      changeRow(row, {
        patch: (now) => confirmed(now, hecho),
        save: (token) => acceptActionItem(workspaceId, { ...namesOf(row), hecho }, token),
        settle: (now, { task_id = null }) => ({ ...now, task_id }),
        task: (saved) => saved.task_id,
      });

    /** A proposal that somebody discarded a moment ago. */
    const giveBack = (row: ItemOfRecap) =>
      change({
        recapId: row.meeting_id,
        about: row.id,
        apply: (now) => ({ ...now, rows: [...now.rows.filter(({ id }) => id !== row.id), row] }),
        save: (token) => unacceptActionItem(workspaceId, namesOf(row), token),
      });

    const putInColumn = async (row: ItemOfRecap, estado: EstadoDeTarea) => {
      const { task_id: taskId } = row;
      if (!taskId) return false;
      return changeRow(row, {
        patch: (now) => inColumn(now, estado),
        save: (token) => updateTaskFields(workspaceId, taskId, CAMPOS_DE_ESTADO[estado], token),
        task: () => taskId,
      });
    };

    const assign = async (
      row: ItemOfRecap,
      tipo: ActionItemSlot,
      entity: KnowledgeEntity | null,
    ) => {
      if (String(mainOf(row, tipo)?.id ?? '') === String(entity?.id ?? '')) return true;
      const entityId = entity?.id ?? null;
      return changeRow(row, {
        patch: (now) => withMain(now, tipo, entity),
        save: (token) =>
          assignActionItemEntity(workspaceId, { ...namesOf(row), tipo, entityId }, token),
        task: taskIn(row),
      });
    };

    /** One after the other, as long as somebody looks. */
    async function each(rows: readonly ItemOfRecap[], run: (row: ItemOfRecap) => Promise<unknown>) {
      for (const row of rows) {
        if (!isAlive()) return;
        await run(row);
      }
    }

    const afresh =
      <Given extends unknown[], Answer>(run: (...given: Given) => Answer) =>
      (...given: Given) => {
        forgetError();
        return run(...given);
      };

    return {
      cambiar<Saved>(given: LeftoversChange<Saved>) {
        forgetError();
        return change(given);
      },
      /** Confirms a proposal, or makes one of a task again. */
      alternar: afresh((row: ItemOfRecap) =>
        row.accepted
          ? changeRow(row, {
              patch: returned,
              save: (token) => unacceptActionItem(workspaceId, namesOf(row), token),
              task: () => row.task_id,
            })
          : accept(row),
      ),
      yaHecho: afresh((row: ItemOfRecap) => accept(row, true)),
      borrar: afresh(async (row: ItemOfRecap) => {
        const { actionable_id: id } = row;
        if (id === null) return false;
        if (!row.accepted) {
          ofrecerDeshacer({
            message: traducir('Descartaste «{{n}}».', { n: row.title }),
            onUndo: () => giveBack(row),
          });
        }
        return changeRow(row, {
          patch: () => null,
          save: (token) => deleteActionItem(workspaceId, id, token),
          task: taskIn(row),
        });
      }),
      cambiarEstado: afresh(putInColumn),
      asignarEntidad: afresh(assign),
      cambiarExtras: afresh(
        (row: ItemOfRecap, tipo: SlotWithExtras, entities: readonly KnowledgeEntity[]) => {
          const entityIds = entities.map(({ id }) => id);
          return changeRow(row, {
            patch: (now) => withExtras(now, tipo, entities),
            save: (token) =>
              setActionItemExtras(workspaceId, { ...namesOf(row), tipo, entityIds }, token),
            task: taskIn(row),
          });
        },
      ),

      // What only tasks have
      cambiarFecha: afresh((row: ItemOfRecap, date: string | null) =>
        changeRow(row, {
          patch: (now) => ({ ...now, due_date: date }),
          save: (token) => updateTaskDueDate(workspaceId, row.task_id ?? '', date, token),
          task: () => row.task_id,
        }),
      ),
      ponerUrgente: afresh((row: ItemOfRecap, wanted: boolean) => {
        const urgent = urgenciaElegida(taskOf(row), wanted);
        return changeRow(row, {
          patch: (now) => ({ ...now, urgent }),
          save: (token) => updateTaskUrgent(workspaceId, row.task_id ?? '', urgent, token),
          task: () => row.task_id,
        });
      }),
      moverProyectos: afresh((row: ItemOfRecap, projects: CambioDeProyectos) =>
        changeRow(row, {
          patch: (now) => withProjects(now, projects),
          save: (token) => changeTaskProjects(row.task_id ?? '', workspaceId, projects, token),
          task: () => row.task_id,
        }),
      ),
      eliminarTask: afresh((row: ItemOfRecap) =>
        changeRow(row, {
          patch: () => null,
          save: (token) => deleteCompletedTask(workspaceId, row.task_id ?? '', token),
          task: () => row.task_id,
        }),
      ),

      // Several at once
      aceptarVarias: afresh(async (rows: readonly ItemOfRecap[]) => {
        const proposals = rows.filter(({ accepted }) => !accepted);
        setBatchRunning(true);
        await each(proposals, (row) => accept(row));
        setBatchRunning(false);
      }),
      asignarVarias: afresh(
        (rows: readonly ItemOfRecap[], tipo: ActionItemSlot, entity: KnowledgeEntity | null) =>
          each(rows, (row) => assign(row, tipo, entity)),
      ),
    };
  }, [change, forgetError, workspaceId, isAlive]);

  return { on, aceptandoLote: isBatchRunning, ...state };
}
