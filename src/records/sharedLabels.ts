import * as Y from 'yjs';
import { fromBase64, toBase64 } from '../platform/base64';
import { rewrite } from './sharedTranscript';

/** A text on a board. */
interface Label {
  originalText?: string;
  customData?: Record<string, unknown>;
}

const wordsIn = (shared: Y.Doc) => shared.getText('words');

/** Where it is kept: what was written into a text, and by which page, in base64. */
const stateOf = ({ customData }: Label): string | null => {
  const state = customData?.qvWords;
  return typeof state === 'string' ? state : null;
};

/** The words of one text on a board, which several people may change at once, or far from each other. */
export class SharedLabel {
  private readonly shared = new Y.Doc();

  /** As the text was before somebody wrote in it here. */
  constructor(label: Label) {
    this.take(label);
  }

  get words(): string {
    return wordsIn(this.shared).toString();
  }

  write(words: string) {
    if (words !== this.words) rewrite(wordsIn(this.shared), words);
  }

  take(label: Label) {
    const state = stateOf(label);
    Y.applyUpdate(this.shared, state ? fromBase64(state) : beginningWith(label.originalText ?? ''));
  }

  get customData() {
    return { qvWords: toBase64(Y.encodeStateAsUpdate(this.shared)) };
  }
}

/** Pairs of pieces that are brought into their order while nobody waits for it. */
const MOST_PAIRS = 8_000_000;

/** What may still be united of a board's texts, of which others may have made anything. */
export const effortFor = () => ({ pairs: MOST_PAIRS });

/** Each stretch that somebody wrote at once; a short text has few in any case. */
function piecesOf(label: Label): number {
  const state = stateOf(label) ?? '';
  return state.length < 1000 ? 1 : Y.decodeUpdate(fromBase64(state)).structs.length;
}

/**
 * What two pages have of one text: all else is as in the newer one, the words are those of both. Where that would take
 * too long the newer ones stand alone.
 */
export function withWordsOf<E extends object>(
  newer: E & Label,
  older: E & Label,
  left = effortFor(),
): E {
  if (stateOf(newer) === stateOf(older)) return newer;
  try {
    left.pairs -= (piecesOf(newer) + piecesOf(older)) ** 2;
    if (left.pairs < 0) return newer;
    const both = new SharedLabel(newer);
    if (both.words !== newer.originalText) return newer;
    both.take(older);
    if (both.words === newer.originalText) return newer;
    const customData = { ...newer.customData, ...both.customData };
    return { ...newer, originalText: both.words, text: both.words, customData };
  } catch {
    return newer;
  }
}

/** Whoever begins with the same words begins the same way, and what they add to them can be united. */
function beginningWith(words: string): Uint8Array {
  const first = new Y.Doc();
  first.clientID = numberOf(words);
  wordsIn(first).insert(0, words);
  return Y.encodeStateAsUpdate(first);
}

/** The same for the same words, and hardly ever for others. */
function numberOf(words: string): number {
  let number = 0;
  for (const sign of words) number = (Math.imul(number, 31) + (sign.codePointAt(0) ?? 0)) >>> 0;
  return number;
}
