/** What several people can edit at once: a document, or the summary, notes or transcript of a recap. */
export type CoeditedType = 'document' | 'meeting' | 'meeting_usernotes' | 'meeting_transcription';

/** The shared state of what several people edit at once, beside its stored text. */
export type CollabState = {
  /** In base64; null when none is stored. */
  state: string | null;
  /** Something other than an editor wrote the text in `content`, which the state doesn't have yet. */
  stale: boolean;
  content: string | null;
  /** What that text was written over, and its number for whoever brings it into the state. */
  base?: string;
  outside?: number;
};

/** The answer to whoever wants to read the stored text into an empty state. */
export type SharedClaim =
  | { claimed: false }
  /** The text to begin with, and the number to give back with the state. */
  | { claimed: true; claim: number; content: string };

/** What a rich text and a transcript are called inside their shared states. */
export const SHARED_BLOCKS = 'document';
export const SHARED_TEXT = 'transcription';

/** The channel on which the editors of one item talk. */
export const channelOfItem = (type: CoeditedType, id: number | string) => `yjs-${type}-${id}`;

/**
 * The state that every rich text begins with, in base64: one empty paragraph. Were each editor to make
 * its own, two people who begin a text at once would each have a different root, and one would lose.
 */
export const FIRST_BLOCKS =
  'AQcBAAcBCGRvY3VtZW50AwpibG9ja0dyb3VwBwABAAMOYmxvY2tDb250YWluZXIHAAEBAwlwYXJhZ3JhcGgoAAECD2JhY2tn' +
  'cm91bmRDb2xvcgF3B2RlZmF1bHQoAAECDXRleHRBbGlnbm1lbnQBdwRsZWZ0KAABAgl0ZXh0Q29sb3IBdwdkZWZhdWx0KAAB' +
  'AQJpZAF3DmluaXRpYWxCbG9ja0lkAA==';

/** Where two texts differ: `removed` signs of the old one at `at` became `inserted`. */
export interface TextChange {
  at: number;
  removed: number;
  inserted: string;
}

/** The one stretch in which a text changed. It never begins or ends inside a sign of two halves. */
export function changeOfText(before: string, after: string): TextChange {
  const shorter = Math.min(before.length, after.length);
  let at = 0;
  while (at < shorter && before[at] === after[at]) at++;
  if (isHigh(before, at - 1)) at--;
  let end = 0;
  while (end < shorter - at && before.at(-1 - end) === after.at(-1 - end)) end++;
  if (end > 0 && isLow(before, before.length - end)) end--;
  return {
    at,
    removed: before.length - at - end,
    inserted: after.slice(at, after.length - end),
  };
}

const isHigh = (text: string, index: number) => /[\ud800-\udbff]/.test(text[index] ?? '');
const isLow = (text: string, index: number) => /[\udc00-\udfff]/.test(text[index] ?? '');
