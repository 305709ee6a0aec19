import type { ApiTokenType } from '../../records/apiToken';
import type { LoggedPomodoroBlock, PomodoroBlock, PomodoroRow } from '../../records/pomodoro';
import type { UserProfile } from '../../records/profile';
import type { StorageUsage } from '../../records/storage';
import type { WorkspaceRecord, WorkspaceSettings, WorkspaceType } from '../../records/workspace';
import { callServerFunction, type ServerReply } from '../caller';
import { enSuTurno } from '../turns';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, changeForData, sessionFetch, shareInFlight, type Token } from './request';

/** With the id of an earlier request whose answer was lost, this gives the workspace that it made. */
export function createWorkspace(
  name: string,
  workspaceType: WorkspaceType = 'personal',
  token?: Token,
  requestId?: string,
) {
  const fields = { name, workspace_type: workspaceType, request_id: requestId };
  return callForData<WorkspaceRecord>('create-workspace', fields, token);
}

/** A refusal must not be taken for a user without workspaces, whatever its status. */
export async function getUserWorkspaces(token?: Token): Promise<WorkspaceRecord[]> {
  const reply = await callServerFunction<ServerReply<WorkspaceRecord[]>>(
    'get-user-workspaces',
    {},
    token,
    'GET',
  );
  if (reply.success === false) throw new Error(reply.error || 'Failed to load workspaces');
  return reply.data || [];
}

export async function getWorkspace(workspaceId: string, token?: Token): Promise<WorkspaceRecord> {
  if (!workspaceId) throw new Error('workspace_id is required');
  const fields = { workspace_id: workspaceId };
  const reply = await sessionFetch<ServerReply<WorkspaceRecord>>(
    'get-workspace',
    fields,
    token,
    'GET',
  );
  return reply.data || (reply as unknown as WorkspaceRecord);
}

type WorkspaceFields = Partial<
  Pick<WorkspaceRecord, 'name' | 'workspace_type' | 'settings' | 'report_instructions'>
> & { settings_base?: WorkspaceSettings };

/**
 * Only what is given changes; `settings` are merged key by key. Lists of templates are joined with what others wrote
 * since they were like in `settings_base`.
 */
export function updateWorkspace(workspaceId: string, fields: WorkspaceFields, token?: Token) {
  const body = { workspace_id: workspaceId, ...fields };
  return changeInTurn<WorkspaceRecord>('update-workspace', body, token);
}

/** Goes on until the server answers; the last change arrives last. */
const changeInTurn = <Data>(name: string, fields: object, token: Token) =>
  enSuTurno(name, () => changeForData<Data>(name, fields, token, 'PUT'));

export const updateWorkspaceSettings = (
  workspaceId: string,
  settings: Partial<WorkspaceSettings>,
  token?: Token,
) => updateWorkspace(workspaceId, { settings }, token);

export function deleteWorkspace(workspaceId: string, token?: Token) {
  return callUntilAnswered('delete-workspace', { workspace_id: workspaceId }, token, 'DELETE');
}

/** Preferences of this user in this workspace. */
export async function getWorkspacePrefs(workspaceId: string, token?: Token) {
  const fields = { workspace_id: workspaceId };
  const data = await callForData<{ prefs?: Prefs }>('get-workspace-prefs', fields, token);
  return data?.prefs || {};
}

/** Keys that are not sent stay. Whoever keeps preferences sends them until the server has the newest. */
export function setWorkspacePrefs(workspaceId: string, prefs: Prefs, token?: Token) {
  return callServerFunction('set-workspace-prefs', { workspace_id: workspaceId, prefs }, token);
}

export type Prefs = Record<string, unknown>;

export function getStorageUsage(workspaceId: string, token?: Token) {
  const fields = { workspace_id: workspaceId };
  return sessionFetch<ServerReply<StorageUsage, Partial<StorageUsage>>>(
    'get-storage-usage',
    fields,
    token,
    'GET',
  );
}

// The account

