import { z } from 'zod';
import { emailInput } from '../../auth/input';
import { assignments, sql } from '../../database/sql';
import { serverFunction } from '../../frame';
import { text } from '../../input';
import { refuse } from '../../refusal';
import { accountOf } from '../../sharing/acts';
import { tellChanged, welcome } from '../../sharing/notices';
import { membersOf, openTeam, ownsTeam, teamsFor } from '../../sharing/teams';

const nombre = text.pipe(z.string().trim().min(1, 'El team necesita un nombre.').max(80));
const descripcion = text.pipe(z.string().trim().max(1000));
const team = { team_id: z.uuid() };
const person = { email: emailInput.optional(), user_id: z.uuid().optional() };

/** Groups of people that somebody put together, to share with all of them at once. */
export const manageTeams = serverFunction({
  name: 'manage-teams',
  counts: (input) => ('email' in input && input.email ? 'accountLookup' : null),
  input: z.discriminatedUnion('action', [
    z.object({ action: z.literal('list') }),
    z.object({ action: z.enum(['open', 'delete', 'leave']), ...team }),
    z.object({ action: z.literal('create'), nombre, descripcion: descripcion.default('') }),
    z.object({
      action: z.literal('update'),
      ...team,
      nombre: nombre.optional(),
      descripcion: descripcion.optional(),
    }),
    z.object({
      action: z.literal('set_member'),
      ...team,
      ...person,
      permission: z.enum(['view', 'edit']).default('edit'),
    }),
    z.object({ action: z.literal('remove_member'), ...team, user_id: z.uuid() }),
  ]),
  right(input) {
    const isOwners = ['delete', 'update', 'set_member', 'remove_member'].includes(input.action);
    return 'team_id' in input && isOwners ? ownsTeam(input.team_id) : async () => '';
  },
  async run({ db, services, user, input, afterCommit }) {
    const changed = (ids: string[]) => afterCommit(() => tellChanged(services, ids));
    switch (input.action) {
      case 'list':
        return teamsFor(db, user.id);
      case 'open':
        return openTeam(db, user.id, input.team_id);
      case 'create': {
        const { id } = await db.one<{ id: string }>(sql`
          insert into teams (owner_id, nombre, descripcion)
          values (${user.id}, ${input.nombre}, ${input.descripcion}) returning id`);
        return { team: (await teamsFor(db, user.id)).mios.find((own) => own.id === id) };
      }
      case 'update': {
        const { nombre, descripcion } = input;
        if (nombre !== undefined || descripcion !== undefined) {
          const changes = assignments({ nombre, descripcion });
          await db.run(sql`update teams set ${changes} where id = ${input.team_id}`);
        }
        return { team: (await openTeam(db, user.id, input.team_id)).team };
      }
      case 'delete': {
        const members = await membersOf(db, user.id, input.team_id);
        await db.run(sql`delete from teams where id = ${input.team_id}`);
        return changed(members.map(({ user_id }) => user_id));
      }
      case 'leave':
      case 'remove_member': {
        const member = 'user_id' in input ? input.user_id : user.id;
        const gone = await db.run(
          sql`delete from team_members where team_id = ${input.team_id} and user_id = ${member}`,
        );
        if (!gone) refuse(404, 'Esa persona no está en el team.');
        return changed([member]);
      }
      case 'set_member': {
        const { permission } = input;
        const person = await accountOf(db, input);
        if (person === user.id) refuse(400, 'El team es tuyo: no hace falta que te sumes.');
        const { is_new } = await db.one<{ is_new: boolean }>(sql`
          insert into team_members (team_id, user_id, permission, invited_by)
          values (${input.team_id}, ${person}, ${permission}, ${user.id})
          on conflict (team_id, user_id) do update set permission = excluded.permission
          returning xmax = 0 as is_new`);
        const told = is_new && (await welcome(db, services, user, input.team_id, person));
        if (told) afterCommit(() => services.background.run('sharing', told));
        else changed([person]);
        const [miembro] = await membersOf(db, user.id, input.team_id, person);
        return { miembro };
      }
    }
  },
});
