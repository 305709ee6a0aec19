import { isRefusal } from '../caller';
import { sendAgain, TooOld } from '../sendAgain';
import { isTextOpen, leftTexts, makersOfLeft, openTypedText } from './open';
import { keepShared, type Merge, type Save } from './typedText';

/** A text that no screen has open: what the server has of it, and how it is saved. */
interface ClosedText {
  stored: string;
  save: Save<string>;
  merge: Merge<string>;
}

/** Saves what an earlier page left of it, united with what the server has by now. */
export async function saveClosedText(key: string, { stored, save, merge }: ClosedText) {
  if (isTextOpen(key)) return;
  const typed = openTypedText(key, stored, merge === keepShared ? ifNobodyWroteSince : merge);
  typed.saveWith(save, 0);
  await typed.flush();
}

/** Nobody shows the shared text: what is stored may be behind it. */
const ifNobodyWroteSince: Merge<string> = (_mine, _base, theirs) => theirs;

/** Those who know how to save texts, by the first word of their keys. */
export type TextOwners = Record<
  string,
  () => Promise<{ saveLeftText: (key: string) => Promise<void> }>
>;

/**
 * Saves what earlier pages left on this device, whether or not somebody opens it again. Answers whether
 * that has to be tried once more.
 */
export async function saveLeftTexts(owners: TextOwners): Promise<boolean> {
  let isAnyLeft = false;
  const fails = (error: unknown) => {
    // What is gone, or may not be written any more, stays for whoever opens it again.
    isAnyLeft ||= !isRefusal(error) && !(error instanceof TooOld);
  };
  for (const maker of await makersOfLeft()) await sendAgain(maker).catch(fails);
  for (const key of await leftTexts()) {
    if (isTextOpen(key)) continue;
    const owner = owners[key.split(/[_-]/, 1)[0] ?? ''];
    try {
      await (await owner?.())?.saveLeftText(key);
    } catch (error) {
      fails(error);
    }
  }
  return isAnyLeft;
}
