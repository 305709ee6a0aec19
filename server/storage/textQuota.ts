import type { Database } from '../database/database';
import { column, join, type SqlText, sql } from '../database/sql';
import { requireDiskLeft } from '../diskRoom';
import { refuse } from '../refusal';
import type { Settings } from '../settings';

/** Nobody keeps a text in less, and what deletes one has to get through where there is no room. */
const SHORT = 1000;
/** While somebody makes room again, the others go on writing: what they type may take up a little more. */
const LONG = 200_000;
const RESERVE = 1.05;
/** How long a sum counts, to which is added what comes. */
const KEPT = 60_000;
/** A sum that says that there is no room is taken anew, though never for more than a part of the time. */
const PAUSE = 20;

/** Bytes that a table may take up, with what all workspaces have in it, without being looked at. */
const NOTHING = 300_000;

interface Sum {
  used: number;
  /** When it was taken, and how long that took, in milliseconds. */
  at: number;
  took: number;
}

const sums = new Map<string, Sum>();

/**
 * A workspace may keep as much in texts as in files. Adding them all up takes long where there are many, so that only
 * some requests do it.
 */
export async function requireRoomForTexts(
  db: Database,
  { storageQuotaMb, dataDir }: Pick<Settings, 'storageQuotaMb' | 'dataDir'>,
  /** Empty for what belongs to a person. */
  workspaceId: string,
  /** How much comes, in letters. */
  length: number,
): Promise<void> {
  if (length < SHORT) return;
  await requireDiskLeft(dataDir, length);
  if (!workspaceId) return;
  const most = storageQuotaMb * 1024 * 1024 * (length < LONG ? RESERVE : 1);
  const now = performance.now();
  let sum = sums.get(workspaceId);
  const age = now - (sum?.at ?? Number.NEGATIVE_INFINITY);
  if (!sum || age > KEPT || (sum.used > most && age > PAUSE * sum.took)) {
    const used = await usedBy(db, workspaceId);
    sum = { used, at: now, took: performance.now() - now };
    sums.set(workspaceId, sum);
  }
  if (sum.used > most) {
    refuse(413, 'No queda espacio para textos en este workspace: borrá alguno y probá de nuevo.');
  }
  sum.used += length;
}

/** The database knows how much room each text takes. */
async function usedBy(db: Database, workspaceId: string): Promise<number> {
  textsOfWorkspaces ??= await findTexts(db);
  const names = textsOfWorkspaces.map(({ table }) => table);
  const large = await db.many<{ name: string }>(sql`
    select relname as name from pg_class
    where relnamespace = 'public'::regnamespace and relname = any(${names}) and pg_table_size(oid) > ${NOTHING}`);
  const isLarge = new Set(large.map(({ name }) => name));
  const counted = textsOfWorkspaces.filter(({ table }) => isLarge.has(table));
  if (counted.length === 0) return 0;
  const sizes = counted.map(({ columns, rows, of }) => {
    const size = columns.map((name) => sql`coalesce(pg_column_size(part.${column(name)}), 0)`);
    return sql`select sum(${join(size, ' + ')}) as size from ${rows} where ${of} = ${workspaceId}`;
  });
  const { used } = await db.one<{ used: number }>(sql`
    select coalesce(sum(size), 0) as used from (${join(sizes, ' union all ')}) as texts`);
  return used;
}

interface Texts {
  table: string;
  columns: string[];
  /** As `part`, and what they belong to where they don't name the workspace themselves. */
  rows: SqlText;
  /** Their workspace. */
  of: SqlText;
}

/** Every table in which a workspace keeps words, also one that is new. The schema stays as it is until the next start. */
let textsOfWorkspaces: Texts[] | undefined;

/** What people report of the application counts for themselves. */
const NOT_ITS_OWN = ['bug_reports', 'client_errors'];

export async function findTexts(db: Database): Promise<Texts[]> {
  const tables = await db.many<{ table: string; columns: string[]; is_own: boolean }>(sql`
    select relname as table, bool_or(attname = 'workspace_id') as is_own,
      coalesce(array_agg(attname::text) filter (where attlen = -1 and attgenerated = ''), '{}') as columns
    from pg_class join pg_attribute on attrelid = pg_class.oid
    where relkind = 'r' and relnamespace = 'public'::regnamespace and attnum > 0 and not attisdropped
      and relname <> all(${NOT_ITS_OWN})
    group by relname order by relname`);
  const ties = await db.many<{ table: string; whole: string; keys: [string, string][] }>(sql`
    select conrelid::regclass::text as table, confrelid::regclass::text as whole,
      (select json_agg(json_build_array(part.attname, whole.attname))
        from unnest(conkey, confkey) as pair (own, other)
        join pg_attribute part on part.attrelid = conrelid and part.attnum = own
        join pg_attribute whole on whole.attrelid = confrelid and whole.attnum = other) as keys
    from pg_constraint
    where contype = 'f' and not exists (
      select from pg_attribute
      where attrelid = conrelid and attnum = any(conkey) and not attnotnull)
    order by conname`);
  const own = new Set(tables.flatMap(({ table, is_own }) => (is_own ? table : [])));
  return tables.flatMap(({ table, columns }) => {
    if (columns.length === 0) return [];
    const rows = sql`${column(table)} part`;
    if (own.has(table)) return { table, columns, rows, of: sql`part.workspace_id` };
    const tie = ties.find((each) => each.table === table && own.has(each.whole));
    if (!tie) return [];
    const { whole, keys } = tie;
    const pairs = keys.map(([key, other]) => sql`part.${column(key)} = whole.${column(other)}`);
    const joined = sql`${rows} join ${column(whole)} whole on ${join(pairs, ' and ')}`;
    return { table, columns, rows: joined, of: sql`whole.workspace_id` };
  });
}
