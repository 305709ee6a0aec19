/*
 * Answers what somebody shares and what waits for acceptance, without changing anything. `givenBy`
 * reads shares and `linksOf` reads ties to people of an atlas; `atlasLinks`, `peopleSharedWith`
 * and `pendingOf` sort, group and rename those rows for their callers. `isToMe` decides for them
 * in which direction a tie points. `seenTrees` and `sharedFrom` start from a workspace instead,
 * and let the database gather the receivers of each document or recap.
 */
import type {
  ArbolVisto,
  ConColaboradores,
  InvitacionPendiente,
  PersonaConLaQueComparto,
  Recurso,
  VinculosDelAtlas,
} from '../../src/records/sharing';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { isPlaced } from './places';
import { guestsWith, hasAnyway, receivedBy, viaTeams, workspacesFor } from './received';
import { displayName, kinds, withThing } from './things';

/**
 * An item together with its receiver. `peopleSharedWith` removes these extra fields again, since
 * there the person is the group that holds the item.
 */
type Given = PersonaConLaQueComparto['items'][number] & {
  user_id: string;
  email: string;
  a: string;
  /** Has it among their own, or doesn't need to. */
  acepto: boolean;
};

/** Everything that a person lets others have, once for each thing and receiver. */
function givenBy(db: Database, userId: string): Promise<Given[]> {
  // `mine` finds the pairs of thing and receiver in which the user shared something, and `ways`
  // then joins every access row of those pairs, also ones that come from others. A document that
  // reaches somebody directly and through two teams has three access rows and ends as one, with
  // two teams in the array. `permission` is the `min` over all ways, so it depends on how the
  // values sort; `permiso_directo` is null without a direct way.
  return db.many(sql`
    with mine as (
      select distinct recurso, recurso_id, user_id from item_access
      where shared_by = ${userId} and via <> 'atlas'),
    ways as (
      select access.recurso, access.recurso_id, access.user_id, document_id, meeting_id, board_id,
        bool_or(via = 'directo' and shared_by = ${userId}) as directo,
        min(permission) filter (where via = 'directo') as permiso_directo,
        min(permission) as permission, bool_or(include_tree) as include_tree,
        array_agg(team_id) filter (where team_id is not null) as teams,
        bool_or(lands_in is not null or ${isPlaced}) as is_placed, min(shared_at) as shared_at
      from mine join item_access access using (recurso, recurso_id, user_id)
      group by access.recurso, access.recurso_id, access.user_id, document_id, meeting_id, board_id)
    select ways.recurso, ways.recurso_id, thing.name as nombre, ways.user_id, email,
      ${displayName(sql`ways.user_id`)} as a, directo, permiso_directo, permission, include_tree,
      ${viaTeams} as via_teams, workspaces.name as workspace, workspaces.id as workspace_id,
      is_placed or ${hasAnyway(sql`ways`, sql`ways.user_id`, sql`thing.workspace_id`)} as acepto
    from ways ${withThing('ways')}
    join workspaces on workspaces.id = thing.workspace_id
    join users on users.id = ways.user_id
    order by shared_at desc, ways.recurso_id`);
}

interface PersonLink {
  id: number;
  nombre: string;
  email: string;
  /**
   * Null while the tie rests on an address alone, with no account attached.
   */
  user_id: string | null;
  linked_by: string | null;
  de: string | null;
  workspace: string;
  workspace_id: string;
  /**
   * The receiver's own workspace in which the person appears, null as long as none is chosen.
   * `workspace` is the one that the atlas belongs to.
   */
  lands_in: string | null;
  estado: 'aceptado' | 'pendiente';
  permission: 'view' | 'edit';
}

