/** The shared state of what several people edit at once, beside its stored text. */
export type CollabState = {
  /** In base64; null when none is stored. */
  state: string | null;
  /** The stored text, then in `content`, changed after that state was saved. */
  stale: boolean;
  content: string | null;
};
