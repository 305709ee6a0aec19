/*
 * Writes a new name over an old one in the stored texts of a workspace, one portion at a time.
 * `written` lists the kinds of text, each with its rows, the columns to search and its own way of
 * rewriting. `rewriteNext` takes one kind, lets the database pick the rows that hold the old name,
 * and rewrites those in small groups until its time is up. Whoever calls it passes `last` back as
 * `after` until it is null.
 */
import { setImmediate as nextTurn } from 'node:timers/promises';
import type { AnnouncedTable } from '../../src/records/kinds';
import type { Database } from '../database/database';
import { column, join, json, type SqlText, sql } from '../database/sql';
import { rewordLine } from '../days/lines';
import { writeWords } from '../documents/content';
import { type Renamer, spellings } from './rewriting';

/** A new name that is written over an old one in all that a workspace wrote down. */
export interface Renaming {
  workspace_id: string;
  /**
   * Goes to `writeWords` along with a document's new content; nothing else here reads it.
   */
  user_id: string | null;
  old_name: string;
  new_name: string;
}

interface Rewriting extends Renaming {
  write: Renamer;
}

/** One kind of texts, which is gone through by the ids of its rows. */
interface Written {
  /** What pages show of them. */
  table?: AnnouncedTable;
  /**
   * Must yield an `id` and every one of `columns`, since `rewriteNext` filters, orders and
   * searches by them.
   */
  rows(workspaceId: string): SqlText;
  columns: readonly string[];
  /** Answers which rows have changed. */
  rewrite(db: Database, ids: readonly number[], rewriting: Rewriting): Promise<number[]>;
}

const ofWorkspace = (table: string) => (workspaceId: string) =>
  sql`select * from ${column(table)} where workspace_id = ${workspaceId}`;

const texts = (table: AnnouncedTable, columns: readonly string[]): Written => ({
  table,
  columns,
  rows: ofWorkspace(table),
  rewrite: (db, ids, rewriting) => rewriteTexts(db, { table, columns }, ids, rewriting),
});

/** What recaps left behind and nobody has made a task of. */
const leftovers = (table: string): Written => ({
  columns: ['title'],
  // Only `item.*` is selected, so that `id` is the item's and not the meeting's.
  rows: (workspaceId) => sql`
    select item.* from ${column(table)} item join meetings on meetings.id = meeting_id
    where workspace_id = ${workspaceId}`,
  rewrite: titles(table),
});

/**
 * The rewriters named here are function declarations further down, which can be used while this
 * list is built; as `const` arrows they would fail on load. For `daily_notes`, `rewrite` has to
 * follow the spread, or the plain rewriting of texts would win and leave lines and closures
 * behind.
 */
export const written: readonly Written[] = [
  texts('documents', ['name', 'content']),
  texts('meetings', [
    'name',
    'transcription',
    'transcription_diarized',
    'screen_description',
    'summary',
    'notes',
    'user_notes',
  ]),
  { ...texts('daily_notes', ['content']), rewrite: rewriteDays },
  texts('tasks', ['title', 'description']),
  { columns: ['text', 'names'], rows: ofWorkspace('note_lines'), rewrite: rewriteLines },
  { columns: ['title'], rows: ofWorkspace('definitions'), rewrite: titles('definitions') },
  leftovers('action_items'),
  leftovers('recap_findings'),
  { columns: ['content'], rows: ofWorkspace('day_closures'), rewrite: rewriteClosures },
  {
    columns: ['body_md', 'summary'],
    // A page goes by the id of its entity, which is why `rewriteArticles` looks its ids up in
    // `entity_id`.
    rows: (workspaceId) => sql`
      select page.*, entity.id from atlas_pages page join knowledge_entities entity on entity.id = entity_id
      where workspace_id = ${workspaceId}`,
    rewrite: rewriteArticles,
  },
];

/** Rows that are rewritten before it is asked whether others have waited long enough. */
const A_FEW = 5;

export interface Portion {
  /** The last row that has been looked at. Null where there are no more of its kind. */
  last: number | null;
  /**
   * Stays empty for the kinds without a `table`, even where their rows were rewritten.
   */
  changed: number[];
}

