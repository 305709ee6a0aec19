import { type Act, puede } from '../src/records/roles';
import type { WorkspaceRole } from '../src/records/workspace';
import type { Database } from './database/database';
import { column, sql } from './database/sql';
import { Refusal, refuse } from './refusal';

/** Decides whether a person may go on, and answers which workspace it is about; refuses otherwise. */
export type Right = (asked: { db: Database; userId: string }) => Promise<string>;

export async function roleIn(
  db: Database,
  userId: string,
  workspaceId: string,
): Promise<WorkspaceRole | null> {
  if (!isUuid(workspaceId)) return null;
  const member = await db.maybe<{ role: WorkspaceRole }>(sql`
    select role from workspace_members where workspace_id = ${workspaceId} and user_id = ${userId}`);
  return member?.role ?? null;
}

/** The right to do something in a workspace. */
export function can(act: Act, workspaceId: string): Right {
  return async ({ db, userId }) => {
    const role = await roleIn(db, userId, workspaceId);
    if (!role) return refuse(403, 'No tenés acceso a este workspace.');
    if (!puede(role, act))
      return refuse(403, 'Tu rol en este workspace no alcanza para hacer eso.');
    return workspaceId;
  };
}

/** The right to do something with one row, by the workspace that the row itself says it belongs to. */
export function canWith(act: Act, table: string, id: string | number): Right {
  return async ({ db, userId }) => {
    const row = await db.maybe<{ workspace_id: string }>(
      sql`select workspace_id from ${column(table)} where id = ${id}`,
    );
    if (!row) return refuse(404, 'No existe o ya no está.');
    return can(act, row.workspace_id)({ db, userId });
  };
}

/** Whether somebody has a right, where that decides what they get and not whether they may go on. */
export async function allows(right: Right, asked: Parameters<Right>[0]): Promise<boolean> {
  try {
    await right(asked);
    return true;
  } catch (error) {
    if (error instanceof Refusal) return false;
    throw error;
  }
}

export function isUuid(text: string): boolean {
  return /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i.test(text);
}
