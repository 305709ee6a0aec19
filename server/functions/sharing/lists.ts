import { z } from 'zod';
import { serverFunction } from '../../frame';
import { inWorkspace } from '../../input';
import { can } from '../../rights';
import {
  atlasLinks,
  pendingOf,
  peopleSharedWith,
  seenTrees,
  sharedFrom,
} from '../../sharing/given';
import { receivedBy } from '../../sharing/received';
import { itemsInTrees, placedTrees } from '../../sharing/trees';

/** What others share with the caller, and what the caller lets others have. */
export const getShares = serverFunction({
  name: 'get-shares',
  method: 'GET',
  input: z.discriminatedUnion('action', [
    z.object({ action: z.enum(['with_me', 'people', 'pending', 'atlas', 'trees']) }),
    inWorkspace.extend({ action: z.enum(['workspace', 'tree', 'seen']) }),
  ]),
  right: (input) => ('workspace_id' in input ? can('read', input.workspace_id) : async () => ''),
  async run({ db, user, workspaceId, input: { action } }) {
    const here = { workspaceId, userId: user.id };
    switch (action) {
      case 'with_me':
        return receivedBy(db, user.id);
      case 'people':
        return peopleSharedWith(db, user.id);
      case 'pending':
        return pendingOf(db, user.id);
      case 'atlas':
        return atlasLinks(db, user.id);
      case 'workspace':
        return {
          documents: await sharedFrom(db, here, 'document'),
          meetings: await sharedFrom(db, here, 'meeting'),
        };
      case 'seen':
        return seenTrees(db, workspaceId);
      case 'trees':
        return {
          documents: await placedTrees(db, user.id, null),
          ...(await itemsInTrees(db, { userId: user.id, workspaceId: null })),
        };
      case 'tree':
        return itemsInTrees(db, here);
    }
  },
});
