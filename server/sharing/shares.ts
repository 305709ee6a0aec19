import type { Colaborador, Permission, TeamDeRecurso } from '../../src/records/sharing';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { hasAnyway } from './received';
import type { Reach } from './standing';
import { isAbout, kinds, type Thing, withThing } from './things';

/** Whom a thing is shared with: one person, or a team. */
export type Receiver = { user_id: string } | { team_id: string };

export interface Terms {
  permission?: Permission | undefined;
  include_tree?: boolean | undefined;
}

const isFor = (receiver: Receiver) =>
  'user_id' in receiver ? sql`user_id = ${receiver.user_id}` : sql`team_id = ${receiver.team_id}`;

/** The people with whom a thing is shared directly, or one of them. */
export function collaborators(
  db: Database,
  thing: Thing,
  { askedBy, userId }: { askedBy: string; userId?: string },
): Promise<Colaborador[]> {
  return db.many(sql`
    select access.user_id, email, permission, include_tree, shared_by = ${askedBy} as es_mio,
      exists (select from item_access other
        where other.recurso = access.recurso and other.recurso_id = access.recurso_id
          and other.user_id = access.user_id and via = 'team') as tambien_por_team,
      exists (select from share_places place
        where place.recurso = access.recurso and place.recurso_id = access.recurso_id
          and place.user_id = access.user_id)
      or ${hasAnyway(sql`access`, sql`access.user_id`, thing.workspace_id)} as acepto
    from shares access join users on users.id = access.user_id
    where ${isAbout(thing)} and ${userId ? sql`access.user_id = ${userId}` : sql`true`}
      and share_counts(access)
    order by access.created_at, email`);
}

export function teamsOf(db: Database, thing: Thing, userId: string): Promise<TeamDeRecurso[]> {
  return db.many(sql`
    select team_id, nombre, permission, include_tree, owner_id = ${userId} as es_mio,
      (select count(*) from team_members where team_members.team_id = shares.team_id) as miembros
    from shares join teams on teams.id = team_id
    where ${isAbout(thing)} order by shares.created_at, nombre`);
}

/**
 * Shares a thing, or changes a share: what isn't said stays as it was. Who only adds people neither
 * gives more than they have nor changes what somebody else gave, as long as that counts.
 */
export async function giveShare(
  db: Database,
  thing: Thing,
  receiver: Receiver,
  { permission, include_tree }: Terms,
  by: { userId: string; reach: Reach },
): Promise<void> {
  const tree = thing.recurso === 'document' && by.reach.include_tree ? include_tree : false;
  const column = 'user_id' in receiver ? sql`user_id` : sql`team_id`;
  await db.run(sql`
    delete from shares
    where ${isAbout(thing)} and ${isFor(receiver)} and user_id is not null and not share_counts(shares)`);
  const given = await db.run(sql`
    insert into shares as share
      (${kinds[thing.recurso].key}, ${column}, permission, include_tree, shared_by)
    values (${thing.id}, ${Object.values(receiver)[0]}, ${permission ?? 'edit'}, ${tree ?? false},
      ${by.userId})
    on conflict (recurso, recurso_id, ${column}) do update
      set permission = coalesce(${permission ?? null}, share.permission),
        include_tree = coalesce(${tree ?? null}, share.include_tree)
      where ${by.reach.manages} or share.shared_by = ${by.userId}`);
  if (!given) refuse(403, 'Ya lo tiene, y su permiso lo cambia quien se lo dio.');
}

/** Answers whether there was such a share that this person may take away. */
export async function takeShare(
  db: Database,
  thing: Thing,
  receiver: Receiver,
  { userId, isManager }: { userId: string; isManager: boolean },
): Promise<boolean> {
  const taken = await db.run(sql`
    delete from shares
    where ${isAbout(thing)} and ${isFor(receiver)} and (${isManager} or shared_by = ${userId}
      or exists (select from teams where id = team_id and owner_id = ${userId}))`);
  return taken > 0;
}

/** Whether a thing still reaches somebody through a team. */
export async function comesByTeam(db: Database, thing: Thing, userId: string): Promise<boolean> {
  const way = await db.maybe(sql`
    select 1 from item_access where ${isAbout(thing)} and user_id = ${userId} and via = 'team'`);
  return way !== null;
}

/** Everybody whom a share reaches. */
export async function peopleOf(db: Database, receiver: Receiver): Promise<string[]> {
  if ('user_id' in receiver) return [receiver.user_id];
  const members = await db.many<{ user_id: string }>(
    sql`select user_id from team_members where team_id = ${receiver.team_id}`,
  );
  return members.map(({ user_id }) => user_id);
}

/** Everybody whom a thing reaches, by whatever way. */
export async function peopleWith(db: Database, thing: Thing): Promise<string[]> {
  const people = await db.many<{ user_id: string }>(
    sql`select distinct user_id from item_access where ${isAbout(thing)}`,
  );
  return people.map(({ user_id }) => user_id);
}

/** Everybody who sees something of these workspaces: their members, and whoever was let in to a part. */
export async function peopleIn(db: Database, workspaceIds: readonly string[]): Promise<string[]> {
  const people = await db.many<{ user_id: string }>(sql`
    select user_id from workspace_members where workspace_id = any(${workspaceIds}::uuid[])
    union
    select access.user_id from item_access access ${withThing('access')}
    where thing.workspace_id = any(${workspaceIds}::uuid[])
    union
    select user_id from atlas_guests join knowledge_entities person on person.id = entity_id
    where person.workspace_id = any(${workspaceIds}::uuid[])`);
  return people.map(({ user_id }) => user_id);
}

/** With those whom they let in, and so on: where one of them loses something, so do the others. */
export async function withThoseLetIn(db: Database, people: readonly string[]): Promise<string[]> {
  const all = await db.many<{ user_id: string }>(sql`
    with recursive reached as (
      select unnest(${people}::uuid[]) as user_id
      union
      select shares.user_id from shares join reached on shared_by = reached.user_id
      where shares.user_id is not null)
    select user_id from reached`);
  return all.map(({ user_id }) => user_id);
}
