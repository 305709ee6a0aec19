import {
  AlarmClock,
  Archive,
  ChartNoAxesGantt,
  CircleCheck,
  CircleDashed,
  CircleDot,
  CircleX,
  Clock,
  Columns3,
  Flame,
  List,
  type LucideIcon,
  Minus,
} from 'lucide-react';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import {
  DIMENSION_DE_VISTA,
  DIMENSIONES,
  type Dimension,
  type EstadosDeTablero,
  type LayoutDeTareas,
  type Subnivel,
  type Tablero,
  type VistaDeTareas,
} from '../../records/board';
import { contarCondiciones } from '../../records/conditions';
import { COLOR_BACKLOG } from '../../taskPieces/states';

// Colours are values for a style sheet, which follow the theme.

/** By what the screen groups its tasks, in the order in which that is offered. */
export interface Vista {
  key: VistaDeTareas;
  label: string;
  Icono: LucideIcon;
  color: string;
  grupo: 'momento' | 'atlas';
  /** Heads the choice of a single row. */
  unaSola?: string;
}

const VISTAS_DE_TAREAS: readonly Vista[] = [
  {
    key: 'urgency',
    label: traducir('Urgencia'),
    Icono: Clock,
    color: 'var(--orange)',
    grupo: 'momento',
  },
  {
    key: 'status',
    label: traducir('Estado'),
    Icono: CircleDot,
    color: 'var(--neon)',
    grupo: 'momento',
  },
  {
    key: 'grid',
    label: traducir('Proyecto'),
    Icono: ICONOS_DE_TIPO.project,
    color: 'var(--green)',
    grupo: 'atlas',
    unaSola: traducir('Ver un solo proyecto'),
  },
  {
    key: 'people',
    label: traducir('Persona'),
    Icono: ICONOS_DE_TIPO.person,
    color: 'var(--blue)',
    grupo: 'atlas',
    unaSola: traducir('Ver una sola persona'),
  },
  {
    key: 'org',
    label: traducir('Organización'),
    Icono: ICONOS_DE_TIPO.organization,
    color: 'var(--yellow)',
    grupo: 'atlas',
    unaSola: traducir('Ver una sola organización'),
  },
  {
    key: 'entity',
    label: traducir('Etiqueta'),
    Icono: ICONOS_DE_TIPO.entity,
    color: '#6b7280',
    grupo: 'atlas',
    unaSola: traducir('Ver una sola etiqueta'),
  },
];

export const VIEWS_MAIN = VISTAS_DE_TAREAS.filter(({ grupo }) => grupo === 'momento');
export const VIEWS_BY_ENTITY = VISTAS_DE_TAREAS.filter(({ grupo }) => grupo === 'atlas');

export const vistaDe = (vista: VistaDeTareas): Vista =>
  VISTAS_DE_TAREAS.find(({ key }) => key === vista) as Vista;

/** Where the tasks go that have no entity of a kind. Such ids begin and end with two underscores. */
export const SIN_GRUPO: Record<Dimension, { id: string; name: string }> = {
  persona: { id: '__unassigned__', name: traducir('Sin asignar') },
  org: { id: '__no_org__', name: traducir('Sin organización') },
  proyecto: { id: '__no_project__', name: traducir('Sin proyecto') },
  etiqueta: { id: '__no_entity__', name: traducir('Sin etiqueta') },
};

export const esGrupoVacio = (id: string | null | undefined): boolean => !id || id.startsWith('__');

export const SUBNIVEL_META: Record<Subnivel, { label: string; Icono: LucideIcon }> = {
  persona: { label: traducir('Persona'), Icono: ICONOS_DE_TIPO.person },
  org: { label: traducir('Organización'), Icono: ICONOS_DE_TIPO.organization },
  proyecto: { label: traducir('Proyecto'), Icono: ICONOS_DE_TIPO.project },
  etiqueta: { label: traducir('Etiqueta'), Icono: ICONOS_DE_TIPO.entity },
  ninguno: { label: traducir('Nada'), Icono: Minus },
};

/** By what the rows of a view can be split: not by what they are already. */
export const opcionesSubnivel = (vista: VistaDeTareas): Dimension[] =>
  DIMENSIONES.filter((dimension) => dimension !== DIMENSION_DE_VISTA[vista]);

export const subgrupoEfectivo = (vista: VistaDeTareas, elegido: string): Subnivel =>
  opcionesSubnivel(vista).find((dimension) => dimension === elegido) ?? 'ninguno';

/** What narrows a board, and what adds to it the tasks that it leaves out otherwise. */
export const CHIPS_DE_ESTADO: readonly {
  key: keyof EstadosDeTablero;
  label: string;
  ayuda: string;
  Icono: LucideIcon;
  color: string;
  grupo: 'acotar' | 'sumar';
}[] = [
  {
    key: 'pendientes',
    label: traducir('Sólo pendientes'),
    ayuda: traducir('Esconde todo lo que ya se cerró.'),
    Icono: CircleDashed,
    color: 'var(--blue)',
    grupo: 'acotar',
  },
  {
    key: 'wip',
    label: traducir('Sólo en curso'),
    ayuda: traducir('Lo que está en marcha (WIP).'),
    Icono: CircleDot,
    color: 'var(--yellow)',
    grupo: 'acotar',
  },
  {
    key: 'urgente',
    label: traducir('Sólo urgentes'),
    ayuda: traducir('Prendido junto con «en curso», muestra la suma de los dos.'),
    Icono: Flame,
    color: 'var(--red)',
    grupo: 'acotar',
  },
  {
    key: 'recordatorios',
    label: traducir('Sólo recordatorios'),
    ayuda: traducir('Las que además tienen un aviso programado.'),
    Icono: AlarmClock,
    color: 'var(--blue)',
    grupo: 'acotar',
  },
  {
    key: 'backlog',
    label: traducir('Backlog'),
    ayuda: traducir('Lo apartado, que por defecto no se lista.'),
    Icono: Archive,
    color: COLOR_BACKLOG,
    grupo: 'sumar',
  },
  {
    key: 'hechas',
    label: traducir('Hechas'),
    ayuda: traducir('Lo que saliste adelante.'),
    Icono: CircleCheck,
    color: 'var(--green)',
    grupo: 'sumar',
  },
  {
    key: 'canceladas',
    label: traducir('Canceladas'),
    ayuda: traducir('Lo que descartaste.'),
    Icono: CircleX,
    color: 'var(--red)',
    grupo: 'sumar',
  },
];

export const LAYOUTS: Record<LayoutDeTareas, { label: string; ayuda: string; Icono: LucideIcon }> =
  {
    list: {
      label: traducir('Lista'),
      ayuda: traducir('Una fila por tarea, agrupadas.'),
      Icono: List,
    },
    trello: {
      label: traducir('Kanban'),
      ayuda: traducir('Una columna por grupo, se arrastra.'),
      Icono: Columns3,
    },
    timeline: {
      label: traducir('Gantt'),
      ayuda: traducir('Barras sobre un eje de fechas.'),
      Icono: ChartNoAxesGantt,
    },
  };

/** A saved board in one line. */
export function resumenDeTablero(tablero: Tablero): string {
  const n = contarCondiciones(tablero);
  const condiciones = n === 1 ? traducir('1 condición') : traducir('{{n}} condiciones', { n });
  return [
    LAYOUTS[tablero.layout].label,
    vistaDe(tablero.vista).label,
    tablero.fila?.nombre,
    tablero.recorte?.nombre,
    n > 0 && condiciones,
  ]
    .filter(Boolean)
    .join(' · ');
}
