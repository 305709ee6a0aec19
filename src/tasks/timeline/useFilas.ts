import { useMemo } from 'react';
import type { Dimension } from '../../records/board';
import { estadoDeTarea } from '../../records/task';
import { useTasksData, useTaskViewState } from '../screen/contexts';
import type { ColumnaDeVista } from '../views/columns';
import { filasDelTimeline, tramosOcultosPorFila } from './rows';

/** The rows of the timeline, out of the groups of the view. */
export function useFilas(columnas: readonly ColumnaDeVista[], nivel: Dimension) {
  const { tareas, entidades } = useTasksData();
  const { subgrupo, fila, filtros } = useTaskViewState();
  const { hechas, canceladas } = filtros;

  const nombreDePersona = useMemo(() => {
    const names = new Map(entidades.map(({ id, canonical_name }) => [String(id), canonical_name]));
    return (id: string) => names.get(id);
  }, [entidades]);
  const ocultos = useMemo(() => {
    const hidden = tareas.filter((task) => {
      const estado = estadoDeTarea(task);
      return (estado === 'done' && !hechas) || (estado === 'cancelled' && !canceladas);
    });
    return tramosOcultosPorFila(hidden, nivel, subgrupo);
  }, [tareas, hechas, canceladas, nivel, subgrupo]);
  const soloCol = fila?.id ?? null;
  const filas = useMemo(
    () => filasDelTimeline(columnas, { subgrupo, soloCol, ocultos, nombreDePersona }),
    [columnas, subgrupo, soloCol, ocultos, nombreDePersona],
  );
  return { filas, nombreDePersona };
}
