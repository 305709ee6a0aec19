import type { Meeting, WrittenDuringMeeting } from '../../records/meeting';
import type { OwnPart } from '../../records/ownPart';
import { callServerFunction, ServerFunctionError, type ServerReply } from '../caller';
import type { Answer, Fields } from '../contract';
import { notifyDataChanged } from '../dataChanged';
import { markOwnWrite, settleOwnWrite } from '../echo';
import { type FromEditor, fromEditors } from '../editedTogether';
import type { RowId } from '../events';
import type { Merge } from '../typedText';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, changeForData, changesLists, type Token } from './request';

export type MeetingFilters = {
  /** Rows without their long texts, marked `_light`. */
  light?: boolean;
  /** Those that lie in a document. */
  filed?: boolean;
  /** Some of them, in place of all. */
  ids?: readonly RowId[];
  limit?: number;
  date_from?: string;
  date_to?: string;
};

export async function getMeetings(
  workspaceId: string,
  { light, filed, ...filters }: MeetingFilters = {},
  token?: Token,
): Promise<Meeting[]> {
  const flags = { light: light ? 1 : undefined, filed: filed ? 1 : undefined };
  const fields = { workspace_id: workspaceId, ...filters, ...flags };
  const rows = (await callForData('get-meetings', fields, token, 'GET')) || [];
  return light ? rows.map((row) => ({ ...row, _light: true })) : rows;
}

export const getMeeting = (id: number | string, token?: Token): Promise<Meeting> =>
  callForData('get-meeting', { id }, token, 'GET');

type TextOfMeeting = 'notes' | 'transcription';

/** Beside texts may stand what they grew from, as `base`: then nobody else's words are written over. */
export type MeetingFields = Omit<Fields<'update-meeting'>, 'id' | 'from_editor'>;

export interface NewMeeting extends Omit<Fields<'create-meeting'>, 'workspace_id'> {
  /** For whoever sends the request again by themselves: it makes one recap. */
  request_id?: string;
}

export async function createMeeting(
  workspaceId: string,
  fields: NewMeeting,
  token?: Token,
): Promise<Meeting> {
  const body = { workspace_id: workspaceId, ...fields };
  const send = fields.request_id ? callForData : changeForData;
  const created = await send('create-meeting', body, token);
  notifyDataChanged('meeting', workspaceId);
  return created;
}

/** With all that belongs to it. It leaves its folder, which stays where it is. */
export async function moveMeetingToWorkspace(
  id: number | string,
  workspaceId: string,
  token?: Token,
): Promise<void> {
  const fields = { tipo: 'recap' as const, id, workspace_id: workspaceId };
  await callUntilAnswered('move-to-workspace', fields, token);
  notifyDataChanged('meeting');
}

const TEXTS = {
  notes: 'meeting',
  user_notes: 'meeting_usernotes',
  transcription: 'meeting_transcription',
} as const;

/**
 * A recap that moves is announced. Its texts are an own write: this page then ignores the change
 * feed's echo of it, also where a running recording sends the name along each time.
 */
export const updateMeeting = (
  id: number | string,
  fields: MeetingFields & FromEditor,
  token?: Token,
) => sendFields(id, fields, (body) => callServerFunction('update-meeting', body, token, 'PUT'));

/** The same for what is typed in an editor. */
export const saveTypedMeeting = (id: number | string, fields: MeetingFields, token?: Token) =>
  updateMeeting(id, { ...fields, ...fromEditors(id, fields, TEXTS) }, token);

/** The same until the server answers, for what is no text: a name, a folder, who was speaking. */
export const changeMeeting = (id: number | string, fields: MeetingFields, token?: Token) =>
  sendFields(id, fields, (body) => callUntilAnswered('update-meeting', body, token, 'PUT'));

async function sendFields(
  id: number | string,
  fields: MeetingFields,
  send: (body: Fields<'update-meeting'>) => Promise<Answer<'update-meeting'>>,
) {
  const isOwn = 'transcription' in fields || !changesLists(fields);
  if (isOwn) markOwnWrite('meetings', id);
  try {
    const { data: saved } = await send({ id, ...fields });
    if ('parent_document_id' in fields || 'order' in fields) notifyDataChanged('meeting');
    return saved;
  } finally {
    if (isOwn) settleOwnWrite('meetings', id);
  }
}

/** A text with the server's hash of it. */
export interface HashedText {
  text: string;
  hash: string | undefined;
}

/** Stores a text that grew from `base`, united with what somebody else wrote since. Answers what is stored. */
export async function saveMeetingText(
  id: number | string,
  field: TextOfMeeting,
  text: string,
  { base, merge }: { base: HashedText; merge: Merge<string> },
  token?: Token,
): Promise<HashedText> {
  try {
    const fields = { [field]: text, base: { [field]: base.hash } };
    return { text, hash: (await saveTypedMeeting(id, fields, token))?.[`${field}_hash`] };
  } catch (error) {
    const newer = newerText(error, field);
    if (!newer) throw error;
    const both = merge(text, base.text, newer.text);
    return saveMeetingText(id, field, both, { base: newer, merge }, token);
  }
}

function newerText(error: unknown, field: TextOfMeeting): HashedText | undefined {
  if (!(error instanceof ServerFunctionError) || error.code !== 'text_changed') return undefined;
  const { texts } = error.data as ServerReply<unknown, { texts: Meeting }>;
  return { text: texts[field] ?? '', hash: texts[`${field}_hash`] };
}

export const updateMeetingOrder = (meetingId: number, order: number, token?: Token) =>
  changeForData('update-meeting-order', { meeting_id: meetingId, order }, token, 'PATCH');

