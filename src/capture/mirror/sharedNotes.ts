import { mergeContents } from '../../records/mergeContents';

const QUIET_MS = 250;

/** The notes on their way to the other pages, and what they grew from. */
export interface ToldNotes {
  text: string;
  before: string;
}

interface SharedNotesOptions {
  /** As this page has them. */
  own(): string;
  /** Whether this page records: then it tells what became of words from two pages. */
  isSource(): boolean;
  canTell(): boolean;
  /** Answers whether they were taken. */
  tell(notes: ToldNotes): Promise<boolean>;
}

/** The notes that all pages of a person write. What two wrote without hearing each other is united. */
export function createSharedNotes({ own, isSource, canTell, tell }: SharedNotesOptions) {
  /** As the other pages have them, too. */
  let shared = '';
  let unsaid: string | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  /** What can't be told now is told to whoever comes, or comes back. */
  function sayNow(text = unsaid): void {
    if (text === null || !canTell()) return;
    const before = shared;
    shared = text;
    unsaid = null;
    void tell({ text, before })
      .catch(() => false)
      .then((isTaken) => {
        if (isTaken || shared !== text) return;
        shared = before;
        unsaid ??= text;
      });
  }

  function say(text: string): void {
    clearTimeout(timer);
    unsaid = text;
    timer = setTimeout(() => sayNow(), QUIET_MS);
  }

  function reset(): void {
    clearTimeout(timer);
    unsaid = null;
    shared = '';
  }

  return {
    say,
    sayNow,
    reset,
    /** Answers the notes with what was written here meanwhile. */
    hear({ text, before = shared }: Partial<ToldNotes> & { text: string }): string {
      const isNewer = isSource() ? own() !== before : unsaid !== null;
      const notes = isNewer ? mergeContents(own(), before, text) : text;
      shared = text;
      clearTimeout(timer);
      unsaid = null;
      if (notes !== text) say(notes);
      return notes;
    },
  };
}
