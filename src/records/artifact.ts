/** The kinds of content that an artifact can have. */
export const ARTIFACT_TYPES = ['html', 'svg', 'markdown', 'codigo'] as const;

/** The assistants that artifacts come from. */
export const ARTIFACT_ORIGINS = ['claude', 'chatgpt', 'gemini', 'desconocido'] as const;

/** A page or file that came out of a chat with an outside assistant, and keeps its versions. */
export type Artifact = {
  id: number;
  workspace_id: string;
  name: string;
  /** The kind of content. */
  tipo: string;
  /** The assistant that it came from. */
  origen: string;
  version_actual: number;
  /** The document that it lies in. */
  document_id: number | null;
  /** The conversation outside. */
  externo_url?: string | null;
  /** New versions are taken from that conversation by themselves. */
  externo_seguir?: boolean;
  created_at: string;
  updated_at: string;
};

export type ArtifactVersion = {
  n: number;
  /** Stored, and read through a signed address. */
  url: string;
  created_at: string;
  file_size: number;
  nota: string;
};

export type ArtifactDetail = {
  artifact: Artifact;
  versiones: ArtifactVersion[];
  share: { slug: string | null; is_public: boolean; include_tree: boolean };
};

/** One whose number is gone shows the newest. */
export const shownVersion = ({
  artifact,
  versiones,
}: Pick<ArtifactDetail, 'artifact' | 'versiones'>) =>
  versiones.find(({ n }) => n === artifact.version_actual) ?? versiones[0];
