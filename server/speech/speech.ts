import type { SpeechState, Transcript } from '../../src/records/speech';

/** A piece of a recording, and what is known about it. */
export interface SpeechWindow {
  audio: Blob;
  /** Its code; without one it is found out. */
  language?: string | undefined;
  /** Into English. */
  translate: boolean;
  /** What was said before, which helps with names. */
  prompt?: string | undefined;
  /** Whether the time of each word is wanted, too. */
  words: boolean;
  signal: AbortSignal;
}

/** Turns speech into words: by itself, or through an outside service. */
export interface Speech {
  state(): Promise<SpeechState>;
  /** Begins to fetch what is missing. Nobody waits for it. */
  prepare(): void;
  transcribe(window: SpeechWindow): Promise<Transcript>;
  stop(): Promise<void>;
}
