import type { ClipType, WebClip } from '../../records/clip';
import type { Fields } from '../contract';
import { notifyDataChanged } from '../dataChanged';
import type { RowId } from '../events';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, changeForData, type Token } from './request';

type Id = number | string;

/** Without the pages that they hold: all, or some. */
export const listWebClips = async (
  workspaceId: string,
  token?: Token,
  ids?: readonly RowId[],
): Promise<WebClip[]> =>
  (await callForData('get-web-clips', { workspace_id: workspaceId, ids }, token)) ?? [];

export const getWebClip = (clipId: Id, token?: Token) =>
  callForData('get-web-clip', { clip_id: clipId }, token);

type ClipFields = Partial<
  Pick<WebClip, 'note' | 'title' | 'parent_document_id' | 'suggested_document_id'>
> & {
  /** The note that this one grew from: what somebody else wrote in it since stays. */
  note_base?: string;
};

export async function updateWebClip(clipId: Id, fields: ClipFields, token?: Token) {
  const clip = await changeForData('update-web-clip', { clip_id: clipId, ...fields }, token);
  notifyDataChanged('clip', clip?.workspace_id);
  return clip;
}

/** To the trash. */
export async function deleteWebClip(clipId: Id, token?: Token): Promise<void> {
  await callUntilAnswered('delete-web-clip', { clip_id: clipId }, token);
  notifyDataChanged('clip');
}

export const listClipTypes = async (workspaceId: string, token?: Token): Promise<ClipType[]> =>
  (await callForData('get-clip-types', { workspace_id: workspaceId }, token)) ?? [];

/** Its clips stay, unclassified. */
export async function deleteClipType(workspaceId: string, typeId: Id, token?: Token) {
  const fields = { workspace_id: workspaceId, type_id: typeId };
  await callUntilAnswered('delete-clip-type', fields, token);
  notifyDataChanged('clip', workspaceId);
}

/** Takes an entity off all clips of a workspace. */
export async function untagWebClips(workspaceId: string, entityId: Id, token?: Token) {
  const fields = { workspace_id: workspaceId, entity_id: entityId };
  await callUntilAnswered('untag-web-clips', fields, token);
  notifyDataChanged('clip', workspaceId);
}

/** Where mail becomes clips of the workspace. */
export const getClipMailAddress = (workspaceId: string, token?: Token) =>
  changeForData('clip-mail-address', { workspace_id: workspaceId, action: 'get' }, token);

/** Another address; the old one ends at once. */
export const rotateClipMailAddress = (workspaceId: string, token?: Token) =>
  changeForData('clip-mail-address', { workspace_id: workspaceId, action: 'rotate' }, token);

/** What a screenshot is kept as: the picture, and what stands in it. */
export interface CapturaDeClip {
  source: 'captura';
  title: string;
  content_md: string | null;
  clip_mode: 'article';
  image_url?: string;
}

/** A page, which the server fetches by itself. Without a title it takes the page's own. */
export type PaginaDeClip = { url: string; title?: string };

/** The clip as it stands before anybody has read it. */
export async function saveWebClip(
  workspaceId: string,
  clip: CapturaDeClip | PaginaDeClip,
  token?: Token,
) {
  const fields = { workspace_id: workspaceId, ...clip };
  const saved = await changeForData('save-web-clip', fields as Fields<'save-web-clip'>, token);
  notifyDataChanged('clip', workspaceId);
  return saved;
}

/** Has a clip read once more. */
export const reanalyzeWebClip = (clipId: Id, token?: Token) =>
  callForData('reanalyze-web-clip', { clip_id: clipId }, token);

export async function moveWebClipToWorkspace(
  id: Id,
  workspaceId: string,
  token?: Token,
): Promise<void> {
  const fields = { tipo: 'clip' as const, id, workspace_id: workspaceId };
  await callUntilAnswered('move-to-workspace', fields, token);
  notifyDataChanged('clip');
}
