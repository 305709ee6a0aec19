import type { DiarizationOptions } from './options';
import type { SpeakerSpan } from './turns';

/** What the page tells the worker. Samples are mono at 16 kHz, and handed over. */
export type DiarizationRequest =
  | { type: 'preload' }
  | { type: 'run'; payload: { audio: Float32Array; opts?: DiarizationOptions } }
  | { type: 'live-init'; payload?: { opts?: DiarizationOptions } }
  /** `offset` is the second of the recording at which it begins. */
  | { type: 'live-chunk'; payload: { audio: Float32Array; offset?: number } }
  | { type: 'live-finish' };

interface Heard {
  /** How many people speak. */
  numSpeakers: number;
  /** The voice of each speaker, empty where a number isn't in use. */
  centroids: number[][];
  durationSec: number;
}

/** Who has spoken so far. */
export interface LiveMessage extends Heard {
  type: 'live';
  turns: SpeakerSpan[];
}

/** Who speaks when, one entry for each stretch of speech. */
export interface DiarizationResult extends Heard {
  segments: (SpeakerSpan & { confidence?: number | undefined })[];
}

export type DiarizationAnswer =
  | { type: 'stage'; stage: DiarizationStage; detail: string }
  | { type: 'ready' }
  | LiveMessage
  | ({ type: 'result' } & DiarizationResult)
  | { type: 'error'; message: string };

export type DiarizationStage = 'load' | 'segment' | 'embed' | 'cluster';

export type DiarizationWorkerMessage = DiarizationRequest | DiarizationAnswer;
