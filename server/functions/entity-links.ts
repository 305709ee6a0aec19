import { z } from 'zod';
import { accept, decline, invite, isInvited, pendingFor, unlink } from '../atlas/links';
import { sql } from '../database/sql';
import { serverFunction, topLevel } from '../frame';
import { inWorkspace, itemId } from '../input';
import { can } from '../rights';
import { linkInvitation, tellChanged } from '../sharing/notices';
import { workspacesOf } from './workspaces';

const email = z.string().trim().toLowerCase().pipe(z.email('Ingresá un email válido.'));
const person = inWorkspace.extend({ entity_id: itemId });

/** Ties people of the atlas to accounts: whoever accepts gets what is filed under that person. */
export const linkEntityUser = serverFunction({
  name: 'link-entity-user',
  counts: (input) => ('email' in input && input.email ? 'accountLookup' : null),
  input: z.discriminatedUnion('action', [
    z.object({ action: z.literal('resolve'), email }),
    person.extend({
      action: z.literal('invite'),
      email,
      permission: z.enum(['view', 'edit']).default('edit'),
    }),
    person.extend({ action: z.literal('unlink') }),
    person.extend({ action: z.literal('accept'), workspace_id: z.string().nullish() }),
    person.extend({ action: z.literal('decline'), workspace_id: z.string().nullish() }),
    z.object({ action: z.literal('pending_for_me') }),
    inWorkspace.extend({ action: z.literal('list_workspace_links') }),
  ]),
  right(input) {
    switch (input.action) {
      case 'invite':
      case 'unlink':
        return can('write', input.workspace_id);
      case 'list_workspace_links':
        return can('read', input.workspace_id);
      case 'accept':
      case 'decline':
        return isInvited(input.entity_id);
      default:
        return async () => '';
    }
  },
  async run({ db, services, user, workspaceId, input, announce, afterCommit }) {
    const acting = { workspaceId, userId: user.id };
    switch (input.action) {
      case 'resolve': {
        const found = await db.maybe<{ email: string; name: string | null }>(sql`
          select email, full_name as name from users left join profiles on user_id = users.id
          where email = ${input.email} and confirmed_at is not null`);
        return topLevel({ found: found !== null, ...found });
      }
      case 'invite': {
        const { person: named, link } = await invite(db, acting, input.entity_id, input);
        const { linked_user_id: invited, link_status } = link;
        if (invited && link_status === 'pending') {
          const told = await linkInvitation(db, services, user, invited, named.canonical_name);
          afterCommit(() => services.background.run('sharing', told));
        }
        announce('knowledge_entities', 'UPDATE', [input.entity_id]);
        return topLevel({ ...link });
      }
      case 'unlink': {
        const guest = await unlink(db, acting, input.entity_id);
        if (guest) afterCommit(() => tellChanged(services, [guest]));
        break;
      }
      case 'accept': {
        const target = input.workspace_id ?? (await workspacesOf(db, user.id))[0]?.id ?? '';
        await accept(
          db,
          user.id,
          input.entity_id,
          await can('read', target)({ db, userId: user.id }),
        );
        break;
      }
      case 'decline':
        await decline(db, user.id, input.entity_id);
        break;
      case 'pending_for_me':
        return topLevel({ items: await pendingFor(db, user.id) });
      case 'list_workspace_links':
        return topLevel({
          items: await db.many(sql`
            select id, canonical_name, linked_email, link_status, link_permission
            from knowledge_entities
            where workspace_id = ${workspaceId} and linked_email is not null and deleted_at is null
            order by name_key`),
        });
    }
    announce('knowledge_entities', 'UPDATE', [input.entity_id]);
    return topLevel({});
  },
});
