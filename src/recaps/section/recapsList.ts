import { type EntitySuggestion, getEntitySuggestions } from '../../backend/calls/recaps';
import type { List } from '../../backend/lists';

/** Names that recaps say again and again, and that the atlas doesn't have. */
export const SUGGESTIONS: List<EntitySuggestion> = {
  name: 'entity suggestions',
  read: async (workspaceId, token) => (await getEntitySuggestions(workspaceId, token)).items,
  event: 'workspace:meetings:changed',
};
