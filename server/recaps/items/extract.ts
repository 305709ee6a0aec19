import { createHash } from 'node:crypto';
import { hasModel } from '../../ai/model';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import { announceChange } from '../../frame';
import type { Services } from '../../services';
import type { RecapMaterial } from '../material';
import { likelyNames } from './atlasNames';
import { foundByModel, type KnownBefore } from './byModel';
import { foundByRules } from './byRules';
import { storeFound } from './store';
import { titlesFound } from './titles';

/** Looks for what a recap left behind and stores it. May run as often as somebody likes. */
export async function extractLeftovers(
  services: Services,
  recap: RecapMaterial,
  signal: AbortSignal,
): Promise<void> {
  const { settings, db } = services;
  const isByModel = hasModel(settings);
  const found = isByModel
    ? await foundByModel(settings, recap, await knownBefore(db, recap), signal)
    : foundByRules(recap);
  const milestones = await db.transaction(async (inside) => {
    const made = await storeFound(inside, recap, found);
    await inside.run(sql`
      update meetings set searched_words = ${isByModel ? wordsOf(recap) : null} where id = ${recap.id}`);
    return made;
  });
  announceChange(services, recap.workspace_id, 'tasks', 'INSERT', milestones);
  // As an update, a page that has just saved the recap would take it for the echo of its own.
  announceChange(services, recap.workspace_id, 'meetings', 'INSERT', [recap.id]);
}

/** Whether a model has looked through these very words: a new summary adds nothing to them. */
export async function isSearched(db: Database, recap: RecapMaterial): Promise<boolean> {
  const same = await db.maybe(sql`
    select from meetings where id = ${recap.id} and searched_words = ${wordsOf(recap)}`);
  return same !== null;
}

const wordsOf = ({ spoken, notes }: RecapMaterial) =>
  createHash('sha256')
    .update(JSON.stringify([spoken, notes]))
    .digest('hex');

const knownBefore = async (db: Database, recap: RecapMaterial): Promise<KnownBefore> => ({
  titles: await titlesFound(db, recap.id),
  names: await likelyNames(db, recap),
});
