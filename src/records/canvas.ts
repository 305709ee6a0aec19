export type Canvas = {
  id: number;
  workspace_id: string;
  name: string;
  /** The folder document that it lies in. */
  parent_document_id: number | null;
  order?: number;
  /** Lists leave it out. */
  content?: CanvasContent | null;
  shared?: boolean;
  shared_permission?: 'view' | 'edit';
  created_at?: string;
  updated_at?: string;
  /** Only on a page: the server doesn't have its change yet. */
  guardando?: boolean;
};

/** The scene as the diagram editor gives it. */
export type CanvasContent = {
  elements: { [field: string]: unknown; id: string; version: number }[];
  appState: Record<string, unknown>;
  files: Record<string, unknown> | null;
};

/** What a canvas puts a card in for. */
export interface CanvasRef {
  refType: 'document' | 'canvas' | 'recap' | 'file';
  id: string | number;
  title: string;
  url?: string;
  mime?: string;
}
