/** What several people can edit at once: a document, or the summary, notes or transcript of a recap. */
export type CoeditedType = 'document' | 'meeting' | 'meeting_usernotes' | 'meeting_transcription';

/** The shared state of what several people edit at once, beside its stored text. */
export type CollabState = {
  /** In base64; null when none is stored. */
  state: string | null;
  /** Something other than an editor wrote the text in `content`, which the state doesn't have yet. */
  stale: boolean;
  content: string | null;
  /** Who asks may only read. */
  read_only?: boolean;
  /** What that text was written over, and its number for whoever brings it into the state. */
  base?: string;
  outside?: number;
};

/** The answer to whoever wants to read the stored text into an empty state. */
export type SharedClaim =
  | { claimed: false }
  /** The text to begin with, and the number to give back with the state. */
  | { claimed: true; claim: number; content: string };

/** Marks a change that the backend has already. */
export const PERSIST = 'persist';

/** Stands for what is no text: a chip, a formula, a line break. */
export const NO_TEXT = '\0';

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
  'AQgBAAcBCGRvY3VtZW50AwpibG9ja0dyb3VwBwABAAMOYmxvY2tDb250YWluZXIHAAEBAwlwYXJhZ3JhcGgHAAECBigAAQIP' +
  'YmFja2dyb3VuZENvbG9yAXcHZGVmYXVsdCgAAQINdGV4dEFsaWdubWVudAF3BGxlZnQoAAECCXRleHRDb2xvcgF3B2RlZmF1' +
  'bHQoAAEBAmlkAXcOaW5pdGlhbEJsb2NrSWQA';