/** The people of atlases that somebody tied to an account, or that were tied to theirs. */
function linksOf(db: Database, userId: string): Promise<PersonLink[]> {
  // The last condition finds ties made to an address without an account, by comparing it with the
  // user's own address. Once `linked_user_id` is set, only that id counts. Any status other than
  // `accepted` is given as `pendiente`.
  return db.many(sql`
    select person.id, canonical_name as nombre, linked_email as email, linked_user_id as user_id,
      linked_by, ${displayName(sql`linked_by`)} as de, workspaces.name as workspace, workspace_id,
      (select name from workspaces own where own.id = link_workspace_id) as lands_in,
      case link_status when 'accepted' then 'aceptado' else 'pendiente' end as estado,
      link_permission as permission
    from knowledge_entities person join workspaces on workspaces.id = workspace_id
    where link_status is not null and deleted_at is null and (
      linked_by = ${userId} or linked_user_id = ${userId}
      or linked_user_id is null and linked_email = (select email from users where users.id = ${userId}))
    order by name_key, person.id`);
}

/**
 * Whoever made the tie decides: one that the user made counts as theirs, even if it points to
 * their own account. Each link therefore falls on exactly one side.
 */
const isToMe = (userId: string) => (link: PersonLink) => link.linked_by !== userId;

export async function atlasLinks(db: Database, userId: string): Promise<VinculosDelAtlas> {
  const links = await linksOf(db, userId);
  const toMe = isToMe(userId);
  // `workspace` changes its meaning between the lists: in `mios` it is the atlas's workspace, in
  // `conmigo` the one where the link lands for the receiver, with the atlas's given as
  // `origen_workspace`.
  return {
    mios: links
      .filter((link) => !toMe(link))
      .map(({ linked_by: _, de: __, lands_in: ___, ...link }) => link),
    conmigo: links.filter(toMe).map(({ id, nombre, de, workspace, lands_in, estado }) => ({
      id,
      nombre,
      de,
      origen_workspace: workspace,
      workspace: lands_in,
      estado,
    })),
    mis_espacios: await workspacesFor(db, userId),
  };
}

/** Whom a person shares anything with, or ties to somebody of their atlas. */
export async function peopleSharedWith(
  db: Database,
  userId: string,
): Promise<PersonaConLaQueComparto[]> {
  const people = new Map<string, PersonaConLaQueComparto>();
  // Answers the very object that the map holds, so pushing into its lists is enough. The address
  // of the first call stays; later ones for the same id don't replace it.
  const personOf = (id: string, email: string) => {
    const person = people.get(id) ?? { user_id: id, email, items: [], teams: [], atlas: [] };
    people.set(id, person);
    return person;
  };
  // The rows come with the latest share first, and pushing them in turn keeps that order within
  // each person.
  for (const { user_id, email, a: _, acepto: __, ...item } of await givenBy(db, userId)) {
    personOf(user_id, email).items.push(item);
  }
  for (const link of await linksOf(db, userId)) {
    // Ties without an account are skipped, because people are grouped by user id. `atlasLinks`
    // still lists them.
    if (isToMe(userId)(link) || !link.user_id) continue;
    const { id, nombre, workspace, estado, permission } = link;
    personOf(link.user_id, link.email).atlas.push({ id, nombre, workspace, estado, permission });
  }
  const members = await db.many<PersonaConLaQueComparto['teams'][number] & { user_id: string }>(sql`
    select user_id, teams.id, nombre, permission
    from team_members join teams on teams.id = team_id where owner_id = ${userId} order by nombre`);
  // Goes last on purpose: teams are added only to people whom items or links already brought in. A
  // member of a team with which nothing is shared doesn't appear, unless a link names them.
  for (const { user_id, ...team } of members) people.get(user_id)?.teams.push(team);
  return [...people.values()].sort((one, other) => one.email.localeCompare(other.email));
}

