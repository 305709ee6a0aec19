import { randomUUID } from 'node:crypto';
import { oneLine } from '../../src/records/oneLine';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { ToolError } from './ask';
import { type Pair, sideOf } from './pairs';
import type { Place } from './place';
import type { Side } from './reconcile';
import type { Round } from './round';
import type { RemoteFields, RemoteTask, ToolSession } from './tool';

/** A request to create a task whose answer hasn't come. */
export interface Asked {
  id: number;
  task_id: number | null;
  is_apart: boolean;
  asked: {
    place: string;
    account: string;
    title: string;
    /** What the tool keeps with the task, where it keeps anything that nobody sees. */
    mark?: string;
    /** What the task said then, and how that was put to the tool. */
    here?: Side;
    there?: RemoteFields;
  };
}

interface New {
  task: Pair;
  place: Place;
  session: ToolSession;
  fields: RemoteFields;
}

/**
 * Creates a task there. Where no answer comes, because the tool is slow or this server ends, it may exist all
 * the same: `awaited` knows it then.
 */
export async function createThere(
  db: Database,
  { workspaceId, tool }: Pick<Round, 'workspaceId' | 'tool'>,
  { task, place, session, fields }: New,
): Promise<RemoteTask> {
  const mark = randomUUID();
  const asked = json({
    place: place.external_id,
    account: session.accountId,
    title: fields.title,
    mark,
    here: sideOf(task),
    there: fields,
  });
  const isIts = sql`task_id = ${task.id} and tool = ${tool.name} and external_id is null`;
  const known = await db.run(sql`
    update tool_tasks set asked = ${asked}, failure = null, matched_at = now() where ${isIts}`);
  if (!known) {
    await db.run(sql`
      insert into tool_tasks (workspace_id, tool, task_id, asked)
      values (${workspaceId}, ${tool.name}, ${task.id}, ${asked})`);
  }
  try {
    return await tool.create(session, place, fields, mark);
  } catch (error) {
    // A refusal has created nothing. Where it was only for now, there is nothing to remember.
    if (error instanceof ToolError && !error.isLost) {
      await db.run(
        error.trouble === 'ocupada'
          ? sql`delete from tool_tasks where ${isIts}`
          : sql`update tool_tasks set asked = null where ${isIts}`,
      );
    }
    throw error;
  }
}

/** Clocks differ, and a tool may take a while. */
const SOON = 10 * 60_000;
const AT_ONCE = 10_000;

/** The request that one there was created by, without anybody hearing of it. */
export async function awaited(
  db: Database,
  { workspaceId, tool }: Pick<Round, 'workspaceId' | 'tool'>,
  remote: RemoteTask,
): Promise<Asked | undefined> {
  const { place, creator, created, fields, mark } = remote;
  const isIts = mark ? sql`asked ->> 'mark' = ${mark}` : sql`asked ->> 'account' = ${creator}`;
  const waiting = await db.many<Asked & { matched_at: string }>(sql`
    select id, task_id, is_apart, asked, matched_at from tool_tasks
    where workspace_id = ${workspaceId} and tool = ${tool.name} and external_id is null
      and ${isIts}`);
  if (mark) return waiting[0];
  const isWithin = (limit: number, { matched_at }: { matched_at: string }) =>
    Math.abs(Date.parse(created) - Date.parse(matched_at)) < limit;
  // Somebody may have moved or renamed it since: then nothing else may be different, nor another one meant.
  const named = waiting.find(
    (each) =>
      isAsAsked(each.asked, fields, 'title') &&
      isWithin(each.asked.place === place ? SOON : AT_ONCE, each),
  );
  if (named || mark === null || remote.updated === created) return named;
  const [renamed, ...others] = waiting.filter(
    (each) =>
      each.asked.place === place && isWithin(AT_ONCE, each) && isAllElse(each.asked, fields),
  );
  return others.length === 0 ? renamed : undefined;
}

/** Tools cut long titles, and have them in one line. */
const asTitle = (title: string) => oneLine(title).slice(0, 250);

const isAllElse = (asked: Asked['asked'], fields: RemoteFields): boolean =>
  WRITTEN.every((field) => field === 'title' || isAsAsked(asked, fields, field));

/** What people write in a task, and no workflow changes by itself. */
export const WRITTEN = ['title', 'description', 'due_date', 'start_date'] as const;

/** Each tool marks up a text in its own way. */
export function isAsAsked(
  { there = {}, title }: Asked['asked'],
  fields: RemoteFields,
  field: (typeof WRITTEN)[number],
): boolean {
  if (field === 'title') return asTitle(title) === asTitle(fields.title ?? '');
  return wordsOf(there[field]) === wordsOf(fields[field]);
}

const wordsOf = (text: string | null | undefined) =>
  (text ?? '').replaceAll(/[^\p{L}\p{N}]+/gu, ' ').trim();

/**
 * What was created without an answer takes a moment until it is listed there: until its list has been read since,
 * and for a while the others, too, it isn't created again.
 */
export const isAwaited = sql`exists (
  select from tool_tasks as others where others.task_id = tasks.id and others.asked is not null
    and (others.matched_at > now() - interval '1 minute' or exists (
      select from tool_places join tool_sites on tool_sites.id = site_id
      where tool_sites.workspace_id = others.workspace_id and tool_sites.tool = others.tool
        and (tool_places.external_id = others.asked ->> 'place'
          or others.matched_at > now() - interval '10 minutes') and sync_enabled and not is_gone
        and coalesce(read_at < others.matched_at + interval '1 minute', true))))`;
