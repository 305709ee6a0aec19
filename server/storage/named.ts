import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { allows, roleIn } from '../rights';
import { canOpen, wayTo } from '../sharing/rights';
import { filesOf, lend, workspacesWith } from './moved';
import { assetPathOf, assetPathsIn } from './names';
import { shownTo } from './sight';

/** A text that people from outside may have been given. */
export interface SharedText {
  type: 'document' | 'meeting';
  id: number;
}

const tables = { document: 'documents', meeting: 'meetings' } as const;

/**
 * Notes the stored files that somebody named in a text. As long as it is there, it counts who was the first:
 * the text shows a file to its guests unless one of them wrote its address there without being able to see it.
 */
export async function noteNamedFiles(
  db: Database,
  { type, id }: SharedText,
  userId: string | null,
  addresses: readonly string[],
): Promise<void> {
  if (!addresses.some(assetPathOf)) return;
  const item = await db.maybe<{ workspace_id: string }>(
    sql`select workspace_id from ${column(tables[type])} where id = ${id}`,
  );
  if (!item) return;
  const known = await db.many<{ path: string }>(sql`
    select path from named_files
    where item_type = ${type} and item_id = ${id} and path = any(${pathsOf(addresses)})
      and gone_at is null`);
  const noted = new Set<string | null>(known.map(({ path }) => path));
  const unknown = addresses.filter((address) => !noted.has(assetPathOf(address)));
  const { named, seen } = await takeIn(db, userId, item.workspace_id, unknown);
  if (named.length === 0) return;
  await db.run(sql`
    insert into named_files (item_type, item_id, path, is_shown)
    select distinct ${type}, ${id}::bigint, path, path = any(${pathsOf(seen)})
    from unnest(${pathsOf(named)}::text[]) as path
    on conflict (item_type, item_id, path) do update set is_shown = excluded.is_shown, gone_at = null
    where named_files.gone_at is not null`);
}

/**
 * Of these addresses, those of stored files, and those that somebody may put into a text of a workspace. Files of other
 * workspaces are lent to that of the text, so that whoever reads it sees them, too.
 */
async function takeIn(
  db: Database,
  userId: string | null,
  workspaceId: string,
  addresses: readonly string[],
): Promise<{ named: string[]; seen: string[] }> {
  const named = await filesOf(db, workspaceId, addresses);
  const seen = userId ? [...(await filesSeenBy(db, userId, workspaceId, named))] : [...named];
  const own = new Set(named);
  const foreign = addresses.filter((address) => !own.has(address));
  for (const other of await workspacesWith(db, foreign)) {
    const there = await filesOf(db, other, foreign);
    named.push(...there);
    const lent = userId ? [...(await filesSeenBy(db, userId, other, there))] : [];
    await lend(db, pathsOf(lent), workspaceId);
    seen.push(...lent);
  }
  return { named, seen };
}

/**
 * The same for a text that is saved whole. Where only the address of a file is written, as words, nobody is shown
 * that file: of people who write together one saves what the others typed.
 */
export async function noteFilesIn(
  db: Database,
  { type, id }: SharedText,
  userId: string | null,
  { shown, written }: { shown: readonly string[]; written: readonly string[] },
): Promise<void> {
  await noteNamedFiles(db, { type, id }, userId, shown);
  if (written.length === 0) return;
  await db.run(sql`
    insert into named_files (item_type, item_id, path, is_shown, gone_at)
    select distinct ${type}, ${id}::bigint, path, false, now() from unnest(${written}::text[]) as path
    on conflict (item_type, item_id, path) do update set is_shown = false
    where named_files.gone_at is not null`);
}

interface Writing {
  userId: string;
  workspaceId: string;
}

interface Change {
  before: string | null | undefined;
  now: string | null | undefined;
}

/**
 * Somebody changed a board or a task's description, which guests may do. What is new there by its address goes along
 * to another workspace only if they could see it.
 */
