import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { noLink } from './links';
import { mergeEntities, opensToGuests } from './merge';
import { setName } from './names';

interface Member {
  /** What the profile says, else the address. */
  name: string;
  email: string;
  own_id: number | null;
  own_name: string | null;
}

/**
 * Every member stands in the atlas under the name of their profile. Answers the row that had to change
 * for that, or null.
 */
export async function keepOwnEntity(
  db: Database,
  workspaceId: string,
  userId: string,
): Promise<{ id: number; fresh: boolean } | null> {
  const member = await memberOf(db, workspaceId, userId);
  if (!isOutdated(member)) return null;
  return db.transaction(async (inside) => {
    // Two pages that open at once take turns.
    await inside.run(sql`select id from users where id = ${userId} for no key update`);
    const now = await memberOf(inside, workspaceId, userId);
    return isOutdated(now) ? bringUpToDate(inside, workspaceId, userId, now) : null;
  });
}

async function memberOf(db: Database, workspaceId: string, userId: string): Promise<Member> {
  const { full_name, ...member } = await db.one<Omit<Member, 'name'> & { full_name: string }>(sql`
    select email, coalesce(trim(full_name), '') as full_name,
      entity.id as own_id, canonical_name as own_name
    from users left join profiles on profiles.user_id = users.id
    left join knowledge_entities entity
      on self_of = users.id and workspace_id = ${workspaceId} and deleted_at is null
    where users.id = ${userId}`);
  return { ...member, name: normalizarNombre(full_name) ? full_name : member.email };
}

/** Where somebody else bears the name already, the address tells them apart. */
const fullName = ({ name, email }: Member) => `${name} (${email})`;

const isOutdated = (member: Member) =>
  member.own_name !== member.name && member.own_name !== fullName(member);

async function bringUpToDate(
  db: Database,
  workspaceId: string,
  userId: string,
  member: Member,
): Promise<{ id: number; fresh: boolean }> {
  const namesake = await db.maybe<{ id: number; free: boolean }>(sql`
    select id, type = 'person' and self_of is null as free from knowledge_entities
    where workspace_id = ${workspaceId} and name_key = ${normalizarNombre(member.name)}
      and deleted_at is null and id is distinct from ${member.own_id} for update`);
  const { own_id: own } = member;
  // Nobody can be asked here whether others may see what is known of the other one.
  const joins =
    namesake?.free && !(own && (await opensToGuests(db, workspaceId, [namesake.id, own])));
  const name = namesake && !joins ? fullName(member) : member.name;
  if (own !== null) {
    if (namesake && joins) await mergeEntities(db, { workspaceId, userId }, namesake.id, own);
    await setName(db, own, name, { keepOld: true });
    return { id: own, fresh: false };
  }
  // Whoever the others wrote about under this name is the member.
  const { id } = await db.one<{ id: number }>(sql`
    insert into knowledge_entities
      (workspace_id, canonical_name, name_key, type, self_of, created_by)
    values (${workspaceId}, ${name}, ${normalizarNombre(name)}, 'person', ${userId}, ${userId})
    on conflict (workspace_id, name_key) where deleted_at is null do update
      set canonical_name = excluded.canonical_name, self_of = excluded.self_of,
        confianza = 'confirmada', probable = false, ${noLink}
    returning id`);
  return { id, fresh: !namesake };
}
