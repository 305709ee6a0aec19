import { isRefusal } from '../../backend/caller';
import { documentYjsSave } from '../../backend/calls/documents';
import { storedUser } from '../../backend/tokens';
import { toBase64 } from '../../platform/base64';
import type { CoeditedType } from '../../records/coediting';
import { allChanges, forgetChanges, type StoredChange, withoutOthers } from './storedChanges';

const AGAIN_AFTER = 15_000;

let timer: ReturnType<typeof setTimeout> | undefined;

/**
 * Hands over what closed texts left in this browser, so that the others needn't wait until they are opened
 * here again. Tries until everything is taken.
 */
export async function sendLeftChanges(): Promise<void> {
  clearTimeout(timer);
  const mine = ownTexts();
  const all = await leftHere();
  const left = await withoutOthers(all);
  // Those of a page that is still there may be left by then.
  let isAnyLeft = left.length < all.length;
  for (const text of new Set(left.map((change) => change.text))) {
    const changes = left.filter((change) => change.text === text);
    const [type = '', id = ''] = text.slice(mine.length).split('-');
    try {
      await handOver({ entityType: type as CoeditedType, entityId: id }, changes);
    } catch (error) {
      // Whoever may not write there any more, or a text that is gone, isn't asked about again and again.
      isAnyLeft ||= !isRefusal(error);
    }
  }
  if (isAnyLeft) timer = setTimeout(sendLeftChanges, AGAIN_AFTER);
}

/** Gives the backend what was left of one text. It unites the two, and does nothing where it has got them already. */
export async function handOver(
  { entityType, entityId }: { entityType: CoeditedType; entityId: number | string },
  changes: readonly StoredChange[],
): Promise<void> {
  const { mergeUpdates } = await import('yjs');
  const written = mergeUpdates(changes.map(({ bytes }) => bytes));
  await documentYjsSave(entityId, toBase64(written), null, entityType);
  await forgetChanges(changes.map(({ key }) => key));
}

/** Whether this browser has changes of the person that the backend doesn't have yet. */
export const isAnyChangeLeft = async (): Promise<boolean> => (await leftHere()).length > 0;

const ownTexts = () => `${storedUser()?.id}/`;

const leftHere = async () =>
  (await allChanges().catch(() => [])).filter(({ text }) => text.startsWith(ownTexts()));
