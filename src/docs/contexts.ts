import { createContext, useContext } from 'react';
import type { RowId } from '../backend/events';
import type { ItemPanes } from '../items/panes';
import type { ItemSort } from '../items/sorting/sorting';
import type { Artifact } from '../records/artifact';
import type { Canvas } from '../records/canvas';
import type { WebClip } from '../records/clip';
import type { Document, DocumentFile } from '../records/document';
import type { Meeting } from '../records/meeting';
import type { ItemRef, ItemToOpen } from './items';
import type { RefSets } from './lists/references';
import type { DocTab, NextTab, TabPlace } from './tabs/rules';

/**
 * What the parts of the documents section share, in contexts of their own: a row of the tree hears of
 * nothing but what can be done, which never changes, and so is drawn again only when its item does.
 */

/** Where the section stands, and what only the screen around it can do. */
export interface DocsHost {
  workspaceId: string;
  /** The section is on the screen. */
  isActive: boolean;
  /** The person may write in this workspace. */
  canWrite: boolean;
  isWorkspaceRecording: boolean;
  recordingMeetingId: RowId | null;
  onMaximizeRecording: () => void;
  onStartRecording: (wanted: { parentDocumentId: RowId | null }) => void;
  onNavigateToCanvas: (id: RowId) => void;
  onNavigateToAtlas: (name: string) => void;
  /** What other sections show of their items in a tab. */
  panes: ItemPanes;
}

/** What the tree shows, with the changes under way in it. */
export interface DocsLists {
  /** By their order among siblings, each with the files that lie in it. */
  documents: readonly Document[];
  docMeetings: readonly Meeting[];
  docCanvases: readonly Canvas[];
  docClips: readonly WebClip[];
  docArtifacts: readonly Artifact[];
  /** What the texts point to, see `isReferenced`. */
  refSets: RefSets;
  /** "vacio" only once the server has said so. */
  estado: 'cargando' | 'fallo' | 'vacio' | 'listo';
  recargar: () => void;
}

export interface DocsTabs {
  openTabs: readonly DocTab[];
  activeTab: DocTab | null;
  /** The document that is shown, if it is one. */
  openDocumentId: number | null;
  /** How often something was opened, also what was open already. */
  openings: number;
}

/** How the tree looks. Of the rest of the section's state nothing is drawn at a letter. */
export interface DocsTreeState {
  docSort: ItemSort;
  expandedDocIds: ReadonlySet<number>;
  /** Only documents whose name holds it show. */
  searchQuery: string;
  /** The keys of the items that are chosen together, see `keyOf`. */
  multiSelected: ReadonlySet<string>;
  /** The document whose name is being written: in its row, or over its text while the list is folded. */
  renamingNodeId: number | null;
  isListShown: boolean;
  /** What was copied last, until the section is left. */
  treeClip: ItemToOpen | null;
  /** What hangs from the open document is shown, and not only counted. */
  relatedExpanded: boolean;
  /** Files of the person's device are on their way. */
  isUploading: boolean;
}

/** Where something new goes: into a document, or with null to the top. */
export type Parent = number | null;

/**
 * Everything that can be done. It never changes. What changes an item shows at once, and is taken back,
 * with a word, where it can't be saved; the answer tells whether it was.
 */
export interface DocsActions {
  /** In its tab, or in a new one. */
  open: (item: ItemToOpen, where?: TabPlace) => void;
  close: (isClosed: (tab: DocTab) => boolean, shows?: NextTab) => void;

  rename: (item: ItemRef, name: string) => Promise<boolean>;
  /** Into a document; with an order, to a place among its siblings. */
  place: (item: ItemRef, parent: Parent, order?: number) => Promise<boolean>;
  /** To the trash, where there is one for it, without asking. One alone can be taken back for a while. */
  remove: (items: readonly ItemToOpen[]) => Promise<boolean>;
  /** With what lies in it. What somebody shares only gets another place among the person's own. */
  moveToWorkspace: (document: Document, workspaceId: string) => Promise<boolean>;

  /** Asks where it goes while a document is open. */
  createHere: (type: NewItem) => void;
  /** Says who else sees what lies there, unless the person was told. */
  create: (type: NewItem, parent: Parent, how?: { isTold?: boolean }) => Promise<void>;
  /** With a text, and without opening it. Throws where it can't be made. */
  addDocument: (document: { name: string; content?: string; parent: Parent }) => Promise<Document>;
  /** A copy of a document, beside it and open. */
  duplicate: (document: Document) => Promise<void>;
  /** A copy of any item, in a document. A recap itself goes there. */
  copyInto: (item: ItemToOpen, parent: Parent) => Promise<void>;
  /** One document out of pictures, with what is written in them. */
  createDocumentFromImages: (files: readonly File[], parent: Parent) => Promise<void>;
  convertStoredFile: (file: DocumentFile) => Promise<void>;
  /**
   * Files of the person's device: texts become documents, diagrams canvases if they are to be drawn, and all
   * others attachments. What couldn't be stored has been told, and who else sees them, unless the person knew.
   */
  upload: (
    files: readonly File[],
    parent: Parent,
    how?: { draws?: boolean; isTold?: boolean },
  ) => Promise<Uploaded>;
  /** The same for what is dropped, with a question where it would lie in no document. */
  drop: (files: readonly File[], parent: Parent) => void;
  /** It is in the storage, and lies in a document. */
  fileUploaded: (file: DocumentFile) => void;
  /** Records a meeting whose recap lies there. */
  record: (parent: Parent) => void;

  handleDocSort: (field: 'alpha' | 'modified') => void;
  toggleDocExpanded: (id: number) => void;
  expand: (id: Parent) => void;
  search: (name: string) => void;
  toggleMultiSel: (item: ItemRef) => void;
  clearMultiSel: () => void;
  copy: (item: ItemToOpen) => void;
  toggleRelated: () => void;
  /** Null ends it. */
  startNodeRename: (id: number | null) => void;

  /** Opens what lies over the section, one thing at a time; null closes it. */
  show: (overlay: DocsOverlay | null) => void;
}

export interface Uploaded {
  documents: Document[];
  failed: File[];
}

export type NewItem = 'document' | 'canvas';

/** What can lie over the section. */
export type DocsOverlay =
  | { what: 'create'; type: NewItem; inside: Document }
  | { what: 'remove'; items: readonly ItemToOpen[] }
  | { what: 'move'; item: ItemToOpen; parent: Parent }
  /** Something new out of files of the person's device, in a document. */
  | { what: 'files'; parent: Parent }
  | { what: 'loose'; files: readonly File[]; loose: readonly File[] }
  | { what: 'trash' }
  /** In the texts of all documents. */
  | { what: 'search' };

export const DocsHostContext = createContext<DocsHost | null>(null);
export const DocsListsContext = createContext<DocsLists | null>(null);
export const DocsTabsContext = createContext<DocsTabs | null>(null);
export const DocsTreeContext = createContext<DocsTreeState | null>(null);
export const DocsActionsContext = createContext<DocsActions | null>(null);

const inside = <Value>(value: Value | null): Value => {
  if (value === null) throw new Error('This is a part of the documents section');
  return value;
};

export const useDocsHost = () => inside(useContext(DocsHostContext));
export const useDocsLists = () => inside(useContext(DocsListsContext));
export const useDocsTabs = () => inside(useContext(DocsTabsContext));
export const useDocsTree = () => inside(useContext(DocsTreeContext));
export const useDocsActions = () => inside(useContext(DocsActionsContext));
