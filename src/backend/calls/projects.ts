import type { PanelDeProyectos, PanelLeido } from '../../records/projectPanel';
import { callForData, changeForData, type Token } from './request';

/** The projects and workstreams of a workspace, with what belongs to each. */
export async function traerPanelDeProyectos(workspaceId: string, token?: Token) {
  const fields = { workspace_id: workspaceId };
  return callForData('panel-proyectos', fields, token) as Promise<PanelDeProyectos>;
}

/** The same, and what the recaps say of its tasks. */
export async function leerPanelDeProyectos(workspaceId: string, token?: Token) {
  const fields = { workspace_id: workspaceId, lectura: true };
  return callForData('panel-proyectos', fields, token) as Promise<PanelLeido>;
}

interface Watchlist {
  name: string;
  objective: string;
  entity_ids: number[];
}

interface WatchlistFields extends Watchlist {
  /** Left out for a new one. */
  id?: number;
  /** As it was when somebody began to change it: what others changed since stays. */
  base?: Watchlist;
}

export const saveWatchlist = (workspaceId: string, fields: WatchlistFields, token?: Token) =>
  changeForData('save-watchlist', { workspace_id: workspaceId, ...fields }, token);

export const deleteWatchlist = (workspaceId: string, id: number, token?: Token) =>
  changeForData('delete-watchlist', { workspace_id: workspaceId, id }, token);
