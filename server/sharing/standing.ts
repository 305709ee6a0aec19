import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { allows, can, type Right } from '../rights';
import { isAbout, type Thing } from './things';

type Asked = Parameters<Right>[0];

/** Whether somebody decides who has a thing: whoever writes in its workspace, and of a board its owner alone. */
export async function manages(asked: Asked, { owner_id, workspace_id }: Thing): Promise<boolean> {
  if (owner_id && owner_id !== asked.userId) return false;
  return allows(can('write', workspace_id), asked);
}

export async function requireManager(asked: Asked, thing: Thing): Promise<void> {
  if (!(await manages(asked, thing))) refuse(403, 'Eso lo decide quien te lo compartió.');
}

/** How far somebody may let others have a thing: nobody gives more than they have. */
export interface Reach {
  manages: boolean;
  include_tree: boolean;
}

/** Besides those who manage it, whoever was given it directly and for editing may add people. */
export async function reachOf(asked: Asked, thing: Thing): Promise<Reach> {
  if (await manages(asked, thing)) return { manages: true, include_tree: true };
  const direct = await asked.db.maybe<{ include_tree: boolean }>(sql`
    select include_tree from item_access
    where ${isAbout(thing)} and user_id = ${asked.userId} and via = 'directo' and permission = 'edit'`);
  return direct
    ? { manages: false, ...direct }
    : refuse(403, 'Para sumar gente, pedíselo a quien te lo compartió.');
}
