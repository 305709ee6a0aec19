import { setImmediate as nextTurn } from 'node:timers/promises';
import type { AnnouncedTable } from '../../src/records/kinds';
import type { Database } from '../database/database';
import { column, join, json, type SqlText, sql } from '../database/sql';
import { rewordLine } from '../days/lines';
import { writeWords } from '../documents/content';
import { allNames } from './names';
import { type Renamer, renamer, spellings } from './rewriting';

interface Texts {
  table: AnnouncedTable;
  columns: readonly string[];
}

/** What takes longest comes first: whoever saves one of the others waits only for what comes after it. */
const written: readonly Texts[] = [
  { table: 'documents', columns: ['name', 'content'] },
  {
    table: 'meetings',
    columns: [
      'name',
      'transcription',
      'transcription_diarized',
      'screen_description',
      'summary',
      'notes',
      'user_notes',
    ],
  },
  { table: 'daily_notes', columns: ['content'] },
  { table: 'tasks', columns: ['title', 'description'] },
];

/** The rows that changed, by their table. */
export type Rewritten = Map<AnnouncedTable, number[]>;

interface Renaming {
  workspaceId: string;
  userId: string;
  from: string;
  to: string;
}

interface Rewriting extends Renaming {
  write: Renamer;
}

/** Writes a new name over the old one in everything that the workspace wrote down. */
export async function rewritePast(db: Database, renaming: Renaming): Promise<Rewritten> {
  const { workspaceId, from, to } = renaming;
  const write = renamer(from, to, await allNames(db, workspaceId));
  const rewriting = { ...renaming, write };
  const rewritten: Rewritten = new Map();
  for (const texts of written) {
    const ids = await rewrite(db, texts, rewriting);
    if (ids.length > 0) rewritten.set(texts.table, ids);
  }
  await rewriteLines(db, rewriting);
  await rewriteDecisions(db, rewriting);
  await rewriteLeftovers(db, rewriting);
  await rewriteClosures(db, rewriting);
  await rewriteArticles(db, rewriting);
  return rewritten;
}

/** So many rows are read and written at once. */
const A_BATCH = 200;

async function rewrite(
  db: Database,
  { table, columns }: Texts,
  { workspaceId, userId, from, write }: Rewriting,
): Promise<number[]> {
  const texts = columns.map(column);
  const holders = await db.ids(sql`
    select id from ${column(table)}
    where workspace_id = ${workspaceId} and ${holding(texts, from)} order by id`);
  const changed: number[] = [];
  for (let first = 0; first < holders.length; first += A_BATCH) {
    const rows = await db.many<Row>(sql`
      select id, ${join(texts, ', ')} from ${column(table)}
      where id = any(${holders.slice(first, first + A_BATCH)}) order by id for update`);
    const rewritten: Changes[] = [];
    for (const row of rows) {
      const now = changesOf(row, columns, write);
      if (now) rewritten.push({ id: row.id, now });
      // Whatever others ask meanwhile comes in between.
      await nextTurn();
    }
    changed.push(...rewritten.map(({ id }) => id));
    if (table !== 'documents') {
      await writeRows(db, { table, columns }, rewritten);
      continue;
    }
    for (const { id, now } of rewritten) {
      if (now.content) await writeWords(db, id, now.content, userId);
    }
    await writeRows(db, { table, columns: ['name'] }, rewritten);
  }
  return changed;
}

type Row = { id: number } & Record<string, string | null>;

interface Changes {
  id: number;
  /** Null for each text that stays as it is. */
  now: Record<string, string | null>;
}

function changesOf(row: Row, columns: readonly string[], write: Renamer): Changes['now'] | null {
  const changes = columns.map((name) => {
    const text = row[name];
    const now = text && write.text(text);
    return [name, now && now !== text ? now : null] as const;
  });
  return changes.some(([, now]) => now !== null) ? Object.fromEntries(changes) : null;
}

