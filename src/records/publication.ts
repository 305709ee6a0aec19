/** What anybody with its link may read. */
export type PublishedItem = {
  kind: 'document' | 'meeting';
  id: number;
  name: string;
  content: string;
  /** Whether that is a recap's summary as it was written, in Markdown; else it is rich content. */
  is_markdown: boolean;
  updated_at: string;
  /** The document that was published and, with its tree, those below it. */
  documents: { id: number; name: string; parent_document_id: number | null }[];
  /** Addresses that show its stored files for a while, by those that the text holds. */
  signed: Record<string, string>;
};

export type PublishedArtifact = {
  kind: 'artifact';
  name: string;
  tipo: string;
  updated_at: string;
  /** Opens its current version for a while. */
  src: string;
};
