/*
 * Finds confirmed entities that bear one name in several workspaces of the same person, and
 * remembers which of these pairs that person wants kept apart. Reading and separating build on the
 * same pair query, so only a pair that could be found can be separated. A separation belongs to
 * one user and is stored with the smaller id first, so it holds from whichever of the two
 * workspaces they look.
 */
import type { Namesakes } from '../../src/records/atlas';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';

/** Pairs of confirmed entities of one name, the second in another workspace that the person belongs to. */
const pairsFor = (workspaceId: string, userId: string): SqlText => sql`
  select own.id as entity_id, other.id, other.canonical_name, workspaces.name as workspace,
    other.workspace_id
  from knowledge_entities own
  join workspace_members member
    on member.user_id = ${userId} and member.workspace_id <> own.workspace_id
  join workspaces on workspaces.id = member.workspace_id
  join knowledge_entities other
    on other.workspace_id = member.workspace_id and other.name_key = own.name_key
      and other.deleted_at is null and other.confianza = 'confirmada'
  where own.workspace_id = ${workspaceId} and own.deleted_at is null
    and own.confianza = 'confirmada'`;

/** By the id of the entity here: who bears its name elsewhere. */
export async function namesakesOf(
  db: Database,
  workspaceId: string,
  userId: string,
): Promise<Namesakes> {
  // Stored pairs are ordered by id, hence `least` and `greatest`: entity 12 here and 7 elsewhere
  // are looked up as (7, 12).
  const pairs = await db.many<Namesakes[string][number] & { entity_id: number }>(sql`
    select * from (${pairsFor(workspaceId, userId)}) as pairs
    where not exists (
      select 1 from separated_namesakes separated
      where user_id = ${userId} and separated.entity_id = least(pairs.entity_id, pairs.id)
        and other_id = greatest(pairs.entity_id, pairs.id))
    order by workspace, id`);
  const namesakes: Namesakes = {};
  for (const { entity_id, ...other } of pairs) {
    // An entity may have a namesake in several workspaces, so its list starts with the first and
    // grows.
    namesakes[entity_id] ??= [];
    namesakes[entity_id].push(other);
  }
  return namesakes;
}

/** From now on this person isn't shown the two as one. */
export async function separateNamesakes(
  db: Database,
  { workspaceId, userId }: { workspaceId: string; userId: string },
  entityId: number,
  otherId: number,
): Promise<void> {
  // This also checks access: the other entity must be in a workspace that the user is a member of.
  const pair = await db.maybe(sql`
    select 1 from (${pairsFor(workspaceId, userId)}) as pairs
    where entity_id = ${entityId} and id = ${otherId}`);
  if (!pair) refuse(404, 'Esa etiqueta no existe o ya no está.');
  // Separating the same two again, from either side, changes nothing.
  await db.run(sql`
    insert into separated_namesakes (user_id, entity_id, other_id)
    values (${userId}, ${Math.min(entityId, otherId)}, ${Math.max(entityId, otherId)})
    on conflict do nothing`);
}
