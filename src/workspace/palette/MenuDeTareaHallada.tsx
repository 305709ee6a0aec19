import {
  AlarmClock,
  Archive,
  Ban,
  CalendarDays,
  Check,
  CircleDot,
  Flame,
  SquareArrowOutUpRight,
  Trash2,
} from 'lucide-react';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { type AccionDeMenu, type Ancla, MenuDeOpciones, mostrarError } from '../../ui/kit';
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
  fila,
  ancla,
  workspaceId,
  onCerrar,
  onHecho,
  onVer,
}: MenuDeTareaHalladaProps) {
  const { getToken } = useAuth();

  const cambiar = async (cambio: CambioDeTarea) => {
    try {
      await cambiarTarea(fila, cambio, workspaceId, getToken());
      eventBus.emit('tasks:updated', { workspaceId });
    } catch (error) {
      console.error('[⌘K] tarea:', error);
      mostrarError(textoDeError(error, traducir('No se pudo cambiar la tarea.')));
    }
    onHecho();
  };

  return (
    <MenuDeOpciones
      forma="lista"
      ancla={ancla}
      zIndex={LAYERS.menuOverPalette}
      etiqueta={traducir('Acciones de la tarea')}
      acciones={accionesDe(fila, cambiar, onVer)}
      onCerrar={onCerrar}
    />
  );
}

function accionesDe(
  { tarea }: FilaDeTarea,
  cambiar: (cambio: CambioDeTarea) => void,
  verEnTareas: () => void,
): AccionDeMenu[] {
  const ver: AccionDeMenu = {
    label: traducir('Ver en Tareas'),
    Icono: SquareArrowOutUpRight,
    grupo: 'ir',
    onClick: verEnTareas,
  };
  if (tarea.readOnly) return [ver];

  const { status = 'pending', dueDate, urgente = false, backlog = false } = tarea;
  const cambioDeEstado = (
    que: 'hecha' | 'wip' | 'descartar' | 'backlog' | 'urgente',
    activo: boolean,
  ) => ({ key: que, activo, onClick: () => cambiar({ que, on: !activo }) });
  const posponer = (label: string, dias: number) => ({
    label,
    onClick: () => cambiar({ que: 'posponer', dias }),
  });
  return [
    {
      ...cambioDeEstado('hecha', status === 'completed'),
      label: traducir('Hecha'),
      Icono: Check,
      grupo: 'estado',
    },
    {
      ...cambioDeEstado('wip', status === 'wip'),
      label: traducir('En curso'),
      Icono: CircleDot,
      grupo: 'estado',
    },
    {
      ...cambioDeEstado('descartar', status === 'cancelled'),
      label: traducir('Cancelada'),
      Icono: Ban,
      grupo: 'estado',
    },
    {
      ...cambioDeEstado('urgente', urgente),
      label: traducir('Urgente'),
      Icono: Flame,
      grupo: 'cuando',
    },
    {
      ...cambioDeEstado('backlog', backlog),
      label: traducir('Backlog'),
      Icono: Archive,
      grupo: 'cuando',
    },
    {
      label: traducir('Posponer'),
      Icono: AlarmClock,
      grupo: 'cuando',
      submenu: [
        posponer(traducir('Un día'), 1),
        posponer(traducir('Tres días'), 3),
        posponer(traducir('Una semana'), 7),
      ],
    },
    {
      label: traducir('Fecha…'),
      Icono: CalendarDays,
      grupo: 'cuando',
      fecha: {
        value: dueDate?.slice(0, 10),
        onChange: (fecha) => cambiar({ que: 'fecha', fecha }),
      },
    },
    ver,
    {
      label: traducir('Eliminar'),
      Icono: Trash2,
      grupo: 'borrar',
      peligro: true,
      submenu: [
        {
          label: traducir('Eliminar para siempre'),
          Icono: Trash2,
          peligro: true,
          onClick: () => cambiar({ que: 'eliminar' }),
        },
      ],
    },
  ];
}
