/** A saved page, a forwarded mail or a screenshot. */
export type WebClip = {
  id: number;
  workspace_id: string;
  title: string;
  url: string;
  domain: string;
  /** How each of them is shown stands in one table, `items/clip/kinds.ts`. */
  source: 'web' | 'mail' | 'captura';
  from_name?: string | null;
  from_email?: string | null;
  image_url?: string | null;
  author?: string | null;
  published_at?: string | null;
  excerpt?: string | null;
  summary_preview?: string | null;
  summary?: string | null;
  key_points?: string[];
  has_selection?: boolean;
  reading_minutes?: number | null;
  word_count?: number | null;
  /** Null until the server has read and classified it. */
  classified_at: string | null;
  clip_type_id: number | null;
  entities?: { id: number; type: string; name: string }[];
  parent_document_id: number | null;
  suggested_document_id?: number | null;
  note?: string;
  created_at: string;

  // Only when read by itself.
  content_html?: string | null;
  content_md?: string | null;
  selection_md?: string | null;
};

export type ClipType = { id: number; name: string };

/** What clips are chosen by: where they come from, their type or site, or whom they are about. */
export type ClipFacet = {
  kind: 'source' | 'type' | 'unclassified' | 'domain' | 'entity';
  id?: number | string;
  /** Of an entity. */
  entityType?: string;
  label: string;
  count: number;
};

export type ClipMailAddresses = { addresses: string[] };

/** Empty where nothing names it. */
export const clipDisplayTitle = ({ title, url }: Pick<WebClip, 'title' | 'url'>): string =>
  title.trim() || url;
