import { z } from 'zod';
import type { ClipMailAddresses, ClipType, WebClip } from '../../src/records/clip';
import { mergePlainText } from '../../src/records/mergeContents';
import { bodyOf } from '../clips/body';
import { clipMailAddress } from '../clips/mailAddress';
import { readClip } from '../clips/read';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';
import { requireFolder } from '../documents/tree';
import { serverFunction } from '../frame';
import { documentText, folderId, inWorkspace, itemId, itemIds, text } from '../input';
import { requireStaying } from '../moving/staying';
import { refuse } from '../refusal';
import { can, canWith } from '../rights';
import { canOpen } from '../sharing/rights';
import { assetPathOf, folderOf } from '../storage/names';
import { discard } from '../trash/kind';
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
  // The browser extension sends the page as its reader saw it, perhaps behind a sign-in.
  content_html: documentText.nullish(),
  content_md: text.nullish(),
  selection_md: text.nullish(),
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
        ? { source: 'web', url: input.url, domain: new URL(input.url).hostname }
        : { source: 'captura', url: '', domain: '' };
    const body = bodyOf(
      'url' in input
        ? { html: input.content_html, text: input.content_md, selection: input.selection_md }
        : { text: input.content_md },
      kept.url,
    );
    const { id } = await db.one<{ id: number }>(sql`
      insert into web_clips (workspace_id, source, title, url, domain, image_url, created_by,
        content_html, content_md, selection_md, word_count, reading_minutes)
      values (${workspaceId}, ${kept.source}, ${input.title}, ${kept.url},
        ${kept.domain.replace(/^www\./, '')}, ${image ?? null}, ${user.id},
        ${body.content_html}, ${body.content_md}, ${body.selection_md}, ${body.word_count},
        ${body.reading_minutes})
      returning id`);
    announce('web_clips', 'INSERT', [id]);
    afterCommit(() =>
      services.background.run('clip', (signal) =>
        inTurn(['model', user.id], signal, () => readClip(services, id, signal)),
      ),
    );
    return clipOf(db, id);
  },
});

const oneClip = z.object({ clip_id: itemId });

/** All that are not in the trash, without the pages that they hold. */
export const getWebClips = serverFunction({
  name: 'get-web-clips',
  input: inWorkspace.extend({ ids: itemIds.optional() }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run: ({ db, workspaceId, input: { ids } }) =>
    db.many<WebClip>(sql`
      select ${listed} from ${clips}
      where clip.workspace_id = ${workspaceId} and clip.deleted_at is null
        ${ids ? sql`and clip.id = any(${ids})` : sql``}
      order by clip.created_at desc, clip.id desc`),
});

/** Also one that lies in a document that was shared. */
export const getWebClip = serverFunction({
  name: 'get-web-clip',
  input: oneClip,
  right: ({ clip_id }) => canOpen('read', 'web_clips', clip_id),
  transaction: false,
  run: ({ db, input }) => clipOf(db, input.clip_id),
});

export const updateWebClip = serverFunction({
  name: 'update-web-clip',
  input: oneClip.extend({
    title: title.optional(),
    note: text.optional(),
    /** The note that it grew from: what somebody else wrote in it since stays. */
    note_base: text.nullish(),
    parent_document_id: folderId.optional(),
    suggested_document_id: folderId.optional(),
  }),
  right: ({ clip_id }) => canWith('write', 'web_clips', clip_id),
  async run({ db, workspaceId, input, announce }) {
    const { clip_id: id, note_base: base, ...fields } = input;
    if (fields.note !== undefined && base !== undefined) {
      const now = await db.one<Pick<WebClip, 'note'>>(
        sql`select note from web_clips where id = ${id} for update`,
      );
      fields.note = mergePlainText(fields.note, base ?? '', now.note ?? '');
    }
    await requireFolder(db, workspaceId, fields.parent_document_id);
    await requireFolder(db, workspaceId, fields.suggested_document_id);
    await requireStaying(db, 'web_clips', id, workspaceId);
    await db.run(sql`
      update web_clips set ${assignments({ ...fields, updated_at: sql`now()` })} where id = ${id}`);
    announce('web_clips', 'UPDATE', [id]);
    return clipOf(db, id);
  },
});

export const deleteWebClip = serverFunction({
  name: 'delete-web-clip',
  input: oneClip,
  right: ({ clip_id }) => canWith('write', 'web_clips', clip_id),
  async run({ db, user, input: { clip_id: id }, announce }) {
    await discard(db, 'web_clips', id, user.id);
    announce('web_clips', 'DELETE', [id]);
  },
});

export const getClipTypes = serverFunction({
  name: 'get-clip-types',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run: ({ db, workspaceId }) =>
    db.many<ClipType>(
      sql`select id, name from clip_types where workspace_id = ${workspaceId} order by name, id`,
    ),
});

/** Its clips are unclassified from then on. */
export const deleteClipType = serverFunction({
  name: 'delete-clip-type',
  input: inWorkspace.extend({ type_id: itemId }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input: { type_id: type }, announce }) {
    const ofType = await db.ids(
      sql`select id from web_clips where workspace_id = ${workspaceId} and clip_type_id = ${type}`,
    );
    await db.run(sql`delete from clip_types where id = ${type} and workspace_id = ${workspaceId}`);
    announce('web_clips', 'UPDATE', ofType);
  },
});