/** Rewrites what comes behind a row: of the next `size` rows as many as can be done until then. */
export async function rewriteNext(
  db: Database,
  { rows, columns, rewrite }: Written,
  rewriting: Rewriting,
  { after, size, until }: { after: number; size: number; until: number },
): Promise<Portion> {
  const { workspace_id: workspaceId, old_name: name } = rewriting;
  // The limit applies before the search for the name, so one call searches at most `size` rows,
  // however rare the name is.
  const near = await db.many<{ id: number; has_name: boolean }>(sql`
    select id, ${holding(columns, name)} as has_name from (
      select * from (${rows(workspaceId)}) as rows where id > ${after} order by id limit ${size}
    ) as near order by id`);
  const holders = near.filter(({ has_name }) => has_name).map(({ id }) => id);
  const changed: number[] = [];
  // The time is checked between groups and not before the first, so a call gets ahead even if
  // `until` has passed. With 12 holders and time up after one group, `last` is the fifth holder,
  // and the next call goes on right behind it.
  for (let first = 0; first < holders.length; first += A_FEW) {
    if (first > 0 && performance.now() > until)
      return { last: holders[first - 1] ?? after, changed };
    changed.push(...(await rewrite(db, holders.slice(first, first + A_FEW), rewriting)));
  }
  // Fewer rows than asked for means the end. With a `size` of 100, 37 rows answer null, but
  // exactly 100 answer the last id, and the next call finds nothing and answers null.
  return { last: near.length < size ? null : (near.at(-1)?.id ?? null), changed };
}

async function rewriteTexts(
  db: Database,
  { table, columns }: Texts,
  ids: readonly number[],
  { user_id: userId, write }: Rewriting,
): Promise<number[]> {
  // The locks last until the transaction ends, so a text can't change between this reading and the
  // writing below only if the caller has one open.
  const rows = await db.many<Row>(sql`
    select id, ${join(columns.map(column), ', ')} from ${column(table)}
    where id = any(${ids}) order by id for update`);
  const rewritten: Changes[] = [];
  for (const row of rows) {
    const now = changesOf(row, columns, write);
    if (now) rewritten.push({ id: row.id, now });
    // Whatever others ask meanwhile comes in between.
    await nextTurn();
  }
  // A document's content is written by `writeWords`, so `writeRows` gets the name alone. Passing
  // it both columns would write the content a second time.
  if (table === 'documents') {
    for (const { id, now } of rewritten) {
      if (now.content) await writeWords(db, id, now.content, userId);
    }
    await writeRows(db, { table, columns: ['name'] }, rewritten);
  } else await writeRows(db, { table, columns }, rewritten);
  return rewritten.map(({ id }) => id);
}

interface Texts {
  table: AnnouncedTable;
  columns: readonly string[];
}

type Row = { id: number } & Record<string, string | null>;

interface Changes {
  id: number;
  /** Null for each text that stays as it is. */
  now: Record<string, string | null>;
}

/**
 * Answers null where no column changes, so that the row is neither written nor reported. Empty and
 * null texts count as unchanged.
 */
function changesOf(row: Row, columns: readonly string[], write: Renamer): Changes['now'] | null {
  const changes = columns.map((name) => {
    const text = row[name];
    const now = text && write.text(text);
    return [name, now && now !== text ? now : null] as const;
  });
  return changes.some(([, now]) => now !== null) ? Object.fromEntries(changes) : null;
}

async function writeRows(db: Database, { table, columns }: Texts, changes: readonly Changes[]) {
  // Drops rows without a change in these very columns, such as a document of which only the
  // content changed.
  const rows = changes.filter(({ now }) => columns.some((name) => now[name] !== null));
  if (rows.length === 0) return;
  const names = columns.map(column);
  // One array per column, in the same order as the ids, which `unnest` puts together again as
  // rows. A task with a new title and the same description sends null as its description, and
  // `coalesce` keeps what is stored.
  const lists = columns.map((name) => sql`${rows.map(({ now }) => now[name])}::text[]`);
  const now = names.map((name) => sql`${name} = coalesce(rewritten.${name}, kept.${name})`);
  await db.run(sql`
    update ${column(table)} kept set ${join(now, ', ')}, updated_at = now()
    from unnest(${rows.map(({ id }) => id)}::bigint[], ${join(lists, ', ')})
      as rewritten (id, ${join(names, ', ')})
    where kept.id = rewritten.id`);
}

