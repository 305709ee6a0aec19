import { namesakesOf, separateNamesakes } from '../atlas/namesakes';
import { serverFunction } from '../frame';
import { inWorkspace, itemId } from '../input';
import { can } from '../rights';

/** The entities that also exist in other workspaces of the person who asks. */
export const getNamesakes = serverFunction({
  name: 'get-entity-namesakes',
  method: 'GET',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, user, workspaceId }) => namesakesOf(db, workspaceId, user.id),
});

/** Says that two of one name aren't the same: that is a person's own view, and changes nobody's atlas. */
export const separate = serverFunction({
  name: 'separate-entity-namesakes',
  input: inWorkspace.extend({ entity_id: itemId, other_id: itemId }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, user, workspaceId, input: { entity_id, other_id } }) {
    await separateNamesakes(db, { workspaceId, userId: user.id }, entity_id, other_id);
    return { separadas: true };
  },
});
