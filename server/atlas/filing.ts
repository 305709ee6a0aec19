import type { ConceptoAsociable } from '../../src/records/atlas';
import type { AnnouncedTable } from '../../src/records/kinds';
import { isSeenBy } from '../calendar/rights';
import type { Database } from '../database/database';
import { column, type SqlText, sql } from '../database/sql';
import { requireStaying } from '../moving/staying';
import { refuse } from '../refusal';
import { requireEntities } from './entities';

interface Filing {
  items: string;
  /** The pairs of items and entities, with the column of the item. */
  links: string;
  id: string;
  /** What a short look at an item shows. */
  name: SqlText;
  date: SqlText;
  text: SqlText;
  announcedAs?: AnnouncedTable;
}

/** What can be filed under an entity, by the names that the application drags it under. */
export const filings = {
  documento: {
    items: 'documents',
    links: 'document_entities',
    id: 'document_id',
    name: sql`item.name`,
    date: sql`item.updated_at`,
    text: sql`plain_beginning(item.content, 300)`,
    announcedAs: 'documents',
  },
  recap: {
    items: 'meetings',
    links: 'meeting_entities',
    id: 'meeting_id',
    name: sql`item.name`,
    date: sql`item.date`,
    text: sql`item.notes_preview`,
    announcedAs: 'meetings',
  },
  canvas: {
    items: 'canvases',
    links: 'canvas_entities',
    id: 'canvas_id',
    name: sql`item.name`,
    date: sql`item.updated_at`,
    text: sql`''`,
  },
  archivo: {
    items: 'document_files',
    links: 'file_entities',
    id: 'file_id',
    name: sql`item.file_name`,
    date: sql`item.created_at`,
    text: sql`''`,
  },
  clip: {
    items: 'web_clips',
    links: 'web_clip_entities',
    id: 'clip_id',
    name: sql`coalesce(nullif(item.title, ''), item.url)`,
    date: sql`item.created_at`,
    text: sql`coalesce(item.summary, item.excerpt, '')`,
    announcedAs: 'web_clips',
  },
  artefacto: {
    items: 'artifacts',
    links: 'artifact_entities',
    id: 'artifact_id',
    name: sql`item.name`,
    date: sql`item.updated_at`,
    text: sql`''`,
    announcedAs: 'artifacts',
  },
  evento: {
    items: 'calendar_events',
    links: 'event_entities',
    id: 'event_id',
    name: sql`item.title`,
    date: sql`item.start_date`,
    text: sql`coalesce(item.description, '')`,
    announcedAs: 'calendar_events',
  },
} satisfies Record<ConceptoAsociable, Filing>;

/** Files, artifacts and events are deleted for good, everything else goes to the trash. */
export function isThere(kind: ConceptoAsociable, userId: string | null = null): SqlText {
  if (kind === 'evento') return isSeenBy(userId);
  return kind === 'archivo' || kind === 'artefacto' ? sql`true` : sql`item.deleted_at is null`;
}

interface Filed {
  workspaceId: string;
  kind: ConceptoAsociable;
  itemId: number;
  entityId: number;
}

/** Both must lie in the workspace. Answers whether it wasn't there before. */
export async function fileUnder(
  db: Database,
  { workspaceId, kind, itemId, entityId }: Filed,
): Promise<boolean> {
  const { items, links, id }: Filing = filings[kind];
  await requireEntities(db, workspaceId, [entityId]);
  const item = await db.maybe(sql`
    select 1 from ${column(items)} where id = ${itemId} and workspace_id = ${workspaceId}`);
  if (!item) refuse(404, 'No existe o ya no está.');
  await requireStaying(db, items, itemId, workspaceId);
  const added = await db.run(sql`
    insert into ${column(links)} (${column(id)}, entity_id) values (${itemId}, ${entityId})
    on conflict do nothing`);
  return added > 0;
}

/** Answers whether it was there. */
export async function takeOff(
  db: Database,
  { workspaceId, kind, itemId, entityId }: Filed,
): Promise<boolean> {
  const { links, id }: Filing = filings[kind];
  const removed = await db.run(sql`
    delete from ${column(links)} using knowledge_entities
    where ${column(id)} = ${itemId} and entity_id = ${entityId}
      and knowledge_entities.id = entity_id and workspace_id = ${workspaceId}`);
  return removed > 0;
}

/** Whoever sees the documents of a person of the atlas because they are that person, and isn't a member. */
export async function guestOf(db: Database, entityId: number): Promise<string | null> {
  const guest = await db.maybe<{ email: string }>(sql`
    select email from atlas_guests join users on users.id = user_id
    where entity_id = ${entityId} and not exists (
      select from workspace_members member join knowledge_entities using (workspace_id)
      where knowledge_entities.id = entity_id and member.user_id = atlas_guests.user_id)`);
  return guest?.email ?? null;
}