export async function deleteAccount(
  request: {
    confirmation: string;
    password: string | null;
    reason: string;
    details: string | null;
    platform: string;
  },
  token?: Token,
) {
  const reply = await callServerFunction('delete-account', request, token);
  if (reply.success === false) throw new Error(reply.error || 'The account was not deleted');
  return reply.data;
}

export const getUserProfile = (token?: Token) =>
  shareInFlight(`get-user-profile ${token}`, () =>
    callForData<UserProfile>('get-user-profile', {}, token, 'GET'),
  );

export const updateUserProfile = (fields: Partial<UserProfile>, token?: Token) =>
  changeInTurn<UserProfile>('update-user-profile', fields, token);

// API tokens

export type ApiToken = {
  id: string;
  name: string;
  token_type: ApiTokenType;
  token_prefix: string;
  created_at: string;
  last_used_at: string | null;
};

/** The only reply that holds the secret itself, so the server keeps none to answer a second time. */
export function createApiToken(
  workspaceId: string,
  name: string,
  tokenType: ApiTokenType = 'mcp',
  token?: Token,
) {
  const fields = { workspace_id: workspaceId, name, token_type: tokenType };
  return callForData<ApiToken & { token: string }>('create-api-token', fields, token);
}

export async function listApiTokens(
  workspaceId: string,
  tokenType?: ApiTokenType | null,
  token?: Token,
) {
  const fields = { workspace_id: workspaceId, token_type: tokenType || undefined };
  return (await callForData<ApiToken[]>('list-api-tokens', fields, token, 'GET')) ?? [];
}

export const revokeApiToken = (tokenId: string, token?: Token) =>
  changeForData('revoke-api-token', { token_id: tokenId }, token);

// Chat channels that write into the workspace

export type MessagingChannel = 'whatsapp' | 'telegram';

export type MessagingLinkState = {
  configured: boolean;
  linked: boolean;
  account: string;
  linkedAt?: string;
  workspaceId?: string;
  readAll: boolean;
  readWorkspaceIds: string[];
  deepLink?: string;
  botHandle?: string;
};

type MessagingLinks = Record<MessagingChannel, MessagingLinkState>;

/** Every action answers with the state of both channels. */
const messagingLink = (fields: object, token: Token) =>
  callForData<MessagingLinks>('messaging-link', fields, token);

const changeMessagingLink = (fields: object, token: Token) =>
  changeForData<MessagingLinks>('messaging-link', fields, token);

export const messagingLinkStatus = (token?: Token) => messagingLink({ action: 'status' }, token);

export const messagingLinkVerify = (
  channel: MessagingChannel,
  code: string,
  workspaceId: string,
  token?: Token,
) => messagingLink({ action: 'verify', channel, code, workspace_id: workspaceId }, token);

export const messagingLinkSetWorkspace = (
  channel: MessagingChannel,
  fields: { workspace_id: string } | { read_all: boolean; read_workspace_ids: string[] },
  token?: Token,
) => changeMessagingLink({ action: 'set_workspace', channel, ...fields }, token);

export const messagingLinkUnlink = (channel: MessagingChannel, token?: Token) =>
  changeMessagingLink({ action: 'unlink', channel }, token);

// The Pomodoro timer's copy on the server: the timer sends its newest state, and keeps what isn't sent yet

export const pomodoroStateGet = (token?: Token) =>
  callForData<PomodoroRow | null>('pomodoro-state', {}, token, 'GET');

export const pomodoroStatePut = (row: PomodoroRow, token?: Token) =>
  callForData<PomodoroRow>('pomodoro-state', row, token, 'PUT');

export async function pomodoroLogGet(desde: number, hasta: number, token?: Token) {
  const fields = { desde, hasta };
  const data = await callForData<{ bloques?: LoggedPomodoroBlock[] }>(
    'pomodoro-log',
    fields,
    token,
    'GET',
  );
  return data?.bloques || [];
}

export const pomodoroLogPost = (bloques: PomodoroBlock[], token?: Token) =>
  callForData('pomodoro-log', { bloques }, token);
