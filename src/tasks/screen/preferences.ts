import { readJson, readText, removeKey, writeJson, writeText } from '../../platform/storage';
import {
  type ColsCfg,
  esVista,
  type LayoutDeTareas,
  normalizarColumnas,
  normalizarRecorte,
  ORDEN_DE_VISTAS,
  type Recorte,
  type VistaDeTareas,
} from '../../records/board';
import { isRecord } from '../../records/isRecord';

/** Saved boards have no cards: those are for looking over everything. */
export type LayoutElegido = LayoutDeTareas | 'tarjetas';

/** How somebody likes to see the tasks of a workspace. The server keeps the same, under the same names. */
export interface PreferenciasDeVista {
  viewMode: VistaDeTareas;
  viewLayouts: Partial<Record<VistaDeTareas, LayoutElegido>>;
  colsCfg: Partial<Record<VistaDeTareas, ColsCfg>>;
  /** Ids of columns, by the workspace's id, ":" and the view. */
  colOrder: Record<string, string[]>;
}

/** What this device remembers besides, whatever the workspace. */
export interface GustosDelEquipo {
  subgrupo: string;
  recorte: Recorte | null;
  /** Tasks that lists leave out otherwise. */
  ver: EstadosExtra;
  /** The columns of the status view. */
  columnas: EstadosExtra;
}

export type EstadosExtra = Record<'backlog' | 'hechas' | 'canceladas', boolean>;
const EXTRAS = ['backlog', 'hechas', 'canceladas'] as const;

/** A screen that shows only one project has preferences of its own. */
const keysOf = (workspaceId: string, isScoped: boolean) => ({
  viewMode: isScoped ? `qv_tasks_vista_watchlist_${workspaceId}` : `view_mode_${workspaceId}`,
  lastViewMode: isScoped ? 'qv_tasks_vista_watchlist' : 'view_mode',
  viewLayouts: `qv_view_layouts_${isScoped ? 'watchlist_' : ''}${workspaceId}`,
  colsCfg: `qv_kanban_cols_cfg_${isScoped ? 'watchlist_' : ''}${workspaceId}`,
  colOrder: `qv_tasks_col_order${isScoped ? '_watchlist' : ''}`,
  recorte: `qv_status_filtro${isScoped ? '_watchlist' : ''}`,
});

export function leerPreferencias(workspaceId: string, isScoped: boolean): PreferenciasDeVista {
  const keys = keysOf(workspaceId, isScoped);
  return normalizarPreferencias({
    viewMode: readText(keys.viewMode) ?? readText(keys.lastViewMode),
    viewLayouts: readJson(keys.viewLayouts),
    colsCfg: readJson(keys.colsCfg),
    colOrder: readJson(keys.colOrder),
  });
}

export function normalizarPreferencias(
  stored: Partial<Record<keyof PreferenciasDeVista, unknown>>,
): PreferenciasDeVista {
  const colsCfg: PreferenciasDeVista['colsCfg'] = {};
  for (const vista of ORDEN_DE_VISTAS) {
    const own = isRecord(stored.colsCfg) ? stored.colsCfg[vista] : null;
    if (isRecord(own)) colsCfg[vista] = normalizarColumnas(own);
  }
  const order = isRecord(stored.colOrder) ? Object.entries(stored.colOrder) : [];
  return {
    viewMode: esVista(stored.viewMode) ? stored.viewMode : 'urgency',
    // Checked where they are used: a view can't be drawn in every way.
    viewLayouts: isRecord(stored.viewLayouts) ? stored.viewLayouts : {},
    colsCfg,
    colOrder: Object.fromEntries(
      order.flatMap(([key, ids]) => (Array.isArray(ids) ? [[key, ids.map(String)]] : [])),
    ),
  };
}

export function guardarPreferencias(
  workspaceId: string,
  isScoped: boolean,
  changed: Partial<PreferenciasDeVista>,
): void {
  const keys = keysOf(workspaceId, isScoped);
  if (changed.viewMode) {
    writeText(keys.viewMode, changed.viewMode);
    writeText(keys.lastViewMode, changed.viewMode);
  }
  if (changed.viewLayouts) writeJson(keys.viewLayouts, changed.viewLayouts);
  if (changed.colsCfg) writeJson(keys.colsCfg, changed.colsCfg);
  if (changed.colOrder) writeJson(keys.colOrder, changed.colOrder);
}

const extras = (read: (estado: (typeof EXTRAS)[number]) => boolean): EstadosExtra => ({
  backlog: read('backlog'),
  hechas: read('hechas'),
  canceladas: read('canceladas'),
});

export const leerGustos = (isScoped: boolean): GustosDelEquipo => ({
  subgrupo: readText('qv_tl_subgrupo') ?? 'persona',
  recorte: normalizarRecorte(readJson(keysOf('', isScoped).recorte)),
  ver: extras((estado) => readText(`qv_ver_${estado}`) === '1'),
  columnas: extras((estado) => readText(`qv_col_${estado}`) !== '0'),
});

export function guardarGustos(isScoped: boolean, changed: Partial<GustosDelEquipo>): void {
  const { recorte: key } = keysOf('', isScoped);
  if (changed.subgrupo) writeText('qv_tl_subgrupo', changed.subgrupo);
  if (changed.recorte) writeJson(key, changed.recorte);
  if (changed.recorte === null) removeKey(key);
  for (const estado of EXTRAS) {
    if (changed.ver) writeText(`qv_ver_${estado}`, changed.ver[estado] ? '1' : '0');
    if (changed.columnas) writeText(`qv_col_${estado}`, changed.columnas[estado] ? '1' : '0');
  }
}
