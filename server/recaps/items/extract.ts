import { hasModel } from '../../ai/model';
import { announceChange } from '../../frame';
import type { Services } from '../../services';
import type { RecapMaterial } from '../material';
import { foundByModel } from './byModel';
import { foundByRules } from './byRules';
import { storeFound } from './store';

/** Looks for what a recap left behind and stores it. May run as often as somebody likes. */
export async function extractLeftovers(
  services: Services,
  recap: RecapMaterial,
  signal: AbortSignal,
): Promise<void> {
  const { settings, db } = services;
  const found = hasModel(settings)
    ? await foundByModel(settings, recap, signal)
    : foundByRules(recap);
  const milestones = await db.transaction((inside) => storeFound(inside, recap, found));
  announceChange(services, recap.workspace_id, 'tasks', 'INSERT', milestones);
  // As an update, a page that has just saved the recap would take it for the echo of its own.
  announceChange(services, recap.workspace_id, 'meetings', 'INSERT', [recap.id]);
}
