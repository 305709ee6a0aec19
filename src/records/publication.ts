/** What anybody with its link may read. */
export type PublishedItem = {
  kind: 'document' | 'meeting';
  id: number;
  name: string;
  /** Rich content, or the Markdown of a recap's summary. */
  content: string;
  updated_at: string;
  /** The document that was published and, with its tree, those below it. */
  documents: { id: number; name: string; parent_document_id: number | null }[];
  /** Addresses that show its stored files for a while, by those that the text holds. */
  signed: Record<string, string>;
};