export async function noteBroughtFiles(
  db: Database,
  { type, id }: { type: 'canvas' | 'task'; id: number },
  by: Writing,
  change: Change,
): Promise<void> {
  const { brought, seen } = await takeInBrought(db, by, change);
  if (brought.length === 0) return;
  await db.run(sql`
    insert into named_files (item_type, item_id, path, is_shown)
    select distinct ${type}, ${id}::bigint, path, path = any(${pathsOf(seen)})
    from unnest(${brought}::text[]) as path
    on conflict (item_type, item_id, path) do update set is_shown = excluded.is_shown`);
}

/** What stands before the path of a stored file is no longer: some texts have no blank at all. */
const LONGEST_SERVER = 300;

const addressesIn = (text: string): string[] =>
  [...text.matchAll(/\/editor-assets\/[\w./-]+/g)].map(({ 0: path, index }) => {
    const before = text.slice(Math.max(0, index - LONGEST_SERVER), index);
    return before.split(/[\s"'<>]/).at(-1) + path;
  });

/** Takes in the files that are new in a text, by their paths. */
export async function takeInBrought(
  db: Database,
  { userId, workspaceId }: Writing,
  { before, now }: Change,
): Promise<{ brought: string[]; seen: string[] }> {
  if (!now?.includes('editor-assets/')) return { brought: [], seen: [] };
  const had = new Set(assetPathsIn(before ?? ''));
  const brought = assetPathsIn(now).filter((path) => !had.has(path));
  if (brought.length === 0) return { brought, seen: [] };
  const isNew = new Set<string | null>(brought);
  const addresses = addressesIn(now);
  const { seen } = await takeIn(
    db,
    userId,
    workspaceId,
    addresses.filter((address) => isNew.has(assetPathOf(address))),
  );
  return { brought, seen };
}

/** A text has been saved, and of its files names only these any more. */
export async function noteGoneFiles(
  db: Database,
  { type, id }: SharedText,
  addresses: readonly string[],
): Promise<void> {
  await db.run(sql`
    update named_files set gone_at = now()
    where item_type = ${type} and item_id = ${id} and path <> all(${pathsOf(addresses)})
      and gone_at is null`);
}

const pathsOf = (addresses: Iterable<string>) =>
  [...addresses].flatMap((address) => assetPathOf(address) ?? []);

/** Of the files that a text names, those that it shows to people from outside. */
export async function filesShownIn(
  db: Database,
  { type, id }: SharedText,
  addresses: readonly string[],
): Promise<string[]> {
  const hidden = await db.many<{ path: string }>(sql`
    select path from named_files where item_type = ${type} and item_id = ${id} and not is_shown`);
  const paths = new Set(hidden.map(({ path }) => path));
  return addresses.filter((address) => !paths.has(assetPathOf(address) ?? ''));
}

/**
 * Of these files of a workspace, those that a person may put into a text. For a guest those are their own,
 * and what a text that they may open shows or has shown since they came: what was cut out is pasted again.
 */
export async function filesSeenBy(
  db: Database,
  userId: string,
  workspaceId: string,
  addresses: readonly string[],
): Promise<ReadonlySet<string>> {
  if (await roleIn(db, userId, workspaceId)) return new Set(addresses);
  const there = await filesOf(db, workspaceId, addresses);
  const seen = new Set(await shownTo(db, userId, workspaceId, there));
  const byPath = new Map(there.map((address) => [assetPathOf(address) ?? '', address]));
  const paths = pathsOf(there);
  const own = await db.many<{ path: string }>(sql`
    select path from stored_objects
    where bucket = 'editor-assets' and owner = ${userId} and path = any(${paths})`);
  for (const { path } of own) seen.add(byPath.get(path) ?? '');
  const once = await db.many<SharedText & { path: string; gone_at: string | null }>(sql`
    select item_type as type, item_id as id, path, gone_at from named_files
    where is_shown and item_type in ('document', 'meeting') and path = any(${paths})`);
  for (const { type, id, path, gone_at } of once) {
    const address = byPath.get(path) ?? '';
    if (seen.has(address)) continue;
    const { since } = await wayTo(db, userId, tables[type], id);
    if (since && gone_at && Date.parse(since) > Date.parse(gone_at)) continue;
    if (await allows(canOpen('read', tables[type], id), { db, userId })) seen.add(address);
  }
  return seen;
}
