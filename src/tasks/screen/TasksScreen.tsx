import { useMemo } from 'react';
import { traducir } from '../../i18n';
import { useCreateActions } from '../editing/useCreateActions';
import { useFieldActions } from '../editing/useFieldActions';
import { useLinkActions } from '../editing/useLinkActions';
import { useProvisionalActions } from '../editing/useProvisionalActions';
import { useProvisorias } from '../store/useProvisorias';
import { useTaskStore } from '../store/useTaskStore';
import { BarraDeTareas } from './BarraDeTareas';
import { CuerpoDeTareas } from './CuerpoDeTareas';
import {
  TaskActionsContext,
  TaskOverlaysContext,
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
import { useTeclas } from './useTeclas';
import { useVisibleTasks } from './useVisibleTasks';

/** Everything about the tasks of one workspace: what its parts share is made here, once. */
export function TasksScreen(props: TasksHost) {
  const { workspaceId, alcance, abrirEntidad, abrirDia } = props;
  const view = useTaskView({ workspaceId, isScoped: alcance !== null });
  const [pedida, setPedida] = useTareaPedida();
  const store = useTaskStore(workspaceId, { conCerradas: needsClosed(view) || pedida !== null });
  const provisional = useProvisorias(workspaceId);
  const data = useVisibleTasks(store, provisional.provisorias, view, alcance);

  const fields = useFieldActions(store);
  const links = useLinkActions(store, store.clave);
  const creation = useCreateActions(store, alcance);
  const changes = useMemo(() => ({ ...fields, ...links, ...creation }), [fields, links, creation]);
  const alike = useProvisionalActions(provisional, workspaceId, changes);
  const actions = useMemo(() => ({ ...changes, ...alike }), [changes, alike]);
  const { open, cerrar, overlays } = useOverlayState();
  useMostrarPedida(pedida, setPedida, store, overlays);
  useTeclas(view, actions);
  const host = useMemo(
    () => ({ workspaceId, alcance, abrirEntidad, abrirDia }),
    [workspaceId, alcance, abrirEntidad, abrirDia],
  );
  return (
    <TasksHostContext value={host}>
      <TasksDataContext value={data}>
        <TaskViewContext value={view}>
          <TaskActionsContext value={actions}>
            <TaskOverlaysContext value={overlays}>
              <div className={styles.screen}>
                <h1 className={styles.name}>{traducir('Tasks')}</h1>
                <BarraDeTareas />
                <CuerpoDeTareas />
              </div>
              <TasksOverlays open={open} onCerrar={cerrar} />
            </TaskOverlaysContext>
          </TaskActionsContext>
        </TaskViewContext>
      </TasksDataContext>
    </TasksHostContext>
  );
}

const needsClosed = ({ vista, layout, filtros }: ReturnType<typeof useTaskView>): boolean =>
  vista === 'status' ||
  layout === 'timeline' ||
  filtros.hechas ||
  filtros.canceladas ||
  filtros.estado === 'completed';
