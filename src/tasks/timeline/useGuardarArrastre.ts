import type { Dimension } from '../../records/board';
import { esProvisoria, type ScreenTask } from '../../records/task';
import { movimientoDeTareaCompleto } from '../../taskPieces/moving';
import type { DraggedConcept } from '../../ui/drag';
import { useTaskActions, useTasksHost, useTaskViewState } from '../screen/contexts';
import { type ArrastreDeTimeline, movimientosEntreFilas } from './drag';
import type { FilaDeTimeline } from './rows';
import { sonIguales } from './spans';

interface Options {
  nivel: Dimension;
  filas: readonly FilaDeTimeline[];
}

/** What a drag means to the tasks, and to those of other sections that could take one. */
export function useGuardarArrastre({ nivel, filas }: Options) {
  const { workspaceId } = useTasksHost();
  const { subgrupo } = useTaskViewState();
  const { reasignar, ponerFecha, ponerTramo } = useTaskActions();

  return {
    async guardar({ task, modo, eje, base, tramo, desde, destino }: ArrastreDeTimeline) {
      if (eje === 'y') {
        const moves = destino
          ? movimientosEntreFilas(desde, destino, { nivel, subgrupo, filas })
          : [];
        if (moves.length > 0) await reasignar(task, moves);
        return;
      }
      if (!tramo || (modo !== 'nuevo' && sonIguales(tramo, base))) return;
      if (tramo.punto) await ponerFecha(task, tramo.desde);
      else await ponerTramo(task, tramo.desde, tramo.hasta);
    },
    concepto(task: ScreenTask, colId: string): DraggedConcept {
      const desde = `fila:${colId}`;
      return esProvisoria(task)
        ? { tipo: 'provisoria', id: task.id, desde }
        : movimientoDeTareaCompleto(task, { desde, workspaceId });
    },
  };
}
