import type { WebClip } from '../../records/clip';
import { notifyDataChanged } from '../dataChanged';
import { callForData, type Token } from './request';

/** What a screenshot is kept as: the picture, and what stands in it. */
export interface CapturaDeClip {
  source: 'captura';
  title: string;
  content_md: string | null;
  clip_mode: 'article';
  image_url?: string;
}

export async function saveWebClip(workspaceId: string, clip: CapturaDeClip, token?: Token) {
  const fields = { workspace_id: workspaceId, ...clip };
  const saved = await callForData<WebClip>('save-web-clip', fields, token);
  notifyDataChanged('clip', workspaceId);
  return saved;
}
