import { z } from 'zod';
import type { WebClip } from '../../src/records/clip';
import { ORDINARY_SECONDS } from '../ai/model';
import { readClip } from '../clips/read';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace, itemId, text } from '../input';
import { refuse } from '../refusal';
import { can, canWith } from '../rights';
import { assetPathOf, folderOf } from '../storage/names';
import { inTurn } from '../turns';

const title = text.pipe(z.string().trim().max(500));

const picture = inWorkspace.extend({
  source: z.literal('captura'),
  title: title.pipe(z.string().min(1)),
  content_md: text.nullish(),
  image_url: z.string().optional(),
});

const page = inWorkspace.extend({
  url: z.url({ protocol: /^https?$/ }).max(4000),
  title: title.default(''),
});

/** Keeps a screenshot or a page. It is read after the answer, which doesn't wait for other servers. */
export const saveWebClip = serverFunction({
  name: 'save-web-clip',
  token: 'clipper',
  input: z.union([picture, page]),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, services, user, workspaceId, input, announce, afterCommit }) {
    const image = 'source' in input ? input.image_url : null;
    if (image && folderOf(assetPathOf(image) ?? '') !== workspaceId) {
      refuse(403, 'Esa imagen no es de este workspace.');
    }
    const kept =
      'url' in input
        ? { source: 'web', url: input.url, domain: new URL(input.url).hostname, content: null }
        : { source: 'captura', url: '', domain: '', content: input.content_md ?? null };
    const { id } = await db.one<{ id: number }>(sql`
      insert into web_clips (workspace_id, source, title, url, domain, content_md, image_url, created_by)
      values (${workspaceId}, ${kept.source}, ${input.title}, ${kept.url},
        ${kept.domain.replace(/^www\./, '')}, ${kept.content}, ${image ?? null}, ${user.id})
      returning id`);
    announce('web_clips', 'INSERT', [id]);
    afterCommit(() =>
      services.background.run('clip', (signal) =>
        inTurn(['model', user.id], signal, () => readClip(services, id, { signal })),
      ),
    );
    return clipOf(db, id);
  },
});

/** Reads a clip once more, and answers what came of it. */
export const reanalyzeWebClip = serverFunction({
  name: 'reanalyze-web-clip',
  costly: 'model',
  input: z.object({ clip_id: itemId }),
  right: ({ clip_id }) => canWith('write', 'web_clips', clip_id),
  transaction: false,
  async run({ db, services, request, input: { clip_id: id } }) {
    await readClip(services, id, { signal: request.signal, within: ORDINARY_SECONDS });
    const entities = await db.many<NonNullable<WebClip['entities']>[number]>(sql`
      select id, type, canonical_name as name
      from web_clip_entities join knowledge_entities on id = entity_id
      where clip_id = ${id} and deleted_at is null order by name_key`);
    return { clip: await clipOf(db, id), entities };
  },
});

const clipOf = (db: Database, id: number) =>
  db.one<WebClip>(sql`
    select id, workspace_id, title, url, domain, source, image_url, author, published_at, excerpt,
      summary_preview, summary, key_points, reading_minutes, word_count, content_html, content_md,
      classified_at, clip_type_id, parent_document_id, suggested_document_id, note, created_at
    from web_clips where id = ${id}`);
