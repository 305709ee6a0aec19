import { type ReactNode, useMemo, useState, useSyncExternalStore } from 'react';
import { useAuth } from '../../backend/session';
import { type Orden, OrdenContext } from '../day/extensions';
import { useLineas } from '../lines/context';
import { useDailyScreen } from '../screen/context';
import { NoteOrder } from './NoteOrder';
import { useSugerenciaDeOrden } from './useSugerenciaDeOrden';

/** Lets the notes inside be put in order. */
export function OrdenDeNotas({ children }: { children: ReactNode }) {
  const { workspaceId, store, activeDate } = useDailyScreen();
  const { lines } = useLineas();
  const { getToken } = useAuth();
  const [order] = useState(() => new NoteOrder(store, lines, { workspaceId, getToken }));
  const { paso, refactor, changes } = useSyncExternalStore(order.subscribe, order.getView);
  const offered = useSugerenciaDeOrden(changes);

  const orden = useMemo((): Orden => {
    const isBusy = paso && paso.date === activeDate;
    return {
      sugerencia: isBusy
        ? { ...paso, reciente: paso.estado === 'hecho' }
        : refactor
          ? null
          : offered,
      ordenarNota: order.ordenar,
      deshacerOrden: () => offered && order.deshacer(offered.date),
      descartarOrden: order.descartar,
      refactorizar: order.refactorizar,
      refactor,
      aceptarRefactor: order.aceptarRefactor,
      descartarRefactor: order.descartarRefactor,
    };
  }, [order, paso, activeDate, offered, refactor]);
  return <OrdenContext value={orden}>{children}</OrdenContext>;
}
