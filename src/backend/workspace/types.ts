import type { Canvas } from '../../records/canvas';
import type { DailyNote } from '../../records/dailyNote';
import type { Document, DocumentFile } from '../../records/document';
import type { KnowledgeEntity } from '../../records/entity';
import type { Meeting } from '../../records/meeting';
import type { Report } from '../../records/report';
import type { Task } from '../../records/task';
import type { WorkspaceDetails, WorkspaceRecord, WorkspaceSettings } from '../../records/workspace';

/** What every screen needs of the selected workspace, read in one go. */
export type WorkspaceData = {
  workspaceId: string;
  documents: Document[];
  /** Some of it could not be read. When nothing could, all that follows is absent. */
  incompleto: boolean;
  /** When it was asked for: it may lack what changed since. */
  readAt: number;
  /** The workspace's own record, with its settings. */
  settings?: WorkspaceDetails | null;
  knowledge?: KnowledgeEntity[];
  tasks?: Task[];
  meetings?: Meeting[];
  canvases?: Canvas[];
  /** They come a moment after the rest. */
  files?: DocumentFile[];
  reports?: Report[];
  /** Today's, which is empty where nobody has written yet. */
  dailyNote?: DailyNote | null;
};

/**
 * Whether `userWorkspaces` can be believed: an empty list means that the user has no workspace
 * only when it is "known".
 */
export type ListState = 'loading' | 'known' | 'failed';

export type WorkspaceContextValue = {
  selectedWorkspaceId: string | null;
  userWorkspaces: WorkspaceRecord[];
  listState: ListState;
  /** Null until the data of the selected workspace has arrived. */
  workspaceData: WorkspaceData | null;
  /** The list is being loaded in the foreground. */
  loading: boolean;
  /** The selected workspace's data is being loaded behind the loading overlay. */
  dataLoading: boolean;
  error: string | null;

  /** Selecting the selected workspace changes nothing; `loadWorkspaceData` reloads it. */
  switchWorkspace(id: string | null): void;
  loadUserWorkspaces(options?: { silencioso?: boolean }): Promise<void>;
  loadWorkspaceData(id: string, options?: { showLoader?: boolean }): Promise<void>;
  patchWorkspaceSettings(id: string, settings: Partial<WorkspaceSettings>): void;
  addWorkspaceToList(workspace: WorkspaceRecord): void;
  removeWorkspaceFromList(id: string): void;
  setError(error: string | null): void;

  createDocument(name: string, content?: string): Promise<SaveResult<Document>>;
  updateDocument(
    id: number,
    name?: string,
    content?: string,
    date?: string,
  ): Promise<SaveResult<void>>;
  deleteDocument(id: number): Promise<SaveResult<void>>;
};

export type SaveResult<Saved> = { success: boolean; data?: Saved; error?: string };
