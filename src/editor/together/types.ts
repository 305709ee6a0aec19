import type { CollaborationOptions } from '@blocknote/core/yjs';
import type { RowId } from '../../backend/events';
import type { CoeditedType } from '../../records/coediting';
import type { PartialRichBlock, RichEditor } from '../schema';

/** What the owner of an editor says about editing together. */
export interface CollabConfig {
  enabled?: boolean;
  /** Counts before `documentId`. */
  entityId?: RowId | null;
  documentId?: RowId | null;
  /** "document" without it. */
  entityType?: CoeditedType;
  user?: { name?: string; color?: string };
  /** False for a share that may only be read. */
  canEdit?: boolean;
}

/**
 * A shared text that an `EditorArea` shows in place of a stored one. `options` goes to the framework when
 * the editor is made, and never changes after that.
 */
export interface SharedText {
  options: CollaborationOptions;
  /**
   * Called in an effect, once the editor stands in the page; loading is then up to it. Returns what ends
   * it. In React's strict mode both run twice.
   */
  start(session: SharedSession): () => void;
  /** Changes the text once its editor has left the screen. Answers what it says then. */
  changeClosed<Result>(
    change: (editor: RichEditor) => Result,
  ): Promise<{ result: Result; content: string }>;
  /** What changes right now was written by somebody else who is here. */
  isHearing(): boolean;
}

/** What an editor offers to the shared text in it. */
export interface SharedSession {
  editor: RichEditor;
  /** The newest `content` of the owner. */
  content(): string;
  /**
   * Hears of each new `content` that this editor hasn't itself reported lately. Returns what stops it.
   */
  onContent(hear: (content: string) => void): () => void;
  /** A stored text as blocks; null where it is blank or can't be read. */
  blocksOf(content: string): PartialRichBlock[] | null;
  /**
   * Locked, which it is at first, the editor takes no typing and reports nothing, whatever changes in it.
   */
  setLocked(locked: boolean): void;
  /** A line above the text, such as one that says why it can't be edited. */
  setNotice(notice: string | null): void;
  /** Tells the owner what the text is now. Changes are told by themselves. */
  report(): void;
  /** The text stands there: tells the owner, once. */
  ready(): void;
}
