import { createContext, useContext } from 'react';
import type { RowId } from '../backend/events';
import type { Document, DocumentFile } from '../records/document';
import type { FilesItem } from './items/items';
import type { View } from './items/visibleItems';

/** What the parts of the section share. A card is drawn again only when its own item changes. */

export interface FilesHost {
  workspaceId: string;
  /** The person may write in this workspace. */
  canWrite: boolean;
  onNavigateToDoc: (id: RowId) => void;
  onNavigateToFile: (file: DocumentFile) => void;
  onNavigateToArtifact: (id: RowId) => void;
  onNavigateToCanvas: (id: RowId) => void;
  onNavigateToRecap: (id: RowId, part?: RecapPart) => void;
}

/** A recap stands for two things that can be opened. */
export type RecapPart = 'transcription' | 'summary';

/** In the coordinates of the window. */
export type At = { x: number; y: number };

/** What lies over the section, one thing at a time. */
export type FilesOverlay =
  | { what: 'menu'; item: FilesItem; at: At }
  | { what: 'folderMenu'; folder: Document; at: At }
  /** In which section? */
  | { what: 'open'; item: FilesItem; part?: RecapPart }
  | { what: 'move'; item: FilesItem }
  | { what: 'remove'; items: readonly FilesItem[] }
  | { what: 'newFolder'; parent: number | null };

/** All that can be done. It never changes. Changes show at once, and are taken back with a word. */
export interface FilesActions {
  open: (item: FilesItem, part?: RecapPart) => void;
  rename: (item: FilesItem, name: string) => void;
  move: (item: FilesItem, folder: number | null) => void;
  remove: (items: readonly FilesItem[]) => void;
  duplicateCanvas: (id: number) => void;
  createFolder: (name: string, parent: number | null) => void;
  convertStoredFile: (file: DocumentFile) => unknown;
  /** Without a folder they go where the person is. */
  subirArchivos: (files: readonly File[], folder?: number | null) => void;

  look: (view: View) => void;
  expand: (folder: number) => void;
  toggleExpanded: (folder: number) => void;
  /** Chooses folders together; null chooses none. */
  choose: (folder: number | null) => void;
  /** By its key, see `keyOf`; null ends it. */
  startRename: (key: string | null) => void;
  show: (overlay: FilesOverlay | null) => void;
}

export const FilesHostContext = createContext<FilesHost | null>(null);
export const FilesActionsContext = createContext<FilesActions | null>(null);

const inside = <Value>(value: Value | null): Value => {
  if (value === null) throw new Error('This is a part of the section Files');
  return value;
};

export const useFilesHost = () => inside(useContext(FilesHostContext));
export const useFilesActions = () => inside(useContext(FilesActionsContext));
