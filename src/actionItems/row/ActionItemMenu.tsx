import { Check, Plus, X } from 'lucide-react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { posponerFecha } from '../../taskPieces/dates';
import { estadoDeMenu, type ManejadoresDeTarea } from '../../taskPieces/menu/actions';
import { MenuDeTarea } from '../../taskPieces/menu/MenuDeTarea';
import { itemAMoverDeTarea } from '../../taskPieces/moving';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { taskOf } from '../store/changes';
import type { ItemOfRecap } from '../store/leftovers';
import type { ItemChanges } from '../store/useItemChanges';

interface ActionItemMenuProps {
  r: ItemOfRecap;
  on: ItemChanges;
  workspaceId: string;
  ancla: Ancla;
  /** Also the date, urgency and place of its task. */
  menuCompleto: boolean;
  puedeDescartar: boolean;
  onCerrar: () => void;
}

/** What can be done with a proposal, or with the task that was made of it. */
export function ActionItemMenu(props: ActionItemMenuProps) {
  const { r, on, ancla, puedeDescartar, onCerrar } = props;
  if (r.accepted) return <MenuDeSuTarea {...props} />;
  return (
    <MenuDeOpciones
      ancla={ancla}
      onCerrar={onCerrar}
      forma="lista"
      etiqueta={traducir('Acciones de la propuesta')}
      acciones={[
        { label: textoDeCrear(r), Icono: Plus, onClick: () => void on.alternar(r) },
        { label: traducir('Ya está hecho'), Icono: Check, onClick: () => void on.yaHecho(r) },
        puedeDescartar && {
          label: traducir('Descartar'),
          Icono: X,
          grupo: 'borrar',
          peligro: true,
          onClick: () => void on.borrar(r),
        },
      ]}
    />
  );
}

export const textoDeCrear = ({ duplicate }: ItemOfRecap) =>
  duplicate ? traducir('Crear igual') : traducir('Crear tarea');

function MenuDeSuTarea({ r, on, workspaceId, ancla, menuCompleto, onCerrar }: ActionItemMenuProps) {
  const task = taskOf(r);
  const { task_id: id } = r;
  const state: ManejadoresDeTarea = id
    ? {
        hecha: (is) => on.cambiarEstado(r, is ? 'done' : 'pending'),
        wip: (is) => on.cambiarEstado(r, is ? 'wip' : 'pending'),
        descartar: (is) => on.cambiarEstado(r, is ? 'cancelled' : 'pending'),
        editar: () => sendWindowEvent('qv:goto-task', { id, editar: true }),
        verEnTareas: () => sendWindowEvent('qv:goto-task', { id }),
      }
    : {};
  const rest: ManejadoresDeTarea =
    id && menuCompleto
      ? {
          posponer: (dias) => on.cambiarFecha(r, posponerFecha(r.due_date, dias)),
          fecha: (date) => on.cambiarFecha(r, date),
          urgente: (is) => on.ponerUrgente(r, is),
          backlog: (is) => on.cambiarEstado(r, is ? 'backlog' : 'pending'),
          eliminar: () => on.eliminarTask(r),
        }
      : {};
  return (
    <MenuDeTarea
      ancla={ancla}
      onCerrar={onCerrar}
      estado={estadoDeMenu(task)}
      due={r.due_date}
      on={{ ...state, ...rest, devolver: () => on.alternar(r) }}
      mover={
        id && menuCompleto
          ? {
              item: itemAMoverDeTarea(task, workspaceId),
              ejecutar: (_, projects) => on.moverProyectos(r, projects),
            }
          : null
      }
    />
  );
}
