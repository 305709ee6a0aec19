import {
  type EntitySuggestion,
  getEntitySuggestions,
  getMeetingEntities,
  getMeetings,
} from '../../backend/calls/recaps';
import type { Token } from '../../backend/calls/request';
import type { RowId } from '../../backend/events';
import type { List } from '../../backend/lists';
import type { Meeting, RecapEntity, RecapEntityLink } from '../../records/meeting';

/** Every recap of a workspace without its texts, with what it is about. */
export const RECAPS: List<Meeting> = {
  name: 'recaps',
  read: (workspaceId, token) => read(workspaceId, token),
  readSome: read,
  event: 'workspace:meetings:changed',
  kind: 'meeting',
};

/** Names that recaps say again and again, and that the atlas doesn't have. */
export const SUGGESTIONS: List<EntitySuggestion> = {
  name: 'entity suggestions',
  read: async (workspaceId, token) => (await getEntitySuggestions(workspaceId, token)).items,
  event: 'workspace:meetings:changed',
};

async function read(workspaceId: string, token: Token, ids?: readonly RowId[]) {
  const [recaps, links] = await Promise.all([
    getMeetings(workspaceId, { light: true, ids }, token),
    getMeetingEntities(workspaceId, token, ids).catch(() => ({ items: [] })),
  ]);
  return withEntities(recaps, links.items);
}

function withEntities(recaps: Meeting[], links: readonly RecapEntityLink[]): Meeting[] {
  const byRecap = new Map<number, RecapEntity[]>();
  for (const { meeting_id, id, type, name } of links) {
    const entity = { id, type, name };
    const known = byRecap.get(meeting_id);
    if (known) known.push(entity);
    else byRecap.set(meeting_id, [entity]);
  }
  return recaps.map((recap) => ({ ...recap, entities: byRecap.get(recap.id) ?? [] }));
}
