import { z } from 'zod';
import type { WebClip } from '../../src/records/clip';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace, text } from '../input';
import { refuse } from '../refusal';
import { can } from '../rights';
import { assetPathOf, folderOf } from '../storage/names';

export const saveWebClip = serverFunction({
  name: 'save-web-clip',
  input: inWorkspace.extend({
    source: z.literal('captura'),
    title: text.pipe(z.string().trim().min(1).max(500)),
    content_md: text.nullish(),
    image_url: z.string().optional(),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, workspaceId, input, announce }) {
    const { source, title, content_md = null, image_url = null } = input;
    if (image_url && folderOf(assetPathOf(image_url) ?? '') !== workspaceId) {
      refuse(403, 'Esa imagen no es de este workspace.');
    }
    const clip = await db.one<WebClip>(sql`
      insert into web_clips (workspace_id, source, title, content_md, image_url, created_by)
      values (${workspaceId}, ${source}, ${title}, ${content_md}, ${image_url}, ${user.id})
      returning id, workspace_id, title, url, domain, source, image_url, content_md, classified_at,
        clip_type_id, parent_document_id, note, created_at`);
    announce('web_clips', 'INSERT', [clip.id]);
    return clip;
  },
});
