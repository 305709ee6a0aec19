import { getMeetingEntities, getMeetings } from '../../backend/calls/recaps';
import type { List } from '../../backend/lists';
import type { Meeting, RecapEntity, RecapEntityLink } from '../../records/meeting';

/** Every recap of a workspace without its texts, with what it is about. */
export const RECAPS: List<Meeting> = {
  name: 'recaps',
  async read(workspaceId, token) {
    const [recaps, links] = await Promise.all([
      getMeetings(workspaceId, { light: true }, token),
      getMeetingEntities(workspaceId, token).catch(() => ({ items: [] })),
    ]);
    return withEntities(recaps, links.items);
  },
  event: 'workspace:meetings:changed',
  kind: 'meeting',
};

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