async function writeRows(db: Database, { table, columns }: Texts, changes: readonly Changes[]) {
  const rows = changes.filter(({ now }) => columns.some((name) => now[name] !== null));
  if (rows.length === 0) return;
  const names = columns.map(column);
  const lists = columns.map((name) => sql`${rows.map(({ now }) => now[name])}::text[]`);
  const now = names.map((name) => sql`${name} = coalesce(rewritten.${name}, kept.${name})`);
  await db.run(sql`
    update ${column(table)} kept set ${join(now, ', ')}, updated_at = now()
    from unnest(${rows.map(({ id }) => id)}::bigint[], ${join(lists, ', ')})
      as rewritten (id, ${join(names, ', ')})
    where kept.id = rewritten.id`);
}

/** What people did to a line of a day is found by its words. */
async function rewriteLines(db: Database, { workspaceId, from, to, write }: Rewriting) {
  const lines = await db.many<{ id: number; text: string; names: Record<string, string[]> }>(sql`
    select id, text, names from note_lines
    where workspace_id = ${workspaceId} and ${holding([sql`text`, sql`names::text`], from)}
    order by id`);
  for (const { id, text, names } of lines) {
    const renamed = Object.entries(names).map(([kind, list]) => [
      kind,
      [...new Set(list.map((name) => (name === from ? to : name)))],
    ]);
    await rewordLine(db, id, write.line(text), Object.fromEntries(renamed));
  }
}

async function rewriteDecisions(
  db: Database,
  { workspaceId, from, write }: Rewriting,
): Promise<void> {
  const decisions = await db.many<{ id: number; title: string }>(sql`
    select id, title from definitions
    where workspace_id = ${workspaceId} and ${holding([sql`title`], from)}`);
  for (const { id, title } of decisions) {
    await db.run(sql`update definitions set title = ${write.text(title)} where id = ${id}`);
  }
}

/** What recaps left behind and nobody has made a task of. */
async function rewriteLeftovers(
  db: Database,
  { workspaceId, from, write }: Rewriting,
): Promise<void> {
  for (const table of ['action_items', 'recap_findings'].map(column)) {
    const items = await db.many<{ id: number; title: string }>(sql`
      select item.id, title from ${table} item join meetings on meetings.id = meeting_id
      where workspace_id = ${workspaceId} and ${holding([sql`title`], from)}`);
    for (const { id, title } of items) {
      await db.run(sql`update ${table} set title = ${write.text(title)} where id = ${id}`);
    }
  }
}

/** A closed day finds the lines of its note by the words that its items were saved with. */
async function rewriteClosures(
  db: Database,
  { workspaceId, from, write }: Rewriting,
): Promise<void> {
  const closures = await db.many<{ id: number; content: unknown }>(sql`
    select id, content from day_closures
    where workspace_id = ${workspaceId} and ${holding([sql`content::text`], from)}`);
  for (const { id, content } of closures) {
    const rewritten = json(write.record(content));
    await db.run(sql`update day_closures set content = ${rewritten} where id = ${id}`);
  }
}

async function rewriteArticles(
  db: Database,
  { workspaceId, from, write }: Rewriting,
): Promise<void> {
  const pages = await db.many<{ entity_id: number; body_md: string; summary: string }>(sql`
    select entity_id, body_md, summary
    from atlas_pages join knowledge_entities on id = entity_id
    where workspace_id = ${workspaceId} and ${holding([sql`body_md`, sql`summary`], from)}`);
  for (const { entity_id, body_md, summary } of pages) {
    await db.run(sql`
      update atlas_pages set body_md = ${write.text(body_md)},
        summary = ${write.text(summary)} where entity_id = ${entity_id}`);
  }
}

const holding = (texts: readonly SqlText[], name: string) => {
  const anywhere = texts.flatMap((text) =>
    spellings(name).map((spelling) => sql`position(${spelling}::text in ${text}) > 0`),
  );
  return sql`(${join(anywhere, ' or ')})`;
};
