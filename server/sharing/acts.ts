/*
 * Changes who holds a share of a document, recap or board, and takes care that the people
 * concerned hear of it. Each act on a share gets an `Acting`: it reads and writes through the
 * transaction's `db`, refuses by stopping midway, and hands its messages to `afterCommit`, so
 * nobody is told of a change that didn't hold. Order matters inside the acts, because who had
 * something and who is affected is read before the rows change. `resend` stands apart: it changes
 * no share, works on `services.db` and only repeats a message.
 */
import type { Colaborador, Recurso } from '../../src/records/sharing';
import type { Herramienta } from '../../src/records/task';
import { noLink } from '../atlas/links';
import type { Person } from '../auth/identify';
import { requireAccepted } from '../boards/guards';
import { tellOfGuests } from '../boards/guests';
import { outsideOf } from '../boards/outside';
import { boardOf } from '../boards/stored';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { can } from '../rights';
import type { Services } from '../services';
import { arrival, remind, tellChanged } from './notices';
import { isPlaced } from './places';
import {
  collaborators,
  comesByTeam,
  giveShare,
  peopleOf,
  peopleWith,
  type Receiver,
  type Terms,
  takeShare,
  withThoseLetIn,
} from './shares';
import { manages, reachOf, requireManager } from './standing';
import { isAbout, type Thing, thingOf } from './things';

/** Somebody who changes who has what, inside of a transaction. */
export interface Acting {
  db: Database;
  /**
   * Brings a `db` of its own, which the messages use after the commit, when the transaction's `db`
   * is no longer theirs to use.
   */
  services: Services;
  user: Person;
  afterCommit(tell: () => void): void;
}

/**
 * Names one receiver. `receiverOf` looks at `team_id` first, and `accountOf` prefers `email` to
 * `user_id`, so with several given the later ones are ignored.
 */
interface Named {
  email?: string | undefined;
  user_id?: string | undefined;
  team_id?: string | undefined;
}

interface Sharing extends Named, Terms {
  confirmar_todo: boolean;
  confirmar_externas: boolean;
  /**
   * Null or left out means every outside tool the board uses, while an empty list means none. It
   * counts only if `confirmar_externas` is true.
   */
  herramientas?: readonly Herramienta[] | null | undefined;
}

/** Shares something with a person or a team, or changes how. Answers the person's row, none for a team. */
export async function share(
  { db, services, user, afterCommit }: Acting,
  thing: Thing,
  wanted: Sharing,
): Promise<Colaborador | undefined> {
  const asked = { db, userId: user.id };
  const reach = await reachOf(asked, thing);
  const receiver = await receiverOf(db, wanted);
  // A team asks for more than a person does: the user must manage the thing and own the team. For
  // a person, the user's `reach` goes along to `giveShare` instead.
  if ('team_id' in receiver) {
    await requireManager(asked, thing);
    await requireOwnTeam(db, user.id, receiver.team_id);
  } else if (receiver.user_id === user.id || receiver.user_id === thing.owner_id) {
    refuse(400, 'Esa cuenta ya lo tiene: es de quien lo comparte.');
  }
  // Has to come before `giveShare`: it takes an existing row as a sign of earlier agreement, and
  // the new row would pass for one.
  if (thing.recurso === 'board') await requireAgreed(db, thing.id, receiver, wanted);
  // Read before the share is written. Afterwards the receivers would be among those who had it
  // already, and `arrival` would send them no news of it.
  const before = await peopleWith(db, thing);
  await giveShare(db, thing, receiver, wanted, { userId: user.id, reach });

  if (thing.recurso === 'board') await tellOfGuests({ db, services, afterCommit }, thing.id);
  const people = await peopleOf(db, receiver);
  // Runs inside the transaction because it must see the new row. It only prepares the telling; the
  // function it returns counts attempts, which needs the database outside of a transaction, so it
  // waits for the commit.
  const told = await arrival(db, services, user, thing, people, before);
  afterCommit(() => services.background.run('sharing', told));
  if ('team_id' in receiver) return undefined;
  const which = { askedBy: user.id, userId: receiver.user_id };
  const [collaborator] = await collaborators(db, thing, which);
  return collaborator;
}