/** The address at which mail becomes clips; "rotate" makes another one. */
export const clipMailAddresses = serverFunction({
  name: 'clip-mail-address',
  input: inWorkspace.extend({ action: z.enum(['get', 'rotate']) }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, services, workspaceId, input: { action } }): Promise<ClipMailAddresses> {
    const isNew = action === 'rotate';
    const { clipMail } = services.settings;
    const own = await clipMailAddress(db, services.settings, workspaceId, { isNew });
    // The general one takes what people send by themselves.
    return { addresses: clipMail?.vouching ? [own, clipMail.address] : [own] };
  },
});

/** Takes an entity off all clips of its workspace. */
export const untagWebClips = serverFunction({
  name: 'untag-web-clips',
  input: inWorkspace.extend({ entity_id: itemId }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input, announce }) {
    const untagged = await db.ids(sql`
      delete from web_clip_entities using web_clips clip
      where clip.id = clip_id and workspace_id = ${workspaceId} and entity_id = ${input.entity_id}
      returning clip_id as id`);
    announce('web_clips', 'UPDATE', untagged);
  },
});

/** Reads a clip once more, and answers what came of it. */
export const reanalyzeWebClip = serverFunction({
  name: 'reanalyze-web-clip',
  costly: 'model',
  input: oneClip,
  right: ({ clip_id }) => canWith('write', 'web_clips', clip_id),
  transaction: false,
  async run({ db, services, request, input: { clip_id: id } }) {
    await readClip(services, id, request.signal);
    const clip = await clipOf(db, id);
    return { clip, entities: clip.entities };
  },
});

/** A folder in the trash holds nothing until it is back. */
const clips = sql`
  web_clips clip
  left join documents folder
    on folder.id = clip.parent_document_id and folder.deleted_at is null`;

const listed = sql`
  clip.id, clip.workspace_id, title, url, domain, source, from_name, from_email, image_url, author,
  published_at, excerpt, summary_preview, coalesce(selection_md, '') <> '' as has_selection,
  reading_minutes, word_count, classified_at, clip_type_id, folder.id as parent_document_id,
  suggested_document_id, note, clip.created_at,
  (select coalesce(json_agg(
      json_build_object('id', entity.id, 'type', type, 'name', canonical_name) order by name_key), '[]')
    from web_clip_entities join knowledge_entities entity on entity.id = entity_id
    where clip_id = clip.id and entity.deleted_at is null) as entities`;

async function clipOf(db: Database, id: number): Promise<WebClip> {
  const clip = await db.maybe<WebClip>(sql`
    select ${listed}, summary, key_points, content_html, content_md, selection_md
    from ${clips} where clip.id = ${id} and clip.deleted_at is null`);
  return clip ?? refuse(404, 'No existe o ya no está.');
}
