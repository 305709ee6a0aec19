/** How speech is found and voices are told apart. */
export const DEFAULTS = {
  /** Seconds of the shortest stretch of speech that counts. */
  minSegSec: 0.6,
  /** Seconds of speech from which a voice is reliable. */
  minClusterSec: 1.2,
  /** Voices heard apart within one pass are one person's all the same if they are this similar. */
  cannotMaxSim: 0.5,
  maxSpeakers: 6,
  /** How clearly two groups stand apart, so that they are two people. */
  silMin: 0.1,
  /** What each speaker beyond two has to bring. */
  extraPenalty: 0.04,
  /** Groups this similar are one person. */
  mergeSim: 0.9,
  /** Goes over the speakers again in the order of time. */
  vbx: false,
  /** What a change of speaker costs there. */
  switchPenalty: 0.12,
};

export type Settings = typeof DEFAULTS;
export type DiarizationOptions = Partial<Settings>;
