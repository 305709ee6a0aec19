import type { ApiTokenType } from '../../records/apiToken';
import type { MessagingChannel } from '../../records/messaging';
import type { LoggedPomodoroBlock, PomodoroBlock, PomodoroRow } from '../../records/pomodoro';
import type { WorkspaceRecord, WorkspaceSettings, WorkspaceType } from '../../records/workspace';
import {
  authFetch,
  callServerFunction,
  functionRequest,
  ServerFunctionError,
  type ServerReply,
} from '../caller';
import { FUNCTIONS_BASE_URL } from '../config';
import type { Answer, Data, Fields, FunctionName, Sent } from '../contract';
import { trackBackendWrite } from '../dataChanged';
import { changeInTurn } from '../turns';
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
  return callForData('create-workspace', fields, token);
}

let askedAhead: { token: Token; list: Promise<WorkspaceRecord[]> } | null = null;

/** Asks for them before there is a screen to show them. Ends with the answer, whatever that is. */
export async function askForWorkspaces(token: string): Promise<void> {
  askedAhead = { token, list: readWorkspaces(token) };
  // Whoever shows them hears of a failure.
  await askedAhead.list.catch(() => {});
}

/** What was asked for ahead is the first answer. */
export function getUserWorkspaces(token?: Token): Promise<WorkspaceRecord[]> {
  const asked = askedAhead;
  askedAhead = null;
  return asked?.token === token && asked ? asked.list : readWorkspaces(token);
}

/** A refusal must not be taken for a user without workspaces, whatever its status. */
async function readWorkspaces(token: Token): Promise<WorkspaceRecord[]> {
  return (await callServerFunction('get-user-workspaces', {}, token, 'GET')).data;
}

export async function getWorkspace(workspaceId: string, token?: Token) {
  if (!workspaceId) throw new Error('workspace_id is required');
  const fields = { workspace_id: workspaceId };
  return (await sessionFetch('get-workspace', fields, token, 'GET')).data;
}

/** The same for whoever wants to know no more than the status where it fails. */
export async function fetchWorkspace(workspaceId: string, token?: Token) {
  const [url, init] = functionRequest('get-workspace', { workspace_id: workspaceId }, 'GET');
  const response = await authFetch(url, token, init);
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  const reply: Answer<'get-workspace'> = await response.json();
  return reply.data || null;
}

type WorkspaceFields = Partial<
  Pick<WorkspaceRecord, 'name' | 'workspace_type' | 'settings' | 'report_instructions'>
> & { settings_base?: WorkspaceSettings; instructions_base?: string };

/**
 * Only what is given changes; `settings` are merged key by key. Lists of templates and instructions are joined with what
 * others wrote since they were like in their base.
 */
export function updateWorkspace(workspaceId: string, fields: WorkspaceFields, token?: Token) {
  const body = { workspace_id: workspaceId, ...fields };
  return changeLast('update-workspace', body, token);
}

/** Goes on until the server answers; the last change arrives last. */
const changeLast = <Name extends FunctionName, Given extends object>(
  name: Name,
  fields: Sent<Name, Given>,
  token: Token,
) => changeInTurn(name, () => changeForData(name, fields, token, 'PUT'));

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
  const data = await callForData('get-workspace-prefs', fields, token);
  return data?.prefs || {};
}

/** Keys that are not sent stay. Whoever keeps preferences sends them until the server has the newest. */
export function setWorkspacePrefs(workspaceId: string, prefs: Prefs, token?: Token) {
  return callServerFunction('set-workspace-prefs', { workspace_id: workspaceId, prefs }, token);
}

export type Prefs = Record<string, unknown>;

export function getStorageUsage(workspaceId: string, token?: Token) {
  const fields = { workspace_id: workspaceId };
  return sessionFetch('get-storage-usage', fields, token, 'GET');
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
  return callForData('delete-account', request as Fields<'delete-account'>, token);
}

export const getUserProfile = (token?: Token) =>
  shareInFlight(`get-user-profile ${token}`, () =>
    callForData('get-user-profile', {}, token, 'GET'),
  );

export const updateUserProfile = (fields: Fields<'update-user-profile'>, token?: Token) =>
  changeLast('update-user-profile', fields, token);

/** Answers where the picture is from now on. */
export async function uploadAvatar(image: Blob, token?: Token) {
  const body = new FormData();
  body.append('file', image, 'avatar.jpg');
  trackBackendWrite('upload-avatar');
  const address = `${FUNCTIONS_BASE_URL}/upload-avatar`;
  const response = await authFetch(address, token, { method: 'POST', body });
  const reply: ServerReply<Data<'upload-avatar'>> = await response.json();
  if (reply.success) return reply.data?.avatar_url;
  throw new ServerFunctionError(reply.error || 'Upload failed', response.status, reply);
}

// API tokens

/** The only reply that holds the secret itself, so the server keeps none to answer a second time. */
export function createApiToken(
  workspaceId: string,
  name: string,
  tokenType: ApiTokenType = 'mcp',
  token?: Token,
) {
  const fields = { workspace_id: workspaceId, name, token_type: tokenType };
  return callForData('create-api-token', fields, token);
}

export async function listApiTokens(
  workspaceId: string,
  tokenType?: ApiTokenType | null,
  token?: Token,
) {
  const fields = { workspace_id: workspaceId, token_type: tokenType || undefined };
  return (await callForData('list-api-tokens', fields, token, 'GET')) ?? [];
}

export const revokeApiToken = (tokenId: string, token?: Token) =>
  changeForData('revoke-api-token', { token_id: tokenId }, token);

// Chat channels that write into the workspace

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

/** Every action answers with the state of both channels. */
const messagingLink = (fields: Fields<'messaging-link'>, token: Token) =>
  callForData('messaging-link', fields, token);

const changeMessagingLink = (fields: Fields<'messaging-link'>, token: Token) =>
  changeForData('messaging-link', fields, token);

export const messagingLinkStatus = (token?: Token) => messagingLink({ action: 'status' }, token);

/** Whose the chat is that was told this code. */
export const messagingCode = (channel: MessagingChannel, code: string, token?: Token) =>
  callForData('messaging-code', { channel, code }, token);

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

export const pomodoroStateGet = (token?: Token) => callForData('pomodoro-state', {}, token, 'GET');

export const pomodoroStatePut = (row: PomodoroRow, token?: Token) =>
  callForData('pomodoro-state', row, token, 'PUT') as Promise<PomodoroRow>;

export async function pomodoroLogGet(desde: number, hasta: number, token?: Token) {
  const fields = { desde, hasta };
  const data = await callForData('pomodoro-log', fields, token, 'GET');
  return (data as { bloques: LoggedPomodoroBlock[] }).bloques;
}

export const pomodoroLogPost = (bloques: PomodoroBlock[], token?: Token) =>
  callForData('pomodoro-log', { bloques }, token);