/** Whoever only changes an existing share agreed to what it shows when it was made. */
async function requireAgreed(
  db: Database,
  boardId: string,
  receiver: Receiver,
  { confirmar_todo: all, confirmar_externas, herramientas }: Sharing,
): Promise<void> {
  // A receiver has a single key, so the first entry gives both column and value: `{ team_id: 'x'
  // }` becomes `team_id` and `'x'`. The column name itself never enters the query; it only chooses
  // between two fixed fragments.
  const [column, id] = Object.entries(receiver)[0] ?? [];
  const before = await db.maybe(sql`
    select 1 from shares
    where board_id = ${boardId} and ${column === 'user_id' ? sql`user_id` : sql`team_id`} = ${id}`);
  if (before) return;
  const tools = confirmar_externas
    ? (herramientas ?? (await outsideOf(db, await boardOf(db, boardId))).herramientas)
    : [];
  await requireAccepted(db, boardId, { all, tools });
}

async function receiverOf(db: Database, { team_id, ...person }: Named): Promise<Receiver> {
  // An empty `team_id` counts as none, and the receiver is then looked up as a person.
  return team_id ? { team_id } : { user_id: await accountOf(db, person) };
}

/** The person whom somebody lets in, by their address or their id. */
export async function accountOf(
  db: Database,
  { email, user_id }: { email?: string | undefined; user_id?: string | undefined },
): Promise<string> {
  // Accounts that aren't confirmed get the same 404 as missing ones. With neither address nor id
  // the condition becomes `id = null`, which matches no row in SQL, so that ends in the 404 too.
  const account = await db.maybe<{ id: string }>(sql`
    select id from users
    where confirmed_at is not null and ${email ? sql`email = ${email}` : sql`id = ${user_id ?? null}`}`);
  if (account) return account.id;
  return refuse(404, 'No hay ninguna cuenta de Quorvanelle con ese email.', 'sin_cuenta');
}

async function requireOwnTeam(db: Database, userId: string, teamId: string): Promise<void> {
  const own = await db.maybe(
    sql`select 1 from teams where id = ${teamId} and owner_id = ${userId}`,
  );
  if (!own) refuse(403, 'Sólo podés compartir con un team tuyo.');
}

/** With or without what lies below the document, for all the people who have it directly. */
export async function setTree(
  { db, services, afterCommit }: Acting,
  thing: Thing,
  include: boolean,
): Promise<void> {
  // Rows that already have the wanted value are left out, so `returning` names only people for
  // whom something changes. Setting the same value twice tells nobody the second time. Shares with
  // teams stay as they are.
  const changed = await db.many<{ user_id: string }>(sql`
    update shares set include_tree = ${include}
    where ${isAbout(thing)} and recurso = 'document' and user_id is not null
      and include_tree <> ${include}
    returning user_id`);
  afterCommit(() =>
    tellChanged(
      services,
      changed.map(({ user_id }) => user_id),
    ),
  );
}

/** Takes a share away. Answers whether the thing still reaches that person through a team. */
export async function unshare(
  { db, services, user, afterCommit }: Acting,
  thing: Thing,
  { user_id = '', team_id }: Omit<Named, 'email'>,
): Promise<boolean> {
  const receiver: Receiver = team_id ? { team_id } : { user_id };
  // Standing and affected people are both read while the share still exists, so that they describe
  // the state before it is taken away.
  const isManager = await manages({ db, userId: user.id }, thing);
  const people = await withThoseLetIn(db, await peopleOf(db, receiver));
  const taken = await takeShare(db, thing, receiver, { userId: user.id, isManager });
  // Only somebody who neither manages the thing nor had a share to take is refused. For a manager,
  // taking away what is already gone passes quietly.
  if (!taken && !isManager) refuse(403, 'Eso lo decide quien te lo compartió.');
  if (thing.recurso === 'board') await tellOfGuests({ db, services, afterCommit }, thing.id);
  afterCommit(() => tellChanged(services, people));
  // For a team the answer is false without a query. For a person who had the thing both directly
  // and through a team, it is true: the direct share is gone, the team's still stands.
  return 'user_id' in receiver && (await comesByTeam(db, thing, receiver.user_id));
}

