import { eventBus } from '../events';
import { onWindowEvent } from '../windowEvents';
import type { List } from './rows';

type Told = Pick<List<unknown>, 'name' | 'event' | 'kind'>;

/** By a list's name, when something was last said to have changed, by owner; without one it was about all. */
const told = new Map<string, Map<string, number>>();

/**
 * When a list was last said to have changed, whoever showed it then. A section that isn't on the screen hears
 * nothing: what it had read by then is old when it comes back.
 */
export function lastTold(list: Told, owner: string): number {
  const times = told.get(list.name) ?? listen(list);
  return Math.max(times.get(owner) ?? 0, times.get('') ?? 0);
}

function listen({ name, event, kind }: Told): Map<string, number> {
  const times = new Map<string, number>();
  told.set(name, times);
  const note = (workspaceId = '') => times.set(workspaceId, Date.now());
  if (event) eventBus.on(event, ({ workspaceId }) => note(workspaceId));
  if (kind) {
    onWindowEvent('qv:data-changed', ({ kinds, workspaceId, fromFeed }) => {
      if (kinds.includes(kind) && !fromFeed) note(workspaceId);
    });
  }
  return times;
}
