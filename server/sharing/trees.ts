import type { Document } from '../../src/records/document';
import type { Meeting } from '../../src/records/meeting';
import type { ItemsInTrees } from '../../src/records/sharing';
import { lightCanvas } from '../canvases/light';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { lightMeeting } from '../recaps/light';

/**
 * The trees that others shared with a person and that this person placed in a workspace; null for all of them.
 * A document may lie in a tree that was shared and also be placed by itself: it stands where it was
 * placed, with the wider of both permissions. Of the two words, "edit" comes first.
 */
export function placedTrees(
  db: Database,
  userId: string,
  workspaceId: string | null,
): Promise<Document[]> {
  const isHere = sql`coalesce(place.workspace_id, lands_in) = ${workspaceId}
    and documents.workspace_id <> ${workspaceId}`;
  return db.many(sql`
    with recursive mine as (
      select document_id as id, min(permission) as permission,
        min(permission) filter (where include_tree) as tree_permission,
        (array_agg(lands_in) filter (where lands_in is not null))[1] as lands_in
      from item_access where user_id = ${userId} and document_id is not null
      group by document_id),
    tree as (
      select documents.id, documents.workspace_id, documents.name, folder.id as parent_document_id,
        coalesce(place."order", 0) as "order", documents.created_at, documents.updated_at,
        permission, tree_permission, true as is_shared_root
      from mine join documents on documents.id = mine.id
      left join share_places place on place.document_id = mine.id and place.user_id = ${userId}
      left join documents folder
        on folder.id = place.parent_document_id and folder.deleted_at is null
      where ${workspaceId === null ? sql`true` : isHere} and documents.deleted_at is null
      union
      select below.id, below.workspace_id, below.name, below.parent_document_id, below."order",
        below.created_at, below.updated_at, tree_permission, tree_permission, false
      from documents below join tree on tree.id = below.parent_document_id
      where tree_permission is not null and below.deleted_at is null)
    select distinct on (id) id, workspace_id, name, parent_document_id, "order", created_at,
      updated_at, true as shared, min(permission) over same as shared_permission, is_shared_root,
      true as collab_tree, min(tree_permission) over same as tree_permission
    from tree window same as (partition by id)
    order by id, is_shared_root desc`);
}

/** What else lies in those trees. */
export async function itemsInTrees(
  db: Database,
  { userId, workspaceId }: { userId: string; workspaceId: string | null },
): Promise<ItemsInTrees> {
  const trees = (await placedTrees(db, userId, workspaceId)).filter(
    ({ tree_permission }) => tree_permission,
  );
  const inFolder = (parent: SqlText) => sql`
    join unnest(
      ${trees.map(({ id }) => id)}::bigint[],
      ${trees.map(({ tree_permission }) => tree_permission)}::text[]
    ) as folder (id, permission) on folder.id = ${parent}`;
  const shared = sql`true as shared, folder.permission as shared_permission`;
  return {
    meetings: await db.many(sql`
      select ${lightMeeting}, ${shared} from meetings ${inFolder(sql`meetings.parent_document_id`)}
      where deleted_at is null order by date desc, meetings.id desc`),
    canvases: await db.many(sql`
      select ${lightCanvas}, ${shared} from canvases ${inFolder(sql`canvases.parent_document_id`)}
      where deleted_at is null order by updated_at desc, canvases.id desc`),
    clips: await db.many(sql`
      select clips.id, workspace_id, title, url, domain, source, parent_document_id, created_at,
        classified_at, clip_type_id, summary_preview, ${shared}
      from web_clips clips ${inFolder(sql`parent_document_id`)}
      where deleted_at is null order by created_at desc, clips.id desc`),
  };
}

/** The recaps that others shared with a person and that this person has in a workspace, also in one of `trees`. */
export function placedRecaps(
  db: Database,
  userId: string,
  workspaceId: string,
  trees: readonly Document[],
): Promise<Pick<Meeting, 'id' | 'workspace_id' | 'name' | 'date'>[]> {
  const folders = trees.filter((tree) => tree.tree_permission).map(({ id }) => id);
  return db.many(sql`
    select id, workspace_id, name, date from meetings
    where deleted_at is null and workspace_id <> ${workspaceId} and (
      parent_document_id = any(${folders}::bigint[])
      or id in (
        select access.meeting_id from item_access access
        left join share_places place
          on place.meeting_id = access.meeting_id and place.user_id = access.user_id
        where access.user_id = ${userId} and access.meeting_id is not null
          and coalesce(place.workspace_id, lands_in) = ${workspaceId}))
    order by date desc, id desc`);
}

/** Which documents of a workspace are worked on with people from outside, by id. */
export async function sharedOut(
  db: Database,
  workspaceId: string,
): Promise<Map<number, Pick<Document, 'has_collaborators' | 'collab_tree'>>> {
  const rows = await db.many<{ id: number; has_collaborators: boolean }>(sql`
    with recursive tree as (
      select distinct documents.id, include_tree, true as itself
      from item_access join documents on documents.id = document_id
      where documents.workspace_id = ${workspaceId}
      union
      select below.id, true, false from documents below join tree on tree.id = below.parent_document_id
      where include_tree)
    select id, bool_or(itself) as has_collaborators from tree group by id`);
  return new Map(
    rows.map(({ id, has_collaborators }) => [id, { has_collaborators, collab_tree: true }]),
  );
}

/**
 * The recaps of a workspace that somebody from outside has, by themselves or in a folder's tree; of
 * one person, where it is given.
 */
export function sharedRecaps(
  db: Database,
  workspaceId: string,
  userId?: string,
): Promise<number[]> {
  return db.ids(sql`
    with recursive ways as (
      select document_id, meeting_id, include_tree from item_access
      where ${userId ? sql`user_id = ${userId}` : sql`true`}),
    tree as (
      select documents.id from ways join documents on documents.id = document_id
      where include_tree and workspace_id = ${workspaceId} and deleted_at is null
      union
      select below.id from documents below join tree on tree.id = below.parent_document_id
      where deleted_at is null)
    select id from meetings
    where workspace_id = ${workspaceId} and deleted_at is null and id in (select meeting_id from ways)
    union
    select meetings.id from meetings join tree on tree.id = parent_document_id
    where workspace_id = ${workspaceId} and deleted_at is null`);
}