/** Takes everything back from a person that one gave them, and takes them out of one's teams and atlases. */
export async function revokeAll(
  { db, services, user, afterCommit }: Acting,
  userId: string,
): Promise<void> {
  const people = await withThoseLetIn(db, [userId]);
  // All three statements are bound to the user: shares they gave, links they made, teams they own.
  // What others gave the same person remains, and so may their access to the same things.
  await db.run(sql`delete from shares where user_id = ${userId} and shared_by = ${user.id}`);
  await db.run(sql`
    update knowledge_entities set ${noLink}
    where linked_user_id = ${userId} and linked_by = ${user.id}`);
  await db.run(sql`
    delete from team_members using teams
    where team_id = teams.id and owner_id = ${user.id} and user_id = ${userId}`);
  afterCommit(() => tellChanged(services, people));
}

/** Declines something, or gives it back. If it is shared again, it waits to be accepted again. */
export async function leave(
  { db, services, user, afterCommit }: Acting,
  thing: Thing,
): Promise<void> {
  // Checked first, because deleting one's own row wouldn't stop what arrives through a team.
  if (await comesByTeam(db, thing, user.id)) {
    refuse(409, 'Te llega por un team: para dejar de verlo, salí del team.', 'por_team');
  }
  // One condition serves both deletions, so `shares` and `share_places` must both have the columns
  // it names.
  const mine = sql`${isAbout(thing)} and user_id = ${user.id}`;
  const people = await withThoseLetIn(db, [user.id]);
  if (!(await db.run(sql`delete from shares where ${mine}`))) {
    refuse(404, 'Eso no está compartido con vos.');
  }
  // The place is what marks a thing as accepted. If it stayed behind, a later share would count as
  // accepted at once.
  await db.run(sql`delete from share_places where ${mine}`);
  afterCommit(() => tellChanged(services, people));
}

/** Tells somebody again of what still waits for their yes. Too often is refused, so this needs no transaction. */
export async function resend(
  services: Services,
  user: Person,
  {
    recurso,
    recurso_id,
    user_id,
  }: { recurso: Recurso | 'atlas'; recurso_id: string; user_id: string },
): Promise<void> {
  // Must not be a transaction, since `remind` counts attempts through the same `services`.
  const { db } = services;
  const asked = { db, userId: user.id };
  if (recurso === 'atlas') {
    // The id is compared as text, so one that isn't a number finds nothing instead of failing in a
    // cast. Whoever may write in the workspace can repeat the invitation, not just the person who
    // made the link.
    const person = await db.maybe<{ canonical_name: string; workspace_id: string }>(sql`
      select canonical_name, workspace_id from knowledge_entities
      where id::text = ${recurso_id} and linked_user_id = ${user_id} and link_status = 'pending'
        and deleted_at is null`);
    if (!person) return nothingWaits();
    await can('write', person.workspace_id)(asked);
    return remind(services, user, user_id, { recurso, name: person.canonical_name });
  }
  const thing = await thingOf(db, recurso, recurso_id);
  // `group by` matters although there is one person: without it the aggregate would answer one row
  // even when nothing waits, and the 404 below would never come. If two shares wait and one is the
  // user's, `is_mine` is true and no manager is required.
  const waiting = await db.maybe<{ is_mine: boolean }>(sql`
    select bool_or(shared_by = ${user.id}) as is_mine from item_access access
    where ${isAbout(thing)} and user_id = ${user_id} and not ${isPlaced}
    group by user_id`);
  if (!waiting) return nothingWaits();
  if (!waiting.is_mine) await requireManager(asked, thing);
  await remind(services, user, user_id, thing);
}

const nothingWaits = () => refuse(404, 'Esa invitación ya no está.');

/** Addresses that a person has to do with already, never those of strangers. */
export async function suggestions(db: Database, userId: string): Promise<string[]> {
  // `union` drops people found in several ways, and `id <>` removes the user, who turns up among
  // the members of their own workspaces. Having received something from somebody isn't enough to
  // see their address here.
  const people = await db.many<{ email: string }>(sql`
    select email from users where id <> ${userId} and id in (
      select user_id from shares where shared_by = ${userId}
      union
      select user_id from team_members join teams on teams.id = team_id where owner_id = ${userId}
      union
      select others.user_id from workspace_members mine
      join workspace_members others using (workspace_id) where mine.user_id = ${userId})
    order by email`);
  return people.map(({ email }) => email);
}
