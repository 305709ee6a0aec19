import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { esIdDeRecibido, esRecibido } from '../../records/board';
import { isoDay } from '../../records/days';
import { Countdowns, CountdownsContext } from '../../taskPieces/countdowns';
import { lugarDelTablero } from '../../taskPieces/scope';
import { classes } from '../../ui/classes';
import { AyudaRapida } from '../../ui/kit';
import { Avisos } from '../avisos/Avisos';
import { BarraDeTareas } from '../bar/BarraDeTareas';
import { ColumnasFlotantes } from '../bar/ElegirColumnas';
import { PanelDeVistas } from '../boards/PanelDeVistas';
import { useTableroAbierto } from '../boards/useTableroAbierto';
import { useTableros } from '../boards/useTableros';
import { useActions } from '../editing/useActions';
import { useGhostTasks } from '../store/useGhostTasks';
import { useTaskStore } from '../store/useTaskStore';
import { useConexionDeIdentidad } from '../tools/useConexionDeIdentidad';
import { useEmpujeAHerramientas } from '../tools/useEmpujeAHerramientas';
import { CuerpoDeTareas } from './CuerpoDeTareas';
import {
  TareaPedidaContext,
  TaskActionsContext,
  TaskOverlaysContext,
  TasksBoardsContext,
  TasksDataContext,
  type TasksHost,
  TasksHostContext,
  TaskViewContext,
} from './contexts';
import { TasksOverlays } from './TasksOverlays';
import styles from './TasksScreen.module.css';
import { useOverlayState } from './useOverlayState';
import { useMostrarPedida, useTareaPedida } from './useTareaPedida';
import { useTaskView } from './useTaskView';
import { useTaskViewPrefs } from './useTaskViewPrefs';
import { useTeclas } from './useTeclas';
import { useVisibleTasks } from './useVisibleTasks';

/** Everything about the tasks of one workspace: what its parts share is made here, once. */
export function TasksScreen(props: TasksHost) {
  const { workspaceId, alcance, abrirEntidad, abrirDia } = props;
  const sincronia = useTaskViewPrefs(workspaceId, alcance !== null);
  const view = useTaskView({ workspaceId, sincronia });
  const boards = useTableros(workspaceId, sincronia);
  const open = useTableroAbierto(view, boards);
  const [pedida, setPedida] = useTareaPedida();

  const sitio = [alcance?.clave, view.tableroId].join(' ').trim();
  const store = useTaskStore(workspaceId, {
    nacimiento: { sitio, filtros: view.filtros },
    tableroId: open.recibido?.id ?? null,
    conCerradas: needsClosed(view) || pedida !== null,
    sinoCerradas: view.vista === 'urgency' && view.layout === 'list',
    alGuardar: useEmpujeAHerramientas(workspaceId),
  });
  useConexionDeIdentidad(workspaceId, store.recargar);
  const provisorias = useGhostTasks(workspaceId);
  const condiciones = open.tablero && !esRecibido(open.tablero) ? open.tablero.condiciones : null;
  const data = useVisibleTasks(store, provisorias.provisorias, view, {
    alcance,
    condiciones,
    sitio,
  });
  const { entidades } = store;
  const tablero = useMemo(
    () => condiciones && lugarDelTablero(condiciones, entidades),
    [condiciones, entidades],
  );
  const actions = useActions({ store, provisorias, workspaceId, alcance, tablero });

  const [countdowns] = useState(() => new Countdowns());
  useEffect(() => countdowns.stopAll, [countdowns]);

  const overlays = useOverlayState();
  const mayWrite = useMayIn(workspaceId, 'write');
  useWindowEvents({
    'qv:nueva-tarea': () => {
      if (!mayWrite) return;
      // Whoever comes from elsewhere doesn't see that somebody else's board was left open here.
      if (view.tableroId && esIdDeRecibido(view.tableroId)) view.aplicarTablero(null);
      overlays.abrir.nuevaTarea();
    },
  });
  useMostrarPedida(pedida, setPedida, store, provisorias.provisorias, overlays.abrir);
  useTeclas({ ...view, limpiarFiltros: open.limpiarFiltros }, actions);
  useLostBoard(store.perdido, () => {
    boards.olvidarRecibido();
    view.aplicarTablero(null);
  });

  const hoy = isoDay();
  const host = useMemo(
    () => ({ workspaceId, alcance, abrirEntidad, abrirDia, hoy }),
    [workspaceId, alcance, abrirEntidad, abrirDia, hoy],
  );
  return (
    <TasksHostContext value={host}>
      <TasksDataContext value={data}>
        <TaskViewContext value={view}>
          <TasksBoardsContext value={{ ...boards, ...open }}>
            <TaskActionsContext value={actions}>
              <TaskOverlaysContext value={overlays.abrir}>
                <TareaPedidaContext value={pedida?.id ?? null}>
                  <CountdownsContext value={countdowns}>
                    <Pantalla />
                  </CountdownsContext>
                </TareaPedidaContext>
                <TasksOverlays
                  key={overlays.id}
                  open={overlays.abierto}
                  onCerrar={overlays.cerrar}
                />
              </TaskOverlaysContext>
            </TaskActionsContext>
          </TasksBoardsContext>
        </TaskViewContext>
      </TasksDataContext>
    </TasksHostContext>
  );
}

/** The panel with the boards is a drawer: it folds as soon as something is chosen in it. */
function Pantalla() {
  const [isOpen, setOpen] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const toggle = () => setOpen(!isOpen);
  return (
    <div className={styles.frame}>
      <h1 className={styles.name}>{traducir('Tasks')}</h1>
      <PanelDeVistas abierto={isOpen} onAlternar={toggle} boton={button} />
      <div className={classes(styles.screen, 'qv-ayuda-rapida')}>
        <AyudaRapida />
        <BarraDeTareas panelAbierto={isOpen} onPanel={toggle} botonDelPanel={button} />
        <Avisos />
        <CuerpoDeTareas />
      </div>
      <ColumnasFlotantes />
    </div>
  );
}

const needsClosed = ({
  vista,
  layout,
  enTarjetas,
  filtros,
}: ReturnType<typeof useTaskView>): boolean =>
  vista === 'status' ||
  enTarjetas ||
  layout === 'timeline' ||
  filtros.hechas ||
  filtros.canceladas ||
  filtros.estado === 'completed';

function useLostBoard(isLost: boolean, onLost: () => void) {
  const leave = useEffectEvent(onLost);
  useEffect(() => {
    if (isLost) leave();
  }, [isLost]);
}
