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
  /** The registered voice that it resembles most. */
  match?: {
    name: string;
    score: number;
    id: number;
    knowledge_entity_id: number | null;
  } | null;
  inferredName?: string | null;
};
