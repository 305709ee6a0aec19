import type { CropRect } from './storage';

/** A document; folders are documents too. */
export type Document = {
  id: number;
  workspace_id: string;
  name: string;
  /** A JSON array of blocks when it begins with "[", else HTML. Lists may leave it out. */
  content?: string;
  /** By which whoever changes the text tells what it grew from. */
  content_hash?: string;
  parent_document_id: number | null;
  order?: number;
  document_files?: DocumentFile[];
  /** Earlier texts by the name that each is shown under. */
  backups?: Record<string, DocBackup>;
  created_at?: string;
  updated_at?: string;

  // How it reached this user, when somebody shared it.
  shared?: boolean;
  shared_permission?: 'view' | 'edit';
  is_shared_root?: boolean;
  /** What one may do with all that lies in it, if that was shared, too. */
  tree_permission?: 'view' | 'edit' | null;
  has_collaborators?: boolean;
  collab_tree?: boolean;
};

export type DocBackup = { content: string; saved_at: string };

/** A stored file, filed under a document or loose. */
export type DocumentFile = {
  id: number | string;
  document_id: number | null;
  workspace_id: string;
  file_name: string;
  file_url: string;
  file_path?: string;
  mime_type?: string;
  file_size?: number;
  cropped_url?: string | null;
  crop?: CropRect | null;
  created_at?: string;
};
