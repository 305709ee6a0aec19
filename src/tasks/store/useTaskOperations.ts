import { useLayoutEffect, useMemo, useRef } from 'react';
import { isBoardWorkspaceKey } from '../../backend/calls/tasks';
import type { RowsChange } from '../../backend/lists';
import { isSameId, makeHere, newIdHere, serverId } from '../../backend/madeHere';
import { useAuth } from '../../backend/session';
import { estaCerrada, type ScreenTask } from '../../records/task';
import { cambioOptimista } from '../../ui/kit';
import { type Nacimiento, recordarNacimiento } from './births';
import { conCambio } from './changes';
import type { Destino, Falla, TaskId, TaskOperations } from './types';

export interface TareaGuardada {
  id: number | string;
  title: string;
}

type ChangeRows = <Saved>(change: RowsChange<ScreenTask, Saved>) => Promise<Saved>;

interface Lists {
  clave: string | null;
  tareas: readonly ScreenTask[];
  /** Of the tasks that are made now. */
  nacimiento: Nacimiento;
  changeOpen: ChangeRows;
  changeClosed: ChangeRows;
  /** After a failure part of a change may have been saved all the same. */
  recargar: () => unknown;
  /** After each change that was saved. */
  alGuardar?: ((task: TareaGuardada) => void) | undefined;
}

/** They stay the same from one drawing to the next, whatever happens to the tasks. */
export function useTaskOperations({
  clave,
  tareas,
  nacimiento,
  changeOpen,
  changeClosed,
  recargar,
  alGuardar,
}: Lists): TaskOperations {
  const { getToken } = useAuth();
  const latest = useRef({ tareas, nacimiento });
  useLayoutEffect(() => {
    latest.current = { tareas, nacimiento };
  });

  return useMemo(() => {
    // The workspace hears of its own changes, and reads its tasks then. A guest of a board hears only of others'.
    const readsLater = !isBoardWorkspaceKey(clave);
    const address = () => ({ clave: clave ?? '', token: getToken() });
    const buscar = (id: TaskId) =>
      latest.current.tareas.find((task: ScreenTask) => isSameId(task.id, id));

    let count = 0;
    const write = async (
      id: TaskId,
      guardar: (destino: Destino) => Promise<unknown>,
      error: Falla,
      inList: (list: 'open' | 'closed') => (rows: ScreenTask[]) => ScreenTask[],
      title = '',
    ) => {
      count += 1;
      const saving = guardar({ ...address(), id });
      const save = () => saving;
      const { ok } = await cambioOptimista({
        guardar: () =>
          Promise.all([
            changeOpen({ apply: inList('open'), save, readsLater }),
            changeClosed({ apply: inList('closed'), save, readsLater }),
          ]),
        error,
      });
      if (ok) alGuardar?.({ id: await serverId(id), title });
      else recargar();
      return ok;
    };

    return {
      buscar,
      cambios: () => count,
      cambiarTarea(id, cambio, guardar, error) {
        const before = buscar(id);
        const after = before && conCambio(before, cambio);
        const inList = (list: 'open' | 'closed') => (rows: ScreenTask[]) => {
          if (rows.some((task) => isSameId(task.id, id))) {
            return rows.map((task) => (isSameId(task.id, id) ? conCambio(task, cambio) : task));
          }
          // Closing or reopening a task takes it from one list to the other.
          const belongs = after && estaCerrada(after) === (list === 'closed');
          return belongs ? [after, ...rows] : rows;
        };
        return write(id, guardar, error, inList, after?.title);
      },
      quitarTarea: (id, guardar, error) =>
        write(id, guardar, error, () => (rows) => rows.filter((task) => !isSameId(task.id, id))),
      async crearTarea(fields, guardar, error) {
        count += 1;
        const id = newIdHere();
        const task = conCambio({ status: 'pending', ...fields, id }, {});
        const { nacimiento } = latest.current;
        recordarNacimiento(id, nacimiento);
        const creation = makeHere(id, () => guardar(address()));
        creation.then(
          (made) => recordarNacimiento(made.id, nacimiento),
          () => {},
        );
        const { ok } = await cambioOptimista({
          guardar: () =>
            changeOpen({
              apply: (rows) => (rows.some((row) => isSameId(row.id, id)) ? rows : [...rows, task]),
              save: () => creation,
              readsLater,
              settle: (rows, saved) =>
                rows.map((row) => (row.id === id ? { ...row, id: saved.id } : row)),
            }),
          error,
        });
        if (ok) alGuardar?.({ id: await serverId(id), title: task.title });
        return ok;
      },
    };
  }, [clave, changeOpen, changeClosed, recargar, alGuardar, getToken]);
}
