/** What several people can edit at once: a document, or the summary, notes or transcript of a recap. */
export type CoeditedType = 'document' | 'meeting' | 'meeting_usernotes' | 'meeting_transcription';

/** The shared state of what several people edit at once, beside its stored text. */
export type CollabState = {
  /** In base64; null when none is stored. */
  state: string | null;
  /** The stored text, then in `content`, changed after that state was saved. */
  stale: boolean;
  content: string | null;
};
