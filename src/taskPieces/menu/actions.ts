import {
  AlarmClock,
  Archive,
  Ban,
  CalendarClock,
  CalendarDays,
  Check,
  CircleDot,
  CircleDotDashed,
  Clock,
  Eye,
  Flame,
  FolderInput,
  NotebookPen,
  Pencil,
  SquareArrowOutUpRight,
  Undo2,
  UserPlus,
} from 'lucide-react';
import { traducir } from '../../i18n';
import { entrada, itemEliminar } from '../../items/menu/entries';
import { esBacklog, estadoDeTarea, type Herramienta, type ScreenTask } from '../../records/task';
import { isTaskUrgent } from '../../records/taskUrgency';
import type { AccionDeMenu, Icono } from '../../ui/kit';
import { planPospuesta } from '../planning';
import { nombreDeHerramienta } from '../tools';

/** How a task, or what will become one, stands while its menu is open. */
export type EstadoDeMenu = {
  hecha?: boolean;
  wip?: boolean;
  cancelada?: boolean;
  urgente?: boolean;
  backlog?: boolean;
  /** The week planner leaves it out for now. */
  postergada?: boolean;
};

export function estadoDeMenu(task: Partial<ScreenTask>): EstadoDeMenu {
  const estado = estadoDeTarea(task);
  return {
    hecha: estado === 'done',
    cancelada: estado === 'cancelled',
    wip: estado === 'wip',
    urgente: isTaskUrgent(task),
    backlog: esBacklog(task),
    postergada: planPospuesta(task),
  };
}

/** What a caller can do with a task. What it leaves out isn't offered. */
export type ManejadoresDeTarea = {
  hecha?: (on: boolean) => unknown;
  wip?: (on: boolean) => unknown;
  descartar?: (on: boolean) => unknown;
  urgente?: (on: boolean) => unknown;
  backlog?: (on: boolean) => unknown;
  /** Out of the planning of this week, or back into it. */
  postergar?: (on: boolean) => unknown;
  /** By so many days; `posponerFecha` gives the date. */
  posponer?: (dias: number) => unknown;
  fecha?: (fecha: string | null) => unknown;
  /** An hour in the calendar. */
  agendar?: (() => unknown) | undefined;
  estadoExterno?: () => unknown;
  editar?: () => unknown;
  verEnTareas?: () => unknown;
  origen?: () => unknown;
  /** Back to where it was before it became a task. */
  devolver?: () => unknown;
  /** For good. */
  eliminar?: () => unknown;
  /** Turns the menu into the choice of a destination. */
  mover?: () => unknown;
};

export interface DatosDeMenu {
  estado: EstadoDeMenu;
  on: ManejadoresDeTarea;
  /** Its due date. */
  due?: string | null;
  /** The tool whose statuses it can take. */
  herramienta?: Herramienta | null;
  /** Where it came from. */
  origen?: string | null;
  iconoOrigen?: Icono;
}

const POSPONER = [
  { label: traducir('Un día'), dias: 1 },
  { label: traducir('Tres días'), dias: 3 },
  { label: traducir('Una semana'), dias: 7 },
];

