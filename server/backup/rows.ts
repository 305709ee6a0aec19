import type { Database } from '../database/database';
import { migrate } from '../database/migrate';
import { asStorable, column, join, type SqlText, sql } from '../database/sql';
import { StartError } from '../startError';

/** What the rows of a database need besides themselves. */
interface Frame {
  /** The steps that its schema had taken. */
  migrations: string[];
  /** How far each one has counted: the number of a deleted item never comes again. */
  sequences: Record<string, number>;
}

/** How much text goes into one insert. */
const MOST_AT_ONCE = 4 * 1024 * 1024;

/**
 * Everything in a database, as lines that any other one takes, embedded or not: first the frame, then each row
 * behind the name of its table. `db` is a transaction that sees the same state to its end.
 */
export async function* linesOf(db: Database): AsyncGenerator<string> {
  const migrations = await db.many<{ name: string }>(sql`select name from migrations`);
  const sequences = await db.many<{ name: string; value: number }>(sql`
    select sequencename::text as name, last_value as value from pg_sequences
    where schemaname = current_schema() and last_value is not null`);
  yield JSON.stringify({
    migrations: migrations.map(({ name }) => name),
    sequences: Object.fromEntries(sequences.map(({ name, value }) => [name, value])),
  } satisfies Frame);

  for (const [table, fields] of await writtenFields(db)) {
    await db.run(sql`
      declare saved cursor for
      select row_to_json(one)::text as row from (select ${fields} from ${column(table)}) one`);
    for (;;) {
      const rows = await db.many<{ row: string }>(sql`fetch 50 from saved`);
      if (rows.length === 0) break;
      // Between the values of a json, a line may end; within them it can't.
      const lines = rows.map(({ row }) => asStorable(row.replaceAll('\n', ' ')));
      await tryRows(db, table, lines);
      for (const line of lines) yield `${table} ${line}`;
    }
    await db.run(sql`close saved`);
  }
}

/** By the function that reads them when they are restored: by then it is too late to hear of a row that it refuses. */
async function tryRows(db: Database, table: string, lines: readonly string[]): Promise<void> {
  const some: string[] = [];
  let size = 0;
  try {
    for (const [at, line] of lines.entries()) {
      some.push(line);
      size += line.length;
      if (size <= MOST_AT_ONCE && at < lines.length - 1) continue;
      await db.run(sql`select count(*) from ${recordsOf(table, some.splice(0))}`);
      size = 0;
    }
  } catch (error) {
    throw new StartError(`A row of "${table}" could not be restored: ${(error as Error).message}.`);
  }
}

const recordsOf = (table: string, rows: readonly string[]): SqlText =>
  sql`json_populate_recordset(null::${column(table)}, ${`[${rows.join()}]`}::json)`;

/** Fills an empty database with such lines and brings it up to date: all of it happens, or nothing. */
export async function fill(db: Database, lines: AsyncIterable<string>): Promise<void> {
  await db.transaction(async (inside) => {
    const [first, rows] = await split(lines);
    const { migrations, sequences } = JSON.parse(first) as Frame;
    await migrate(inside, migrations);
    const connect = await disconnect(inside);
    await insert(inside, rows);
    for (const [name, value] of Object.entries(sequences)) {
      await inside.run(sql`select setval(${name}::regclass, ${value})`);
    }
    await connect();
    await migrate(inside);
  });
}

async function split(
  lines: AsyncIterable<string>,
): Promise<[first: string, rest: AsyncIterable<string>]> {
  const all = lines[Symbol.asyncIterator]();
  const { value } = await all.next();
  return [value, { [Symbol.asyncIterator]: () => all }];
}

async function insert(db: Database, lines: AsyncIterable<string>): Promise<void> {
  const fields = new Map(await writtenFields(db));
  let into = '';
  let rows: string[] = [];
  let size = 0;
  const write = async () => {
    const known = fields.get(into);
    if (!known) return;
    await db.run(sql`
      insert into ${column(into)} (${known}) overriding system value
      select ${known} from ${recordsOf(into, rows)}`);
    rows = [];
    size = 0;
  };
  for await (const line of lines) {
    const end = line.indexOf(' ');
    const table = line.slice(0, end);
    if (table !== into || size > MOST_AT_ONCE) await write();
    into = table;
    // Backups of earlier versions hold what the database refuses.
    rows.push(asStorable(line.slice(end)));
    size += line.length;
  }
  await write();
}

/** The fields of each table that are written, and not worked out by the database. */
async function writtenFields(db: Database): Promise<[table: string, fields: SqlText][]> {
  const tables = await db.many<{ name: string; fields: string[] }>(sql`
    select table_name::text as name, array_agg(column_name::text order by ordinal_position) as fields
    from information_schema.columns join information_schema.tables using (table_schema, table_name)
    where table_schema = current_schema() and table_type = 'BASE TABLE'
      and is_generated = 'NEVER' and table_name <> 'migrations'
    group by table_name order by table_name`);
  return tables.map(({ name, fields }) => [name, join(fields.map(column), ', ')]);
}

/**
 * Empties all tables and lets them take rows in any order, until the returned function is called: whatever
 * names a row that isn't there fails then.
 */
async function disconnect(db: Database): Promise<() => Promise<void>> {
  const steps = await db.many<{ before: string; after: string }>(sql`
    select format('truncate %s cascade; alter table %1$s disable trigger user', oid::regclass) as before,
      format('alter table %s enable trigger user', oid::regclass) as after
    from pg_class
    where relkind = 'r' and relnamespace = current_schema()::regnamespace and relname <> 'migrations'
    union all
    select format('alter table %s drop constraint %I', conrelid::regclass, conname),
      format('alter table %s add constraint %I %s', conrelid::regclass, conname, pg_get_constraintdef(oid))
    from pg_constraint where contype = 'f' and connamespace = current_schema()::regnamespace`);
  for (const { before } of steps) await db.script(before);
  return async () => {
    for (const { after } of steps) await db.script(after);
  };
}
