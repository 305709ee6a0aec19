import { oneLine } from '../../src/records/oneLine';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { ToolError } from './ask';
import type { Place } from './place';
import type { Round } from './round';
import type { RemoteFields, RemoteTask, ToolSession } from './tool';

/** A request to create a task whose answer hasn't come. */
export interface Asked {
  id: number;
  task_id: number | null;
  is_apart: boolean;
  asked: { place: string; title: string; account: string };
}

interface New {
  taskId: number;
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
  { taskId, place, session, fields }: New,
): Promise<RemoteTask> {
  const account = session.accountId;
  const asked = json({ place: place.external_id, title: fields.title, account });
  const isIts = sql`task_id = ${taskId} and tool = ${tool.name} and external_id is null`;
  const known = await db.run(sql`
    update tool_tasks set asked = ${asked}, failure = null, matched_at = now() where ${isIts}`);
  if (!known) {
    await db.run(sql`
      insert into tool_tasks (workspace_id, tool, task_id, asked)
      values (${workspaceId}, ${tool.name}, ${taskId}, ${asked})`);
  }
  try {
    return await tool.create(session, place, fields);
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

/** The request that one there was created by, without anybody hearing of it. */
export async function awaited(
  db: Database,
  { workspaceId, tool }: Pick<Round, 'workspaceId' | 'tool'>,
  { place, creator, created, fields }: RemoteTask,
): Promise<Asked | undefined> {
  const waiting = await db.many<Asked & { matched_at: string }>(sql`
    select id, task_id, is_apart, asked, matched_at from tool_tasks
    where workspace_id = ${workspaceId} and tool = ${tool.name} and external_id is null
      and asked ->> 'place' = ${place} and asked ->> 'account' = ${creator}`);
  return waiting.find(
    ({ asked, matched_at }) =>
      asTitle(asked.title) === asTitle(fields.title) &&
      Math.abs(Date.parse(created) - Date.parse(matched_at)) < SOON,
  );
}

/** Tools cut long titles, and have them in one line. */
const asTitle = (title: string) => oneLine(title).slice(0, 250);

/**
 * What was created without an answer takes a moment until it is listed there: until its list has been read since,
 * it isn't created again.
 */
export const isAwaited = sql`exists (
  select from tool_tasks as others where others.task_id = tasks.id and others.asked is not null
    and (others.matched_at > now() - interval '1 minute' or exists (
      select from tool_places join tool_sites on tool_sites.id = site_id
      where tool_sites.workspace_id = others.workspace_id and tool_sites.tool = others.tool
        and tool_places.external_id = others.asked ->> 'place' and sync_enabled and not is_gone
        and coalesce(read_at < others.matched_at + interval '1 minute', true))))`;
