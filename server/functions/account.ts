/*
 * Reports an account's flags and deletes accounts. A deletion first confirms the password, then
 * does all its database work in one transaction: it notes who is affected, settles the workspaces,
 * removes the user and records the departure. The people noted are told only after that. The order
 * matters, because both the list of people and the fate of the workspaces are read from membership
 * rows of the person leaving.
 */
import { z } from 'zod';
import { isAdministrator } from '../auth/administrators';
import { passwordInput } from '../auth/input';
import { confirmPassword, hasPassword } from '../auth/ownership';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { refuse } from '../refusal';
import { tellChanged } from '../sharing/notices';
import { peopleIn, withThoseLetIn } from '../sharing/shares';
import { handOn } from '../storage/moved';

export const accountFlags = serverFunction({
  name: 'account-flags',
  method: 'GET',
  input: z.object({}),
  async run({ db, services, user }) {
    const { earlyUsers, deployment } = services.settings;
    const account = await db.one<{ beta_tester: boolean }>(
      sql`select beta_tester from users where id = ${user.id}`,
    );
    const beta_tester = account.beta_tester || earlyUsers.includes(user.email);
    // Early users may be named by address or by id, and blank entries do not count as naming
    // anybody. With both lists empty this is false, so ve_inicio becomes true for everyone.
    const areNamed = [earlyUsers, deployment.earlyUserIds].flat().some(Boolean);
    return {
      is_admin: isAdministrator(services, user),
      beta_tester,
      ve_inicio: beta_tester || !areNamed,
    };
  },
});

/** Deletes the person with everything that is theirs alone. */
export const deleteAccount = serverFunction({
  name: 'delete-account',
  transaction: false,
  input: z.object({
    confirmation: z.literal('ELIMINAR'),
    password: passwordInput.nullish(),
    reason: z.string().max(100).nullish(),
    details: z.string().max(1000).nullish(),
    platform: z.string().max(50).nullish(),
  }),
  async run({ db, services, user, input }) {
    // An account without a password skips this check altogether, whatever was sent.
    if (await hasPassword(db, user.id)) {
      if (!input.password) refuse(403, 'PASSWORD_REQUIRED', 'PASSWORD_REQUIRED');
      else await confirmPassword(db, user, input.password);
    }
    // The function opens its own transaction so that the notices can wait until it has ended. If
    // any step throws, everything is undone and nobody is told.
    const people = await db.transaction(async (inside) => {
      // Has to come first: once the memberships and the user are gone, there is no way left to
      // find these people.
      const losing = await peopleWithSomethingOf(inside, user.id);
      await leaveWorkspaces(inside, user.id);
      await inside.run(sql`delete from users where id = ${user.id}`);
      // Keeps the reason given, with nothing in the row that says who left.
      await inside.run(sql`
        insert into departures (reason, details, platform)
        values (${input.reason}, ${input.details}, ${input.platform})`);
      return losing;
    });
    tellChanged(services, people);
  },
});

/** Whoever shares a workspace with a person, or was let in to something by them or where they are. */
async function peopleWithSomethingOf(db: Database, userId: string): Promise<string[]> {
  const workspaces = await db.many<{ workspace_id: string }>(
    sql`select workspace_id from workspace_members where user_id = ${userId}`,
  );
  const ids = workspaces.map(({ workspace_id }) => workspace_id);
  return withThoseLetIn(db, [userId, ...(await peopleIn(db, ids))]);
}

/** What others share stays with them, and the oldest of them becomes its owner; what nobody shares goes. */
async function leaveWorkspaces(db: Database, userId: string): Promise<void> {
  // Of two who leave at once, the second one has to see that nobody is left.
  await db.run(sql`
    select id from workspaces
    where id in (select workspace_id from workspace_members where user_id = ${userId})
    order by id for update`);
  // Applies only where the person leaving is an owner. For each workspace, distinct on keeps the
  // first candidate: another owner if there is one, for whom nothing changes, otherwise whoever
  // joined earliest, with user_id to settle ties. A viewer who joined on day one therefore comes
  // before an editor from day two.
  await db.run(sql`
    update workspace_members set role = 'owner'
    where (workspace_id, user_id) in (
      select distinct on (others.workspace_id) others.workspace_id, others.user_id
      from workspace_members mine
      join workspace_members others
        on others.workspace_id = mine.workspace_id and others.user_id <> mine.user_id
      where mine.user_id = ${userId} and mine.role = 'owner'
      order by others.workspace_id, others.role = 'owner' desc, others.joined_at, others.user_id)`);
  // Finds the workspaces in which the person is the only member. With none, the list is empty and
  // the delete below matches nothing.
  const own = await db.many<{ id: string }>(sql`
    select id from workspaces
    where id in (select workspace_id from workspace_members where user_id = ${userId})
      and not exists (
        select 1 from workspace_members
        where workspace_id = workspaces.id and user_id <> ${userId})`);
  const gone = own.map(({ id }) => id);
  // Comes before the delete, while the workspaces and their contents can still be read.
  await handOn(db, gone);
  await db.run(sql`delete from workspaces where id = any(${gone})`);
}
