/** The voice of a person of the atlas. */
export type Voiceprint = {
  id: number;
  workspace_id: string;
  /** Only voices with a person are compared with. */
  knowledge_entity_id: number | null;
  label: string;
  embedding: number[];
  weight: number;
};

/** The user's own voice, an average over sentences read aloud. */
export type VoiceFingerprint = {
  /** Where it was recorded. */
  aparato: 'telefono' | 'escritorio';
  embedding: number[];
  /** Vectors of different models can't be compared. */
  modelo: string;
  idioma: string;
  frases: number;
  version: string;
  updated_at?: string;
};

/** One speaker found in a recap. */
export type SpeakerCentroid = {
  speaker: number;
  centroid: number[];
  /** The registered voice that it resembles most, or whom somebody said it is. */
  match?: {
    name: string;
    score: number;
    id: number | null;
    knowledge_entity_id: number | null;
  } | null;
  inferredName?: string | null;
  /** It is the voice of whoever recorded. */
  yo?: boolean;
};

/** A voice as its direction alone: only those can be compared. */
export function normalizarVector(vector: readonly number[]): number[] {
  const length = Math.hypot(...vector) || 1;
  return vector.map((value) => value / length);
}

/** How alike two voices are, up to 1. */
export function productoPunto(a: ArrayLike<number>, b: ArrayLike<number>): number {
  const shorter = Math.min(a.length, b.length);
  let sum = 0;
  for (let index = 0; index < shorter; index++) sum += (a[index] ?? 0) * (b[index] ?? 0);
  return sum;
}

/** Whether a piece of a transcript was said by the user. Pieces without text have none. */
export type VoiceMark = {
  /** When the piece begins, in seconds since the recording started. */
  t: number;
  /** Null where that can't be told. */
  yo: boolean | null;
  /** How much it resembles the user's voice, and the voice itself; absent where it is too short. */
  parecido?: number;
  v?: number[];
};

/** How transcripts call whoever recorded them. */
export const YO = 'Yo';

/** Named by a letter until somebody says who it is. */
export const nombreDeHablante = (
  speaker: number,
  names?: Readonly<Record<number, string>> | null,
): string => names?.[speaker] || `Speaker ${String.fromCharCode(65 + speaker)}`;

export const etiquetaDeHablante = ({ speaker, yo }: Pick<SpeakerCentroid, 'speaker' | 'yo'>) =>
  yo ? YO : nombreDeHablante(speaker);