/** To the trash. */
export async function deleteMeeting(id: number | string, token?: Token): Promise<ServerReply> {
  const reply = await callUntilAnswered('delete-meeting', { id }, token, 'DELETE');
  notifyDataChanged('meeting');
  return reply;
}

/** The merged recaps go to the trash. */
export async function mergeRecaps(workspaceId: string, meetingIds: number[], token?: Token) {
  const fields = { workspace_id: workspaceId, meeting_ids: meetingIds };
  const merged = await changeForData('merge-recaps', fields, token);
  notifyDataChanged('meeting');
  return merged;
}

// Entities tagged on recaps

/** Of all recaps, or of these. */
export const getMeetingEntities = (
  workspaceId: string,
  token?: Token,
  meetingIds?: readonly RowId[],
) =>
  callForData(
    'get-meeting-entities',
    { workspace_id: workspaceId, meeting_ids: meetingIds },
    token,
  );

/** The recaps tagged with an entity, newest first; none when they can't be read. */
export async function getEntityMeetings(
  workspaceId: string,
  entityId: number | string,
  token?: Token,
): Promise<Meeting[]> {
  const recaps = { workspace_id: workspaceId, limit: 500, light: 1 };
  try {
    const [{ items }, rows] = await Promise.all([
      getMeetingEntities(workspaceId, token),
      callForData('get-meetings', recaps, token, 'GET'),
    ]);
    const tagged = new Set(
      items.filter(({ id }) => String(id) === String(entityId)).map((link) => link.meeting_id),
    );
    const when = ({ date, created_at }: Meeting) => date || created_at || '';
    return rows
      .filter(({ id }) => tagged.has(id))
      .sort((a, b) => (when(a) < when(b) ? 1 : when(a) > when(b) ? -1 : 0));
  } catch {
    return [];
  }
}

export const untagRecapEntity = (workspaceId: string, entityId: number, token?: Token) =>
  callUntilAnswered(
    'untag-recap-entity',
    { workspace_id: workspaceId, entity_id: entityId },
    token,
  );

/** Somebody or something that recaps mention and the atlas doesn't have. */
export type EntitySuggestion = { type: string; name: string; count: number };

export const getEntitySuggestions = (workspaceId: string, token?: Token) =>
  callForData('get-entity-suggestions', { workspace_id: workspaceId }, token);

export async function applyEntitySuggestion(
  workspaceId: string,
  { type, name, action }: { type: string; name: string; action: 'accept' | 'dismiss' },
  token?: Token,
) {
  const fields = { workspace_id: workspaceId, type, name, action };
  const reply = await callUntilAnswered('apply-entity-suggestion', fields, token);
  return reply.data || reply;
}

// What was written while a meeting was recorded

export async function recapDocumentosListar(
  workspaceId: string,
  { meetingId, documentId }: { meetingId?: number | null; documentId?: number | null },
  token?: Token,
): Promise<WrittenDuringMeeting> {
  const of = { meeting_id: meetingId || undefined, document_id: documentId || undefined };
  const fields = { workspace_id: workspaceId, accion: 'listar' as const, ...of };
  return callForData('recap-documentos', fields, token) as Promise<WrittenDuringMeeting>;
}

export function recapDocumentosQuitar(
  workspaceId: string,
  meetingId: number,
  documentId: number,
  token?: Token,
) {
  const taken = { accion: 'quitar' as const, meeting_id: meetingId, document_id: documentId };
  return callUntilAnswered('recap-documentos', { workspace_id: workspaceId, ...taken }, token);
}

export function recapDocumentosQuitarFragmento(
  workspaceId: string,
  meetingId: number,
  fragmentId: number,
  token?: Token,
) {
  const taken = {
    accion: 'quitar_fragmento' as const,
    meeting_id: meetingId,
    fragmento_id: fragmentId,
  };
  return callUntilAnswered('recap-documentos', { workspace_id: workspaceId, ...taken }, token);
}

// What a recap says of each person

/** The reader's own part. `contenido` is theirs to edit. */
export const getOwnPart = (recapId: number | string, token?: Token) =>
  callForData('get-own-part', { meeting_id: recapId }, token, 'GET');

export type OwnText = Pick<OwnPart, 'contenido' | 'contenido_hash'>;

/**
 * Given the hash of the text that it grew from. `newerOwnText` tells what is there where that is refused. What is
 * typed goes on by itself until it is saved, and then with the newest text.
 */
export const saveOwnPart = (
  recapId: number | string,
  content: string,
  base: string | undefined,
  token?: Token,
) => callForData('save-own-part', { meeting_id: recapId, content, base }, token);

export const newerOwnText = (error: unknown): OwnText | undefined =>
  error instanceof ServerFunctionError && error.code === 'text_changed'
    ? (error.data as ServerReply<unknown, OwnText>)
    : undefined;

export type CapturaParaAnalizar = {
  /** A JPEG in base64, without the beginning of a data address. */
  image: string;
  second: number;
  /** What was said last. */
  transcript: string;
  /** The description before this one. */
  previous: string;
  source?: { nombre?: string; tipo?: string } | null;
};

/** What is on the screen, which the server also adds to the recap. Undefined where nothing came back. */
export async function analyzeScreenshot(
  recapId: number | string,
  capture: CapturaParaAnalizar,
  token?: Token,
): Promise<string | undefined> {
  const fields = { meeting_id: recapId, ...capture };
  return (await callForData('analyze-screenshot', fields, token))?.description;
}
