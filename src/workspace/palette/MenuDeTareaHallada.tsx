import { eventBus } from '../../backend/events';
import { TASKS, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { estadoDeMenu, type ManejadoresDeTarea } from '../../taskPieces/menu/actions';
import { MenuDeTarea } from '../../taskPieces/menu/MenuDeTarea';
import { itemAMoverDeTarea } from '../../taskPieces/moving';
import { type Ancla, mostrarError } from '../../ui/kit';
import { LAYERS } from '../../ui/layers';
import { textoDeError } from '../../ui/textoDeError';
import type { FilaDeTarea } from './filas';
import { type CambioDeTarea, cambiarTarea } from './tarea';

interface MenuDeTareaHalladaProps {
  fila: FilaDeTarea;
  ancla: Ancla;
  workspaceId: string;
  onCerrar: () => void;
  /** After a change, whether it succeeded or not. */
  onHecho: () => void;
  onVer: () => void;
}

/** What can be done with a task without leaving the palette. */
export function MenuDeTareaHallada({
  fila: { tarea },
  ancla,
  workspaceId,
  onCerrar,
  onHecho,
  onVer,
}: MenuDeTareaHalladaProps) {
  const { getToken } = useAuth();
  const { rows } = useRows(TASKS, workspaceId);
  const abierta = rows.find(({ id }) => String(id) === String(tarea.id));
  const mayWrite = useMayIn(workspaceId, 'write');
  const isReadOnly = !mayWrite || tarea.read_only || abierta?.read_only;

  const cambiar = async (cambio: CambioDeTarea) => {
    try {
      await cambiarTarea(tarea, cambio, workspaceId, getToken());
      eventBus.emit('tasks:updated', { workspaceId });
    } catch (error) {
      console.error('[⌘K] tarea:', error);
      mostrarError(textoDeError(error, traducir('No se pudo cambiar la tarea.')));
    }
    onHecho();
  };
  const poner = (que: 'hecha' | 'wip' | 'descartar' | 'backlog' | 'urgente') => (on: boolean) =>
    cambiar({ que, on });
  const cambios: ManejadoresDeTarea = {
    hecha: poner('hecha'),
    wip: poner('wip'),
    descartar: poner('descartar'),
    urgente: poner('urgente'),
    backlog: poner('backlog'),
    posponer: (dias) => cambiar({ que: 'posponer', dias }),
    fecha: (fecha) => cambiar({ que: 'fecha', fecha }),
    eliminar: () => cambiar({ que: 'eliminar' }),
  };
  return (
    <MenuDeTarea
      ancla={ancla}
      zIndex={LAYERS.menuOverPalette}
      estado={estadoDeMenu(tarea)}
      due={tarea.due_date}
      mover={
        abierta && !isReadOnly ? { item: itemAMoverDeTarea(abierta, workspaceId), onHecho } : null
      }
      on={{ ...(isReadOnly ? {} : cambios), verEnTareas: onVer }}
      onCerrar={onCerrar}
    />
  );
}