/** The entries of a task's menu, in the groups "abrir", "estado", "cuando", "mover" and "borrar". */
export function accionesDeTarea({
  estado,
  on,
  due,
  herramienta,
  origen,
  iconoOrigen = SquareArrowOutUpRight,
}: DatosDeMenu): (AccionDeMenu | null)[] {
  const toggle = (
    run: ((on: boolean) => unknown) | undefined,
    activo = false,
    look: Omit<AccionDeMenu, 'onClick'>,
  ) => entrada(run && (() => run(!activo)), { ...look, activo });
  const { posponer, fecha } = on;

  return [
    // One that is closed can't be changed until it is open again.
    entrada(on.editar, {
      key: 'editar',
      grupo: 'abrir',
      ...(estado.hecha || estado.cancelada
        ? { label: traducir('Ver'), Icono: Eye }
        : { label: traducir('Editar'), Icono: Pencil }),
    }),
    entrada(on.verEnTareas, {
      key: 'verEnTareas',
      label: traducir('Ver en Tareas'),
      grupo: 'abrir',
      Icono: SquareArrowOutUpRight,
    }),
    entrada(on.origen, {
      key: 'origen',
      grupo: 'abrir',
      Icono: iconoOrigen,
      label: origen ? `${traducir('Ir al origen')}: ${origen}` : traducir('Ir al origen'),
    }),

    toggle(on.hecha, estado.hecha, {
      key: 'hecha',
      label: traducir('Hecha'),
      Icono: Check,
      grupo: 'estado',
    }),
    toggle(on.wip, estado.wip, {
      key: 'wip',
      label: traducir('En curso'),
      Icono: CircleDot,
      grupo: 'estado',
    }),
    toggle(on.descartar, estado.cancelada, {
      key: 'descartar',
      label: traducir('Cancelada'),
      Icono: Ban,
      grupo: 'estado',
    }),
    herramienta
      ? entrada(on.estadoExterno, {
          key: 'estadoExterno',
          grupo: 'estado',
          Icono: CircleDotDashed,
          label: traducir('Estado en {{nombre}}…', { nombre: nombreDeHerramienta(herramienta) }),
        })
      : null,

    toggle(on.urgente, estado.urgente, {
      key: 'urgente',
      label: traducir('Urgente'),
      Icono: Flame,
      grupo: 'cuando',
    }),
    toggle(on.backlog, estado.backlog, {
      key: 'backlog',
      label: traducir('Backlog'),
      Icono: Archive,
      grupo: 'cuando',
    }),
    toggle(on.postergar, estado.postergada, {
      key: 'postergar',
      label: traducir('No esta semana'),
      grupo: 'cuando',
      Icono: CalendarClock,
    }),
    posponer
      ? {
          key: 'posponer',
          label: traducir('Posponer'),
          Icono: AlarmClock,
          grupo: 'cuando',
          submenu: POSPONER.map(({ label, dias }) => ({
            label,
            onClick: () => void posponer(dias),
          })),
        }
      : null,
    fecha
      ? {
          key: 'fecha',
          label: traducir('Fecha…'),
          Icono: CalendarDays,
          grupo: 'cuando',
          fecha: { value: due?.slice(0, 10) ?? null, onChange: fecha },
        }
      : null,
    entrada(on.agendar, {
      key: 'agendar',
      label: traducir('Agendar…'),
      Icono: Clock,
      grupo: 'cuando',
    }),

    entrada(on.mover, {
      key: 'mover',
      label: traducir('Mover a…'),
      Icono: FolderInput,
      grupo: 'mover',
      mantenerAbierto: true,
    }),
    entrada(on.devolver, {
      key: 'devolver',
      grupo: 'mover',
      Icono: Undo2,
      label: traducir('Volver a por confirmar'),
      title: traducir('Deja de ser una tarea y vuelve a la lista de lo que dejó la reunión'),
    }),
    itemEliminar({
      alEliminar: on.eliminar && (() => void on.eliminar?.()),
      confirmar: traducir('Eliminar para siempre'),
    }),
  ];
}

/** What can be done with a line of a daily note that isn't a task yet. */
export type ManejadoresDeProvisoria = {
  hecha?: () => unknown;
  mover?: () => unknown;
  asignar?: () => unknown;
  nota?: () => unknown;
  descartar?: () => unknown;
};

export function accionesDeProvisoria({
  hecha = false,
  on,
}: {
  hecha?: boolean;
  on: ManejadoresDeProvisoria;
}): (AccionDeMenu | null)[] {
  const entry = (key: keyof ManejadoresDeProvisoria, look: Omit<AccionDeMenu, 'key'>) => {
    const run = on[key];
    return run ? { key, ...look, onClick: () => void run() } : null;
  };
  return [
    entry('hecha', { label: traducir('Hecha'), Icono: Check, activo: hecha, grupo: 'estado' }),
    entry('mover', { label: traducir('Proyecto…'), Icono: FolderInput, grupo: 'mover' }),
    entry('asignar', { label: traducir('Persona…'), Icono: UserPlus, grupo: 'mover' }),
    entry('nota', { label: traducir('Ir a la nota'), Icono: NotebookPen, grupo: 'abrir' }),
    entry('descartar', {
      label: traducir('Descartar'),
      Icono: Ban,
      grupo: 'borrar',
      peligro: true,
    }),
  ];
}

/** The one word for how a task stands. */
export function etiquetaDeEstado({ hecha, cancelada, wip, backlog }: EstadoDeMenu): string {
  if (hecha) return traducir('Hecha');
  if (cancelada) return traducir('Cancelada');
  if (wip) return traducir('En curso');
  return backlog ? traducir('Backlog') : traducir('Pendiente');
}
