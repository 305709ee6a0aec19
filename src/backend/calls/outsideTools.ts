import type { CuentaExterna, LugarExterno, SyncStats } from '../../records/outsideTools';
import type { Herramienta } from '../../records/task';
import { callForData, changeForData, type Token } from './request';

const syncWith =
  (name: string) =>
  (workspaceId: string, token?: Token, options: { catalogo?: boolean } = {}) =>
    callForData<{ stats: SyncStats }>(name, { workspace_id: workspaceId, ...options }, token);

/** `catalogo` also reads anew which lists or projects there are, with their statuses. */
export const sincronizarClickUp = syncWith('clickup-sync');
export const sincronizarJira = syncWith('jira-sync');

export const sincronizar = { clickup: sincronizarClickUp, jira: sincronizarJira };

const read = <Data>(action: string, herramienta: Herramienta, token: Token, fields = {}) =>
  callForData<Data>('get-tools', { action, herramienta, ...fields }, token, 'GET') as Promise<Data>;

const accountsOf = (herramienta: Herramienta) => (workspaceId: string, token?: Token) =>
  read<{ accounts: CuentaExterna[] }>('accounts', herramienta, token, {
    workspace_id: workspaceId,
  });

export const listarCuentasDeClickUp = accountsOf('clickup');
export const listarSitiosDeJira = accountsOf('jira');

/** The ClickUp workspaces or Jira sites of a workspace. */
export const listarCuentas = { clickup: listarCuentasDeClickUp, jira: listarSitiosDeJira };

/** Whether this server has the integration set up. */
export const estaConfigurada = async (herramienta: Herramienta, token?: Token) =>
  (await read<{ configured: boolean }>('configured', herramienta, token)).configured;

/** The user's own connection, with which they change what others share with them. */
export const estadoDeIdentidad = (herramienta: Herramienta, token?: Token) =>
  read<{ conectada: boolean; caida: boolean }>('identity', herramienta, token);

const manage = (action: string, fields: object, token: Token) =>
  changeForData('manage-tools', { action, ...fields }, token);

/** Asked once: the window in which the user answers the tool is open by then. */
const connect = (action: string, fields: object, token: Token) =>
  callForData('manage-tools', { action, ...fields }, token) as Promise<{ url: string }>;

/** Where the user allows it: to the workspace, or as their own account. */
const connectionOf =
  (herramienta: Herramienta) =>
  async (workspaceId: string, token?: Token, { proposito }: { proposito?: 'identidad' } = {}) =>
    proposito
      ? connect('connect_self', { herramienta }, token)
      : connect('connect', { herramienta, workspace_id: workspaceId }, token);

export const urlDeConexionClickUp = connectionOf('clickup');
export const urlDeConexionJira = connectionOf('jira');
export const urlDeConexion = { clickup: urlDeConexionClickUp, jira: urlDeConexionJira };

export const desconectarCuenta = (accountId: number, token?: Token) =>
  manage('disconnect', { account_id: accountId }, token);

export type CambioDeLugar = Pick<
  Partial<LugarExterno>,
  'sync_enabled' | 'sync_direction' | 'scope' | 'status_map'
>;

export const cambiarLugar = (placeId: number, cambio: CambioDeLugar, token?: Token) =>
  manage('change_place', { place_id: placeId, ...cambio }, token);

/** Makes a list or project the one that takes new tasks, or takes that from it. */
export const alternarPorDefecto = (placeId: number, token?: Token) =>
  manage('toggle_default', { place_id: placeId }, token);
