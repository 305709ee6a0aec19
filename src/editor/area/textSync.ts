import { traducir } from '../../i18n';
import { messageOf } from '../../platform/messageOf';
import { Viewed } from '../../platform/viewed';
import { mergeContents } from '../../records/mergeContents';
import { parsearBloques, textoDeBloques } from '../../records/richContent';
import { afterWord, isComposing } from '../input/afterWord';
import type { PartialRichBlock, RichEditor } from '../schema';
import { migrateStoredBlocks } from '../stored/migrate';
import { readablePart } from '../stored/readable';
import { storedToBlocks, Unreadable } from '../stored/toBlocks';
import type { SharedSession } from '../together/types';
import type { RichTextEditorProps } from '../types';
import { changeText } from './changeText';
import { serialize } from './serialize';

interface View {
  /** Shown above the text. */
  notice: string | null;
  /** The text takes no typing, because what is stored doesn't stand in it. */
  isLocked: boolean;
  /** The first text stands there. */
  isReady: boolean;
}

/** An owner may hand back a report when others have followed it. */
const REMEMBERED_REPORTS = 8;

/**
 * Keeps the text of an editor and the stored text of its owner in step. What couldn't be read is never
 * reported, so that it isn't written over.
 */
export class TextSync extends Viewed<View> implements SharedSession {
  /** As it was last drawn. */
  owner: Pick<RichTextEditorProps, 'content' | 'onChange' | 'onReady' | 'changeStored'> = {};

  /** What the owner has: the text that it last handed in, or that was last reported to it. */
  private last: string | null = null;
  private reports: string[] = [];
  private isLoading = false;
  /** To be shown once a word is composed, and what stood there when it came. */
  private awaited: { content: string; base: string } | null = null;
  private readonly hearers = new Set<(content: string) => void>();

  constructor(
    readonly editor: RichEditor,
    private readonly isShared: boolean,
  ) {
    super({ notice: null, isLocked: true, isReady: false });
  }

  /** The owner hands in a text, which may be the one that it was just told. */
  take(content: string) {
    if (content === this.last) return;
    if (!this.isShared) {
      this.load(content);
      this.ready();
      return;
    }
    this.last = content;
    if (this.reports.includes(content)) return;
    for (const hear of this.hearers) hear(content);
  }

  /** Shows a stored text and reports nothing. Answers whether it could be read. */
  load(content: string, history?: { canUndo: boolean }): boolean {
    this.last = content;
    if (!this.isShared && !this.view.isLocked && isComposing(this.editor)) {
      this.awaited = { content, base: this.shown };
      afterWord(this.editor, () => this.awaited && this.load(this.text, history));
      return true;
    }
    this.awaited = null;
    this.isLoading = true;
    try {
      const blocks = storedToBlocks(content, this.editor);
      // Somebody may be writing in what stands there.
      if (this.view.isReady && !this.view.isLocked) changeText(this.editor, blocks, history);
      else this.replaceAll(blocks);
      this.show({ notice: null });
      if (!this.isShared) this.show({ isLocked: false });
      return true;
    } catch (error) {
      console.error('[BNE] load error:', error);
      this.show({ notice: noticeOf(error, content) });
      // A shared text stays as it was, for all who have it open.
      if (!this.isShared) this.showReadablePart(content);
      return false;
    } finally {
      this.isLoading = false;
    }
  }

  /** In one change that can't be undone: there was nothing before it. */
  private replaceAll(blocks: PartialRichBlock[]) {
    this.editor.transact((change) => {
      change.setMeta('addToHistory', false);
      this.editor.replaceBlocks(this.editor.document, blocks);
    });
    if (this.editor.document.length < Math.min(2, blocks.length)) {
      throw new Unreadable(traducir('Error al cargar el documento.'));
    }
  }

  /** For the eyes alone. */
  private showReadablePart(content: string) {
    this.show({ isLocked: true });
    try {
      const part = readablePart(
        migrateStoredBlocks(parsearBloques(content) ?? []),
        this.editor.schema,
      );
      this.replaceAll(part.length > 0 ? part : [{ type: 'paragraph' }]);
    } catch {
      const lines = textoDeBloques(content).split('\n');
      this.replaceAll(lines.map((line) => ({ type: 'paragraph', content: line })));
    }
  }

  private get shown(): string {
    return serialize(this.editor.prosemirrorState.doc);
  }

  /** With what is yet to be shown. */
  private get text(): string {
    const { shown, awaited } = this;
    return awaited ? mergeContents(shown, awaited.base, awaited.content) : shown;
  }

  /** Tells the owner what the text is now. */
  report(meta?: { remote: true }) {
    if (this.isLoading || this.view.isLocked || !this.owner.onChange) return;
    try {
      this.last = this.text;
    } catch (error) {
      console.error('Error serializing editor:', error);
      return;
    }
    this.reports = [...this.reports.slice(1 - REMEMBERED_REPORTS), this.last];
    this.owner.onChange(this.last, meta);
  }

  ready() {
    if (this.view.isReady) return;
    this.show({ isReady: true });
    this.owner.onReady?.();
  }

  // For a shared text

  content = () => this.owner.content ?? '';

  onContent(hear: (content: string) => void) {
    this.hearers.add(hear);
    return () => this.hearers.delete(hear);
  }

  blocksOf(content: string): PartialRichBlock[] | null {
    try {
      return content.trim() ? storedToBlocks(content, this.editor) : null;
    } catch (error) {
      console.warn('[BNE] unreadable text:', messageOf(error));
      return null;
    }
  }

  setLocked = (isLocked: boolean) => this.show({ isLocked });
  setNotice = (notice: string | null) => this.show({ notice });
}

function noticeOf(failure: unknown, content: string): string {
  if (failure instanceof Unreadable) return failure.message;
  const error = messageOf(failure) || traducir('error desconocido');
  return parsearBloques(content)
    ? traducir('No se pudo cargar el documento: {{error}}', { error })
    : traducir('Error al cargar el documento: {{error}}', { error });
}
