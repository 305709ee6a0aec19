import type { WebClip } from '../../records/clip';
import { notifyDataChanged } from '../dataChanged';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, changeForData, type Token } from './request';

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
  const saved = await changeForData<WebClip>('save-web-clip', fields, token);
  notifyDataChanged('clip', workspaceId);
  return saved;
}

/** Has a clip read once more. */
export const reanalyzeWebClip = (clipId: number | string, token?: Token) =>
  callForData<{ clip: Partial<WebClip>; entities: NonNullable<WebClip['entities']> }>(
    'reanalyze-web-clip',
    { clip_id: clipId },
    token,
  );

export async function moveClipToWorkspace(
  id: number | string,
  workspaceId: string,
  token?: Token,
): Promise<void> {
  const fields = { tipo: 'clip', id, workspace_id: workspaceId };
  await callUntilAnswered('move-to-workspace', fields, token);
  notifyDataChanged('clip');
}