/** What waits for a yes, in both directions. */
export async function pendingOf(db: Database, userId: string): Promise<InvitacionPendiente> {
  const received = await receivedBy(db, userId);
  const given = await givenBy(db, userId);
  const links = (await linksOf(db, userId)).filter(({ estado }) => estado === 'pendiente');
  // Links have no teams and no tree, so these fields are fixed to give them the same shape as
  // shared things.
  const ofAtlas = { recurso: 'atlas', via_teams: [], directo: true, include_tree: false } as const;
  const toMe = isToMe(userId);
  // A received thing waits while it has no workspace, a given one while `acepto` is false, and a
  // link while it is `pendiente`. A given board loses its workspace name here. For a link, `a` is
  // the address rather than a display name, and `user_id` may be null.
  return {
    para_vos: [
      ...received.filter(({ workspace_id }) => !workspace_id),
      ...links.filter(toMe).map((link) => ({
        ...ofAtlas,
        recurso_id: link.id,
        nombre: link.nombre,
        de: link.de,
        origen_workspace: link.workspace,
        permission: link.permission,
      })),
    ],
    de_vos: [
      ...given
        .filter(({ acepto }) => !acepto)
        .map((item) => (item.recurso === 'board' ? { ...item, workspace: null } : item)),
      ...links
        .filter((link) => !toMe(link))
        .map((link) => ({
          ...ofAtlas,
          recurso_id: link.id,
          nombre: link.nombre,
          user_id: link.user_id,
          a: link.email,
          workspace: link.workspace,
          workspace_id: link.workspace_id,
        })),
    ],
    mis_espacios: await workspacesFor(db, userId),
  };
}

/** The documents of a workspace that show others what somebody puts into them. */
export function seenTrees(db: Database, workspaceId: string): Promise<ArbolVisto[]> {
  // Refers to `documents.id` of the query around it, so it works only inside that one. The two
  // uses below split the guests by whether they get the tree.
  const guests = (condition: SqlText) =>
    guestsWith(sql`document_id = documents.id and ${condition}`, workspaceId);
  // The `union` picks documents with a share of any kind, those tied to an entity that has atlas
  // guests, and those published with their tree. A public page without its tree doesn't bring a
  // document in by itself.
  return db.many(sql`
    select id, name, ${guests(sql`include_tree`)} as quienes,
      ${guests(sql`not include_tree`)} as quienes_sin_arbol,
      exists (select from publications where kind = 'document' and item_id = documents.id
        and is_public and include_tree) as es_publico
    from documents
    where workspace_id = ${workspaceId} and deleted_at is null and id in (
      select document_id from shares where document_id is not null
      union select document_id from document_entities join atlas_guests using (entity_id)
      union select item_id from publications
        where kind = 'document' and workspace_id = ${workspaceId} and is_public and include_tree)`);
}

/** The documents or recaps of a workspace that people or teams have, with all of them. */
export function sharedFrom(
  db: Database,
  { workspaceId, userId }: { workspaceId: string; userId: string },
  recurso: Exclude<Recurso, 'board'>,
): Promise<ConColaboradores[]> {
  // Each share joins a user or a team, and the filters keep the empty side out of the lists:
  // shares with two people and one team give two collaborators and one team. `json_agg` answers
  // null when its filter leaves nothing, hence the `'[]'`. `es_mio` means shared by the user for a
  // person, but owned by the user for a team. Things shared last come first.
  return db.many(sql`
    select ${kinds[recurso].key} as id, thing.name,
      coalesce(json_agg(json_build_object(
        'user_id', users.id, 'email', email, 'permission', permission, 'include_tree', include_tree,
        'es_mio', shared_by = ${userId}
      ) order by shares.created_at) filter (where users.id is not null), '[]') as collaborators,
      coalesce(json_agg(json_build_object(
        'team_id', teams.id, 'nombre', nombre, 'permission', permission,
        'include_tree', include_tree, 'es_mio', teams.owner_id = ${userId}
      ) order by shares.created_at) filter (where teams.id is not null), '[]') as teams
    from shares ${withThing('shares')}
    left join users on users.id = user_id left join teams on teams.id = team_id
    where thing.workspace_id = ${workspaceId} and recurso = ${recurso}
    group by ${kinds[recurso].key}, thing.name order by max(shares.created_at) desc`);
}
