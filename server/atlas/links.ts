import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Right } from '../rights';
import { type EntityRow, entityToChange } from './entities';
import { type Acting, noteHistory } from './history';

export interface Link {
  linked_email: string | null;
  linked_user_id: string | null;
  link_status: 'pending' | 'accepted' | null;
  link_permission: 'view' | 'edit' | null;
}

const fields = sql`linked_email, linked_user_id, link_status, link_permission`;

/** Ties a person of the atlas to an account, which has to accept. Who did already keeps what they have. */
export async function invite(
  db: Database,
  acting: Acting,
  id: number,
  { email, permission }: { email: string; permission: 'view' | 'edit' },
): Promise<{ person: EntityRow; link: Link }> {
  const person = await entityToChange(db, acting.workspaceId, id);
  if (person.type !== 'person') refuse(400, 'Sólo una persona se vincula con una cuenta.');
  if (person.self_of) refuse(409, 'Esa persona ya es parte del equipo.');
  const link = await db.one<Link & { before: string | null }>(sql`
    with before as (select linked_email, link_status from knowledge_entities where id = ${id})
    update knowledge_entities
    set linked_email = ${email}, link_permission = ${permission}, linked_by = ${acting.userId},
      linked_user_id = (select users.id from users where users.email = ${email}),
      link_status = case when before.linked_email = ${email} then before.link_status else 'pending' end,
      link_workspace_id = case when before.linked_email = ${email} then link_workspace_id end
    from before where knowledge_entities.id = ${id}
    returning knowledge_entities.linked_email, linked_user_id, knowledge_entities.link_status,
      knowledge_entities.link_permission,
      before.linked_email as before`);
  const { before, ...now } = link;
  await noteLink(db, acting, person, before, email);
  return { person, link: now };
}

/** Answers whose account it was, if any. */
export async function unlink(db: Database, acting: Acting, id: number): Promise<string | null> {
  const person = await entityToChange(db, acting.workspaceId, id);
  const { linked_email: before, linked_user_id } = await db.one<Link>(
    sql`select ${fields} from knowledge_entities where id = ${id}`,
  );
  await clearLink(db, id);
  await noteLink(db, acting, person, before, null);
  return linked_user_id;
}

export const noLink = sql`linked_email = null, linked_user_id = null, link_status = null,
  link_permission = null, link_workspace_id = null, linked_by = null`;

export async function clearLink(db: Database, id: number): Promise<void> {
  await db.run(sql`update knowledge_entities set ${noLink} where id = ${id}`);
}

async function noteLink(
  db: Database,
  acting: Acting,
  person: EntityRow,
  before: string | null,
  now: string | null,
): Promise<void> {
  if (before === now) return;
  const detalle = { antes: { usuario: before }, despues: { usuario: now } };
  await noteHistory(db, { ...acting, accion: 'editada', detalle }, person);
}

/** The right of whoever was invited to be a person of somebody's atlas. */
export function isInvited(id: number): Right {
  return async ({ db, userId }) => {
    const person = await db.maybe<{ workspace_id: string }>(sql`
      select workspace_id from knowledge_entities
      where id = ${id} and deleted_at is null and ${invites(userId)}`);
    return person?.workspace_id ?? refuse(404, 'Esa invitación ya no está.');
  };
}

/** An account that was made after the invitation is found by its address. */
const invites = (userId: string) => sql`
  (linked_user_id = ${userId} or linked_user_id is null
    and linked_email = (select email from users where users.id = ${userId}))`;

export function pendingFor(db: Database, userId: string): Promise<object[]> {
  return db.many(sql`
    select knowledge_entities.id, canonical_name, link_permission, full_name as de
    from knowledge_entities left join profiles on profiles.user_id = linked_by
    where link_status = 'pending' and deleted_at is null and ${invites(userId)}
    order by knowledge_entities.id`);
}

/** What the person shares shows up in this workspace of theirs. */
export const accept = (db: Database, userId: string, id: number, workspaceId: string) =>
  answerInvitation(
    db,
    userId,
    id,
    sql`link_status = 'accepted', linked_user_id = ${userId}, link_workspace_id = ${workspaceId},
      linked_at = now()`,
  );

export const decline = (db: Database, userId: string, id: number) =>
  answerInvitation(db, userId, id, noLink);

/** Somebody else may have been invited in the person's place a moment ago. */
async function answerInvitation(
  db: Database,
  userId: string,
  id: number,
  changes: SqlText,
): Promise<void> {
  const isTheirs = await db.run(sql`
    update knowledge_entities set ${changes} where id = ${id} and ${invites(userId)}`);
  if (!isTheirs) refuse(404, 'Esa invitación ya no está.');
}
