import type { CompartidoConmigo } from '../../src/records/sharing';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { displayName, withThing } from './things';

/** The teams among some ways by which a thing reaches a person. */
export const viaTeams = sql`coalesce((
  select json_agg(json_build_object('id', teams.id, 'nombre', nombre) order by nombre)
  from teams where teams.id = any(ways.teams)), '[]')`;

/**
 * What others share with a person, directly or through teams: one row for each thing, however many ways it
 * comes by. What the person has anyway, or lies in the trash, is left out.
 */
export async function receivedBy(db: Database, userId: string): Promise<CompartidoConmigo[]> {
  const rows = await db.many<CompartidoConmigo & { definicion: object | null }>(sql`
    with ways as (
      select recurso, recurso_id, document_id, meeting_id, board_id,
        min(permission) as permission, bool_or(via = 'directo') as directo,
        bool_or(include_tree) as include_tree, min(shared_at) as shared_at,
        array_agg(team_id) filter (where team_id is not null) as teams,
        (array_agg(lands_in) filter (where lands_in is not null))[1] as lands_in,
        (array_agg(shared_by order by via = 'directo' desc, shared_at))[1] as shared_by
      from item_access where user_id = ${userId}
      group by recurso, recurso_id, document_id, meeting_id, board_id
      having bool_or(via <> 'atlas'))
    select ways.recurso, ways.recurso_id, thing.name as nombre, thing.date as fecha, permission,
      directo, include_tree, ${viaTeams} as via_teams, ${displayName(sql`shared_by`)} as de,
      (select email from users where id = shared_by) as email, shared_at,
      origin.name as origen_workspace, origin.id as origen_workspace_id,
      own.name as workspace, own.id as workspace_id,
      (select definition from boards where id = ways.board_id) as definicion,
      (select notes_preview from meetings where id = ways.meeting_id) as notes_preview
    from ways ${withThing('ways')}
    join workspaces origin on origin.id = thing.workspace_id
    left join share_places place on place.user_id = ${userId}
      and place.recurso = ways.recurso and place.recurso_id = ways.recurso_id
    left join workspaces own on own.id = coalesce(place.workspace_id, lands_in)
      and ${isMember(userId, sql`own.id`)}
    where not ${hasAnyway(sql`ways`, userId, sql`thing.workspace_id`)}
    order by shared_at desc, ways.recurso_id`);
  return rows.map(({ definicion, ...row }) =>
    definicion ? { ...row, definicion: { ...definicion } } : row,
  );
}

/**
 * Whether somebody has what a row of `access` or `ways` is about without its being shared: whoever works where a
 * document or recap lies finds it there. A board is its owner's alone.
 */
export const hasAnyway = (
  row: SqlText,
  userId: string | SqlText,
  workspaceId: string | SqlText,
): SqlText => sql`case when ${row}.recurso = 'board'
  then exists (select from boards where boards.id = ${row}.board_id and owner_id = ${userId})
  else ${isMember(userId, workspaceId)} end`;

export const isMember = (
  userId: string | SqlText,
  workspaceId: string | SqlText,
): SqlText => sql`exists (
  select from workspace_members members
  where members.workspace_id = ${workspaceId} and members.user_id = ${userId})`;

/** In the order in which they are offered. */
export function workspacesFor(
  db: Database,
  userId: string,
): Promise<{ id: string; name: string }[]> {
  return db.many(sql`
    select id, name from workspaces join workspace_members on workspace_id = id
    where user_id = ${userId} order by created_at, id`);
}

/** Who from outside of a workspace has something in such `ways`: people by their address, teams by their name. */
export const guestsWith = (ways: SqlText, workspaceId: string): SqlText => sql`array(
  select distinct coalesce(nombre, email) from item_access access
  join users on users.id = access.user_id left join teams on teams.id = team_id
  where ${ways} and not ${isMember(sql`access.user_id`, workspaceId)}
  order by 1)`;
