import type { CSSProperties, MouseEvent, Ref } from 'react';
import type { RowId } from '../backend/events';
import type { DocumentFile } from '../records/document';
import type { EntityTypeKey, KnowledgeEntity } from '../records/entity';
import type { ThemePalette } from '../ui/theme';
import type { EstadosDeLineas, IntelSentence } from './marks/types';
import type { RichBlock, RichEditor } from './schema';
import type { CollabConfig } from './together/types';

export interface RichTextEditorProps {
  /** The stored text: a JSON array of blocks, or HTML. Hand back the newest reported value, or nothing. */
  content?: string;
  /** Gets the whole text as JSON after each change, but never because a text was loaded. */
  /** `remote` marks what a colleague wrote, whose own page saves it. */
  onChange?: (content: string, meta?: { remote: true }) => void;
  /**
   * Changes what is stored by now, for what comes when this editor is gone, such as a file. A text that is
   * shared needs none.
   */
  changeStored?: (change: (content: string) => string) => void;
  /** The focus enters or leaves the editor with its menus. */
  onFocus?: () => void;
  onBlur?: () => void;
  /** What the text is, for those who hear it. */
  label?: string;
  /** The hint of an empty line is always the editor's own. */
  placeholder?: string;
  theme: ThemePalette;
  isDark?: boolean;
  /** Dimmed, and takes no pointer. */
  disabled?: boolean;
  readOnly?: boolean;
  workspaceId?: string | null;
  /** What uploaded files are registered to. */
  documentId?: RowId | null;
  /** The names that are drawn as pills and known to the spell checker. */
  knowledgeEntities?: readonly KnowledgeEntity[];
  /** The names that complete themselves; without them, `knowledgeEntities`. */
  autocompleteEntities?: readonly KnowledgeEntity[];
  documents?: readonly unknown[];
  onAddEntity?: (entity: { name: string; type: EntityTypeKey }) => void;
  onAiRewrite?: (request: RewriteRequest) => void;
  onFileUploaded?: (file: DocumentFile) => void;
  /** 50 MB without it. */
  maxUploadBytes?: number;
  enableColumns?: boolean;
  /** For notes: text alone, no files, markers first in the menu. */
  simple?: boolean;
  /** The day whose note this is. Reminders ring there, and in no other text. */
  noteDate?: string;
  /** Counts the words that are selected. */
  showSelectionStats?: boolean;
  collab?: CollabConfig;
  /** Once, when the first text stands there. */
  onReady?: () => void;
  fondo?: CSSProperties['background'];
  /** Which click on a name opens the atlas; null for none, also no card. */
  mencionesAlClic?: MentionClick | null;
  /** Null until the framework's editor exists. */
  ref?: Ref<RichTextEditorHandle>;
}

/** A plain click, or only one with Command or Control held. */
export type MentionClick = 'abrir' | 'modificador';

/** The part of a text that an assistant is to write anew. */
export interface RewriteRequest {
  from: number;
  to: number;
  selectedHtml: string;
  rect: DOMRect | null;
}

/**
 * Everything that the framework's editor does, and what is ours. `document` and `topLevelBlocks` are its
 * blocks, `prosemirrorView` is the text level below them.
 */
export type RichTextEditorHandle = RichEditor & EditorExtras;

export interface EditorExtras {
  /** Keeps a range visibly selected while the focus is elsewhere. Null clears it. */
  triggerFakeSel(from?: number | null, to?: number | null): void;
  setIntelligenceSentences(sentences: readonly IntelSentence[]): void;
  setIntelligenceEstados(estados: EstadosDeLineas): void;
  /** Every file in the text, in its order. */
  getFileBlocks(): { url: string; name: string }[];
  /** Reports what was typed an instant ago and isn't read yet. */
  readTyping(): void;
  /**
   * Shows another stored text in place of this one, and reports nothing. One that can't be read changes
   * nothing in a text that is shared: the answer is whether it could. With `canUndo` the person can bring
   * back what stood there.
   */
  replaceStoredContent(content: string, history?: { canUndo: boolean }): boolean;
  /**
   * Puts an earlier stored text in the place of the one that the person has `seen`, and reports it. What others have
   * written since stays, and the person can take it back. Fails where that text can't be read.
   */
  goBackTo(earlier: string, seen: readonly RichBlock[]): void;
  /** For `onMouseDown` of the sheet that the editor lies on. */
  writeBelow(event: MouseEvent<HTMLElement>): void;
}
