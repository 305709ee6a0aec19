import type { Herramienta, Task } from '../../src/records/task';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import type { Tie } from './ties';

/** The tools in which a person has an account of their own that works. */
export async function ownTools(db: Database, userId: string): Promise<Set<Herramienta>> {
  const grants = await db.many<{ tool: Herramienta }>(sql`
    select tool from tool_grants
    where user_id = ${userId} and workspace_id is null and failure is null`);
  return new Set(grants.map(({ tool }) => tool));
}

interface Guest {
  userId: string;
  mayWrite: boolean;
  tools: ReadonlySet<Herramienta>;
}

/** What a guest can do with a task that lives in a tool. */
export function asSeenByGuest(task: Task, tie: Tie | undefined, guest: Guest): Task {
  const { conexionCaida: _, ...seen } = task;
  if (!tie) return { ...seen, read_only: true };
  const edicion = editingOf(tie, guest);
  const read_only = edicion !== 'verificar' || tie.only_read;
  return { ...seen, read_only, externa: { herramienta: tie.tool, edicion } };
}

function editingOf(tie: Tie, { userId, mayWrite, tools }: Guest): string {
  if (tie.is_down) return 'caida';
  if (!mayWrite) return 'lector';
  if (tie.only_read) return 'traer';
  if (!tools.has(tie.tool)) return 'conectar';
  return tie.denied.includes(userId) ? 'sin_permiso' : 'verificar';
}
