import { z } from 'zod';
import { RECURSOS } from '../../../src/records/sharing';
import { HERRAMIENTAS } from '../../../src/records/taskReadOnly';
import { emailInput } from '../../auth/input';
import { serverFunction, topLevel } from '../../frame';
import { folderId, inWorkspace } from '../../input';
import { can } from '../../rights';
import { leave, resend, revokeAll, setTree, share, suggestions, unshare } from '../../sharing/acts';
import { announcePlaced, place } from '../../sharing/places';
import { collaborators, teamsOf } from '../../sharing/shares';
import { reachOf, requireManager } from '../../sharing/standing';
import { thingOf } from '../../sharing/things';

const thingId = z.union([z.string(), z.number().transform(String)]);
const thing = { recurso: z.enum(RECURSOS), recurso_id: thingId };
const person = { user_id: z.uuid() };
const receiver = { user_id: z.uuid().optional(), team_id: z.uuid().optional() };

/** Who has a document, recap or board besides the members of its workspace. */
export const manageShares = serverFunction({
  name: 'manage-shares',
  counts: (input) => ('email' in input && input.email ? 'accountLookup' : null),
  // A reminder is counted whether or not it may leave; everything else is done whole or not at all.
  transaction: false,
  input: z.discriminatedUnion('action', [
    z.object({ action: z.enum(['people', 'teams', 'leave']), ...thing }),
    z.object({
      action: z.literal('share'),
      ...thing,
      ...receiver,
      email: emailInput.optional(),
      permission: z.enum(['view', 'edit']).optional(),
      include_tree: z.boolean().optional(),
      confirmar_todo: z.boolean().default(false),
      confirmar_externas: z.boolean().default(false),
      herramientas: z.array(z.enum(HERRAMIENTAS)).nullish(),
    }),
    z.object({ action: z.literal('set_tree'), ...thing, include_tree: z.boolean() }),
    z.object({ action: z.literal('unshare'), ...thing, ...receiver }),
    z.object({ action: z.literal('revoke_all'), ...person }),
    inWorkspace.extend({
      action: z.literal('place'),
      ...thing,
      parent_document_id: folderId.default(null),
      order: z.number().default(0),
    }),
    z.object({
      action: z.literal('resend'),
      recurso: z.enum([...RECURSOS, 'atlas']),
      recurso_id: thingId,
      ...person,
    }),
    z.object({ action: z.literal('suggest') }),
  ]),
  async run({ db: outside, services, user, input, afterCommit }) {
    if (input.action === 'resend') return resend(services, user, input);
    return outside.transaction(async (db) => {
      const asked = { db, userId: user.id };
      const acting = { db, services, user, afterCommit };
      switch (input.action) {
        case 'suggest':
          return topLevel({ items: await suggestions(db, user.id) });
        case 'revoke_all':
          return revokeAll(acting, input.user_id);
      }
      const about = await thingOf(db, input.recurso, input.recurso_id);
      switch (input.action) {
        case 'people':
          await reachOf(asked, about);
          return topLevel({ items: await collaborators(db, about, { askedBy: user.id }) });
        case 'teams':
          await requireManager(asked, about);
          return topLevel({ items: await teamsOf(db, about, user.id) });
        case 'share':
          return topLevel({ collaborator: await share(acting, about, input) });
        case 'set_tree':
          await requireManager(asked, about);
          return setTree(acting, about, input.include_tree);
        case 'unshare':
          return topLevel({ sigue_por_team: await unshare(acting, about, input) });
        case 'leave':
          return leave(acting, about);
        case 'place': {
          const workspaceId = await can('read', input.workspace_id)(asked);
          await place(db, user.id, about, { ...input, workspaceId });
          afterCommit(() => announcePlaced(services, about, workspaceId));
        }
      }
    });
  },
});
