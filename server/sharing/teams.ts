import type {
  CompartidoConTeam,
  DetalleDeTeam,
  ListaDeTeams,
  MiembroDeTeam,
  Team,
} from '../../src/records/sharing';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Right } from '../rights';
import { displayName, withThing } from './things';

/** The right of a team's owner; its members only look and leave. */
export function ownsTeam(id: string): Right {
  return async ({ db, userId }) => {
    const own = await db.maybe(sql`select 1 from teams where id = ${id} and owner_id = ${userId}`);
    return own ? '' : refuse(404, 'Ese team no existe o no es tuyo.');
  };
}

const team = sql`teams.id, nombre, descripcion, ${displayName(sql`teams.owner_id`)} as de`;

export async function teamsFor(db: Database, userId: string): Promise<ListaDeTeams> {
  const teams = await db.many<Team & { es_duenio: boolean }>(sql`
    select ${team}, owner_id = ${userId} as es_duenio, mine.permission as mi_permiso,
      (select count(*) from team_members where team_id = teams.id) as miembros,
      (select count(*) from shares ${withThing('shares')} where team_id = teams.id) as compartidos
    from teams left join team_members mine on mine.team_id = teams.id and mine.user_id = ${userId}
    where owner_id = ${userId} or mine.user_id is not null
    order by teams.created_at`);
  const [mios, soy_miembro] = [true, false].map((isOwn) =>
    teams
      .filter(({ es_duenio }) => es_duenio === isOwn)
      .map(({ es_duenio: _, mi_permiso, ...each }) =>
        mi_permiso && !isOwn ? { ...each, mi_permiso } : each,
      ),
  );
  return { mios: mios ?? [], soy_miembro: soy_miembro ?? [] };
}

export async function openTeam(db: Database, userId: string, id: string): Promise<DetalleDeTeam> {
  const found = await db.maybe<DetalleDeTeam['team'] & { es_duenio: boolean }>(sql`
    select ${team}, owner_id = ${userId} as es_duenio from teams
    where teams.id = ${id} and (owner_id = ${userId} or exists (
      select from team_members where team_id = teams.id and user_id = ${userId}))`);
  if (!found) return refuse(404, 'Ese team no existe o no estás en él.');
  const { es_duenio, ...open } = found;
  return {
    team: open,
    es_duenio,
    miembros: await membersOf(db, userId, id),
    compartidos: await db.many<CompartidoConTeam>(sql`
      select recurso, recurso_id, thing.name as nombre, permission, include_tree,
        workspaces.name as workspace
      from shares ${withThing('shares')} join workspaces on workspaces.id = thing.workspace_id
      where team_id = ${id} order by shares.created_at desc`),
  };
}

/** With who each of them is in the atlases of the person who looks. */
export function membersOf(
  db: Database,
  userId: string,
  teamId: string,
  memberId?: string,
): Promise<MiembroDeTeam[]> {
  return db.many(sql`
    select team_members.user_id, email, permission, team_members.created_at,
      ${displayName(sql`invited_by`)} as invitado_por,
      coalesce((
        select json_agg(json_build_object(
          'id', person.id, 'nombre', canonical_name, 'workspace', workspaces.name))
        from knowledge_entities person join workspaces on workspaces.id = person.workspace_id
        join workspace_members own on own.workspace_id = workspaces.id and own.user_id = ${userId}
        where team_members.user_id in (linked_user_id, self_of) and deleted_at is null
      ), '[]') as atlas
    from team_members join users on users.id = team_members.user_id
    where team_id = ${teamId} and ${memberId ? sql`users.id = ${memberId}` : sql`true`}
    order by team_members.created_at, email`);
}
