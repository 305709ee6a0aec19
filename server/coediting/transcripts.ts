import type { Database } from '../database/database';
import type { Item } from './items';
import { followText, joinChanges } from './states';
import { changeState, outsideTexts, settleOutsideText, stateOf } from './store';

/**
 * Brings into a transcript what was written outside of its editors: it is plain text, so the server can.
 * Answers the change that those who have it open still have to hear.
 */
export function followOutsideTexts(db: Database, item: Item): Promise<Uint8Array | null> {
  return db.transaction(async (inside) => {
    await stateOf(inside, item);
    const changes: Uint8Array[] = [];
    for (const text of await outsideTexts(inside, item)) {
      await changeState(inside, item, (stored) => {
        if (!stored) return stored;
        const { state, change } = followText(stored, text);
        changes.push(change);
        return state;
      });
      await settleOutsideText(inside, item, text.id);
    }
    return changes.length > 0 ? joinChanges(changes) : null;
  });
}
