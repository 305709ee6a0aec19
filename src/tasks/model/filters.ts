import type { EstadosDeTablero, VistaDeTareas } from '../../records/board';
import type { Urgencia } from '../../records/task';

/** What narrows the screen, and what it adds of the tasks that it leaves out otherwise. */
export interface Filtros {
  estado: 'all' | 'pending' | 'completed';
  /** Together they show the tasks that are one or the other. */
  wip: boolean;
  urgente: boolean;
  recordatorios: boolean;

  backlog: boolean;
  hechas: boolean;
  canceladas: boolean;

  /** Ids of entities, as texts. */
  personas: readonly string[];
  organizaciones: readonly string[];
  proyectos: readonly string[];
  urgencias: readonly Urgencia[];
  fecha: 'with' | 'without' | null;
  texto: string;
}

export const SIN_FILTROS: Filtros = {
  estado: 'all',
  wip: false,
  urgente: false,
  recordatorios: false,
  backlog: false,
  hechas: false,
  canceladas: false,
  personas: [],
  organizaciones: [],
  proyectos: [],
  urgencias: [],
  fecha: null,
  texto: '',
};

/** In the status view the states are columns, and nothing is filtered by them. */
export const filtrosDeVista = (filtros: Filtros, vista: VistaDeTareas): Filtros =>
  vista === 'status'
    ? { ...filtros, estado: 'all', backlog: false, hechas: false, canceladas: false }
    : filtros;

const estaPuesto = (filtros: Filtros, key: keyof Filtros): boolean => {
  const value = filtros[key];
  if (Array.isArray(value)) return value.length > 0;
  return typeof value === 'string' && key !== 'fecha'
    ? value.trim() !== SIN_FILTROS[key]
    : value !== SIN_FILTROS[key];
};

const KEYS = Object.keys(SIN_FILTROS) as (keyof Filtros)[];

/** How many there are. The search has its own field and isn't counted. */
export const activeFilterCount = (filtros: Filtros): number =>
  KEYS.filter((key) => key !== 'texto' && estaPuesto(filtros, key)).length;

export const hasActiveFilters = (filtros: Filtros): boolean =>
  KEYS.some((key) => estaPuesto(filtros, key));

/** What a board opens with, as filters. */
export const filtrosDeEstados = ({ pendientes, ...estados }: EstadosDeTablero): Filtros => ({
  ...SIN_FILTROS,
  ...estados,
  estado: pendientes ? 'pending' : 'all',
});

export const estadosDeFiltros = ({
  estado,
  wip,
  urgente,
  recordatorios,
  backlog,
  hechas,
  canceladas,
}: Filtros): EstadosDeTablero => ({
  pendientes: estado === 'pending',
  wip,
  urgente,
  recordatorios,
  backlog,
  hechas,
  canceladas,
});
