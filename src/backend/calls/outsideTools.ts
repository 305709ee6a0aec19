import type { CuentaExterna, LugarExterno } from '../../records/outsideTools';
import type { Herramienta } from '../../records/task';
import type { Fields } from '../contract';
import { callForData, changeForData, type Token } from './request';

const syncWith =
  (name: 'clickup-sync' | 'jira-sync') =>
  (workspaceId: string, token?: Token, options: { catalogo?: boolean; tareas?: number[] } = {}) =>
    callForData(name, { workspace_id: workspaceId, ...options }, token);

/**
 * `catalogo` also reads anew which lists or projects there are, with their statuses; `tareas` asks for no more than
 * those that these tasks are about.
 */
export const sincronizarClickUp = syncWith('clickup-sync');
export const sincronizarJira = syncWith('jira-sync');

export const sincronizar = { clickup: sincronizarClickUp, jira: sincronizarJira };

const read = (fields: Fields<'get-tools'>, token: Token) =>
  callForData('get-tools', fields, token, 'GET');

const accountsOf = (herramienta: Herramienta) => (workspaceId: string, token?: Token) =>
  read({ action: 'accounts', herramienta, workspace_id: workspaceId }, token) as Promise<{
    accounts: CuentaExterna[];
  }>;

export const listarCuentasDeClickUp = accountsOf('clickup');
export const listarSitiosDeJira = accountsOf('jira');

/** The ClickUp workspaces or Jira sites of a workspace. */
export const listarCuentas = { clickup: listarCuentasDeClickUp, jira: listarSitiosDeJira };

/** Whether this server has the integration set up. */
export const estaConfigurada = async (herramienta: Herramienta, token?: Token) => {
  const reply = await read({ action: 'configured', herramienta }, token);
  return (reply as { configured: boolean }).configured;
};

/** The user's own connection, with which they change what others share with them. */
export const estadoDeIdentidad = (herramienta: Herramienta, token?: Token) =>
  read({ action: 'identity', herramienta }, token) as Promise<{
    conectada: boolean;
    caida: boolean;
  }>;

const manage = (fields: Fields<'manage-tools'>, token: Token) =>
  changeForData('manage-tools', fields, token);

/** Asked once: the window in which the user answers the tool is open by then. */
const connect = (fields: Fields<'manage-tools'>, token: Token) =>
  callForData('manage-tools', fields, token) as Promise<{ url: string }>;

/** Where the user allows it: to the workspace, or as their own account. */
const connectionOf =
  (herramienta: Herramienta) =>
  async (workspaceId: string, token?: Token, { proposito }: { proposito?: 'identidad' } = {}) =>
    proposito
      ? connect({ action: 'connect_self', herramienta }, token)
      : connect({ action: 'connect', herramienta, workspace_id: workspaceId }, token);

export const urlDeConexionClickUp = connectionOf('clickup');
export const urlDeConexionJira = connectionOf('jira');
export const urlDeConexion = { clickup: urlDeConexionClickUp, jira: urlDeConexionJira };

export const desconectarCuenta = (accountId: number, token?: Token) =>
  manage({ action: 'disconnect', account_id: accountId }, token);

export type CambioDeLugar = Pick<
  Partial<LugarExterno>,
  'sync_enabled' | 'sync_direction' | 'scope' | 'status_map'
>;

export const cambiarLugar = (placeId: number, cambio: CambioDeLugar, token?: Token) =>
  manage({ action: 'change_place', place_id: placeId, ...cambio }, token);

/** Makes a list or project the one that takes new tasks, or takes that from it. */
export const alternarPorDefecto = (placeId: number, token?: Token) =>
  manage({ action: 'toggle_default', place_id: placeId }, token);