/** What people did to the lines of a day is found by their words, and so are those of a day that is closed. */
async function rewriteDays(
  db: Database,
  ids: readonly number[],
  rewriting: Rewriting,
): Promise<number[]> {
  const days = { table: 'daily_notes', columns: ['content'] } as const;
  const changed = await rewriteTexts(db, days, ids, rewriting);
  const { old_name: name } = rewriting;
  // Lines and closures of a changed day are rewritten in the same call, so they don't wait for
  // their own turn in `written`. That turn still reaches those whose day had nothing to change.
  const lines = await db.ids(sql`
    select line.id from note_lines line join daily_notes note using (workspace_id, date)
    where note.id = any(${changed}) and ${holding(['text', 'names'], name)} order by line.id`);
  await rewriteLines(db, lines, rewriting);
  const closures = await db.ids(
    sql`select id from day_closures where daily_note_id = any(${changed})`,
  );
  await rewriteClosures(db, closures, rewriting);
  return changed;
}

async function rewriteLines(
  db: Database,
  ids: readonly number[],
  { old_name: from, new_name: to, write }: Rewriting,
): Promise<number[]> {
  const lines = await db.many<{ id: number; text: string; names: Record<string, string[]> }>(
    sql`select id, text, names from note_lines where id = any(${ids}) order by id`,
  );
  for (const { id, text, names } of lines) {
    // Only an entry that is exactly the old name is replaced. The set joins what becomes equal:
    // with "Ana" renamed to "Ana Ruiz", a list of both ends up with one.
    const renamed = Object.entries(names).map(([kind, list]) => [
      kind,
      [...new Set(list.map((name) => (name === from ? to : name)))],
    ]);
    await rewordLine(db, id, write.line(text), Object.fromEntries(renamed));
  }
  return [];
}

/**
 * Every title it gets is written, changed or not, so it counts on `rewriteNext` having picked the
 * rows.
 */
function titles(table: string): Written['rewrite'] {
  return async (db, ids, { write }) => {
    const items = await db.many<{ id: number; title: string }>(
      sql`select id, title from ${column(table)} where id = any(${ids})`,
    );
    for (const { id, title } of items) {
      await db.run(sql`update ${column(table)} set title = ${write.text(title)} where id = ${id}`);
    }
    return [];
  };
}

async function rewriteClosures(
  db: Database,
  ids: readonly number[],
  { write }: Rewriting,
): Promise<number[]> {
  const closures = await db.many<{ id: number; content: unknown }>(
    sql`select id, content from day_closures where id = any(${ids})`,
  );
  for (const { id, content } of closures) {
    // The content is JSON and not plain text, so it goes through `write.record` as a value and is
    // stored as JSON again.
    const rewritten = json(write.record(content));
    await db.run(sql`update day_closures set content = ${rewritten} where id = ${id}`);
  }
  return [];
}

async function rewriteArticles(
  db: Database,
  ids: readonly number[],
  { write }: Rewriting,
): Promise<number[]> {
  const pages = await db.many<{ entity_id: number; body_md: string; summary: string }>(
    sql`select entity_id, body_md, summary from atlas_pages where entity_id = any(${ids})`,
  );
  for (const { entity_id, body_md, summary } of pages) {
    await db.run(sql`
      update atlas_pages set body_md = ${write.text(body_md)},
        summary = ${write.text(summary)} where entity_id = ${entity_id}`);
  }
  return [];
}

/**
 * A coarse test: two columns and three spellings make six conditions, and one hit is enough. It
 * also finds "Ana" inside "Anabel", so a row found here may still come out of the rewriting
 * unchanged. The cast to text lets a JSON column such as `names` be searched too, and a null
 * column counts as no hit.
 */
function holding(columns: readonly string[], name: string): SqlText {
  const anywhere = columns.flatMap((text) =>
    spellings(name).map(
      (spelling) => sql`coalesce(position(${spelling}::text in ${column(text)}::text) > 0, false)`,
    ),
  );
  return sql`(${join(anywhere, ' or ')})`;
}
