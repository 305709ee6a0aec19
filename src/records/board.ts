import { type CondicionDeTablero, condicionesVacias, normalizarCondiciones } from './conditions';
import { isRecord } from './isRecord';

/** By what the tasks screen groups its tasks. */
export const ORDEN_DE_VISTAS = ['urgency', 'status', 'grid', 'people', 'org', 'entity'] as const;
export type VistaDeTareas = (typeof ORDEN_DE_VISTAS)[number];

export type LayoutDeTareas = 'list' | 'trello' | 'timeline';

/** The kinds of entity by which a row, or a whole screen, can be narrowed. */
export const DIMENSIONES = ['persona', 'org', 'proyecto', 'etiqueta'] as const;
export type Dimension = (typeof DIMENSIONES)[number];

export type Subnivel = Dimension | 'ninguno';

export const DIMENSION_DE_VISTA: Record<VistaDeTareas, Dimension | null> = {
  urgency: null,
  status: null,
  grid: 'proyecto',
  people: 'persona',
  org: 'org',
  entity: 'etiqueta',
};

/** The first layout of each is its default. */
export const LAYOUTS_POR_VISTA: Record<VistaDeTareas, readonly LayoutDeTareas[]> = {
  urgency: ['list', 'trello'],
  status: ['list', 'trello'],
  grid: ['list', 'trello', 'timeline'],
  people: ['list', 'trello', 'timeline'],
  org: ['list', 'trello', 'timeline'],
  entity: ['list', 'trello', 'timeline'],
};

/** The views that can be drawn so; the first is the default. */
export const vistasDeLayout = (layout: LayoutDeTareas): VistaDeTareas[] =>
  ORDEN_DE_VISTAS.filter((vista) => LAYOUTS_POR_VISTA[vista].includes(layout));

export const esVista = (value: unknown): value is VistaDeTareas =>
  ORDEN_DE_VISTAS.some((vista) => vista === value);

/** A layout as the view can show it. Kanban was once stored as "grid". */
export function layoutDeVista(vista: VistaDeTareas, stored: unknown): LayoutDeTareas {
  const [first = 'list', ...others] = LAYOUTS_POR_VISTA[vista];
  const wanted = stored === 'grid' ? 'trello' : stored;
  return others.find((layout) => layout === wanted) ?? first;
}

/** The columns of a view: entities that always have one, and whether every group with tasks has. */
export type ColsCfg = { fixed: string[]; autoShow: boolean };

/** What a board opens with. The first four narrow the list, the others add what it leaves out. */
export const ESTADOS_POR_DEFECTO = {
  pendientes: false,
  wip: false,
  urgente: false,
  recordatorios: false,
  backlog: false,
  hechas: false,
  canceladas: false,
};
export type EstadosDeTablero = typeof ESTADOS_POR_DEFECTO;

export type Recorte = { dim: Dimension; id: string; nombre: string };

/** A whole tasks screen, saved under a name. */
export type Tablero = {
  id: string;
  nombre: string;
  vista: VistaDeTareas;
  layout: LayoutDeTareas;
  /** By what each row of the timeline is split. */
  subgrupo: Subnivel;
  /** The one row that it opens on. */
  fila: { id: string; nombre: string } | null;
  /** Only the tasks of this entity. */
  recorte: Recorte | null;
  columnas: ColsCfg | null;
  estados: EstadosDeTablero;
  condiciones: CondicionDeTablero;
};

/** A board that somebody else shares with the user. Its id is the server's. */
export type TableroRecibido = Tablero & {
  compartido: true;
  permiso: 'edit' | 'view';
  /** Who shares it. */
  de: string;
};

export const esRecibido = (tablero: Tablero | TableroRecibido): tablero is TableroRecibido =>
  'compartido' in tablero;

export const nuevoIdDeTablero = () =>
  `tablero-${Date.now().toString(36)}${Math.random().toString(36).slice(2, 8)}`;

/** The id of a board that somebody else shares: a UUID, which no own one has. */
export const esIdDeRecibido = (id: string): boolean => /^[\da-f-]{36}$/i.test(id);

/**
 * A board out of whatever was stored or received, with all its fields and no others. It is also the
 * form in which a board is stored.
 */
export function normalizarTablero(stored: unknown): Tablero {
  const board = isRecord(stored) ? stored : {};
  const vista = esVista(board.vista) ? board.vista : ORDEN_DE_VISTAS[0];
  return {
    id: textOf(board.id) || nuevoIdDeTablero(),
    nombre: textOf(board.nombre),
    vista,
    layout: layoutDeVista(vista, board.layout),
    subgrupo: DIMENSIONES.find((dimension) => dimension === board.subgrupo) ?? 'ninguno',
    fila: namedEntity(board.fila),
    recorte: normalizarRecorte(board.recorte),
    columnas: isRecord(board.columnas) ? normalizarColumnas(board.columnas) : null,
    estados: estadosOf(board.estados),
    condiciones: isRecord(board.condiciones)
      ? normalizarCondiciones(board.condiciones)
      : condicionesVacias(),
  };
}

export function normalizarRecorte(stored: unknown): Recorte | null {
  const entity = namedEntity(stored);
  const dim = isRecord(stored) && DIMENSIONES.find((dimension) => dimension === stored.dim);
  return entity && dim ? { dim, ...entity } : null;
}

/** A view without settings shows every group that has tasks. */
export function normalizarColumnas(stored: unknown): ColsCfg {
  const { fixed, autoShow } = isRecord(stored) ? stored : {};
  const ids = Array.isArray(fixed) ? fixed.map(textOf).filter(Boolean) : [];
  return { fixed: [...new Set(ids)], autoShow: autoShow !== false };
}

function estadosOf(stored: unknown): EstadosDeTablero {
  const given = isRecord(stored) ? stored : {};
  const keys = Object.keys(ESTADOS_POR_DEFECTO) as (keyof EstadosDeTablero)[];
  return Object.fromEntries(
    keys.map((key) => [key, Boolean(given[key] ?? ESTADOS_POR_DEFECTO[key])]),
  ) as EstadosDeTablero;
}

function namedEntity(stored: unknown): { id: string; nombre: string } | null {
  const id = isRecord(stored) ? textOf(stored.id) : '';
  return id && isRecord(stored) ? { id, nombre: textOf(stored.nombre) } : null;
}

const textOf = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : '';

// What a board can have besides its conditions

const isByEntity = ({ vista }: Pick<Tablero, 'vista'>) => DIMENSION_DE_VISTA[vista] !== null;

type Forma = Pick<Tablero, 'vista' | 'layout'>;

export const ofreceSubgrupo = ({ layout }: Forma) => layout === 'timeline';
export const ofreceFila = (board: Forma) => board.layout === 'timeline' && isByEntity(board);
export const ofreceColumnas = (board: Forma) => board.layout === 'trello' && isByEntity(board);
export const ofreceRecorte = ({ vista }: Forma) => vista === 'status';
