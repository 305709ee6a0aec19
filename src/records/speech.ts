/** Whether speech can be turned into words right now. */
export type SpeechState =
  | { state: 'ready' }
  /** Nobody has recorded yet: the model comes with the first recording. */
  | { state: 'missing' }
  | { state: 'downloading'; percent: number }
  | { state: 'impossible'; reason: string };

/** What was said in a piece of sound. Times are seconds from its beginning. */
export interface Transcript {
  text: string;
  segments: TimedText[];
  /** Only where they were asked for. */
  words: TimedWord[];
  /** The code of the language that was heard, such as "es". */
  language: string | null;
}

export interface TimedText {
  start: number;
  end: number;
  text: string;
}

export interface TimedWord {
  start: number;
  end: number;
  word: string;
}
