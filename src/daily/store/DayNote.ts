import { isRefusal, ServerFunctionError } from '../../backend/caller';
import { getNoteOfDay, type NoteState, writeDailyNote } from '../../backend/calls/days';
import { eventBus } from '../../backend/events';
import { openTypedText, type SaveState, type TypedText, United } from '../../backend/typedText';
import type { RichTextEditorHandle } from '../../editor';
import { Viewed } from '../../platform/viewed';
import { type DailyNote, emptyDay } from '../../records/dailyNote';
import { mergeContents } from '../../records/mergeContents';
import { putNoteCacheEntry } from './noteCache';

/** A day as the screen shows it: `content` is what was typed last, saved or not. */
export interface Day extends DailyNote {
  saveState: SaveState;
  /** It is being read anew, behind what the device had. */
  isSyncing: boolean;
  /** It is being closed, and takes no more input. */
  isLocked: boolean;
  /** Somebody writes on though it was closed meanwhile. That waits until the day is open again. */
  isWrittenOn: boolean;
}

export interface NotesBackend {
  workspaceId: string;
  getToken: () => string | null;
}

export const AUTOSAVE_MS = 2_000;

/** What the server can't have: then it tells what it has, and the two texts are united. */
const UNKNOWN_HASH = '?';

/**
 * The note of one day. What is typed is kept until the server has it; what others write meanwhile is united
 * with it, and comes into the open editor around the cursor.
 */
export class DayNote extends Viewed<Day> {
  readonly date: string;
  /** The editor that shows it, and the element around that. */
  editor: RichTextEditorHandle | null = null;
  element: HTMLElement | null = null;
  /** Somebody has written in it since the screen was opened. */
  wasTyped = false;
  /** Told when the day is closed elsewhere while the cursor stands in it. */
  onTaken = () => {};

  private readonly typed: TypedText<string>;
  /** What the editor shows. */
  private shown: string;
  /** Counts what changed the server's text from here: an older answer says nothing any more. */
  private saves = 0;
  private isRefused = false;
  /** Its editor gets the keyboard as soon as it is there. */
  private isAwaited = false;

  constructor(
    private readonly backend: NotesBackend,
    /** What the server last had, as far as this page knows. */
    private stored: DailyNote,
    /** Told why the server refuses to save it, and with null when it no longer does. */
    private readonly onRefused: (error: unknown) => void = () => {},
  ) {
    super({
      ...stored,
      saveState: 'idle',
      isSyncing: false,
      isLocked: false,
      isWrittenOn: false,
    });
    this.date = stored.date;
    const key = noteKey(backend.workspaceId, this.date);
    this.typed = openTypedText(key, stored.content, mergeContents);
    this.typed.readTyping = () => this.editor?.readTyping();
    this.shown = this.typed.value;
    this.show({ content: this.typed.value });
    this.typed.saveWith((content, base) => this.save(content, base), AUTOSAVE_MS);
  }

  /** Returns what ends it, with the last words saved. */
  open(): () => void {
    return this.typed.subscribe(() => this.follow());
  }

  get isUnsaved(): boolean {
    return this.typed.isUnsaved;
  }

  /** The editor reports what it shows. */
  readonly type = (content: string) => {
    this.shown = content;
    this.wasTyped = true;
    this.typed.type(content, AUTOSAVE_MS);
    this.show({ content });
  };

  /** Makes another text of it other than by typing. Its editor shows that, and it is saved. */
  change(make: (content: string) => string) {
    this.editor?.readTyping();
    this.typed.type(make(this.typed.value), 0);
    this.follow();
  }

  /** Saves what is unsaved. Fails where the server doesn't have it afterwards. */
  async saveNow(): Promise<void> {
    this.editor?.readTyping();
    await this.typed.flush();
    if (this.isUnsaved) throw new Error(`The note of ${this.date} is not saved`);
  }

  /** The text that an editor begins with. */
  begin(): string {
    this.shown = this.typed.value;
    return this.shown;
  }

  attach(editor: RichTextEditorHandle | null) {
    this.editor = editor;
    this.follow();
    if (this.isAwaited) this.takeKeyboard();
  }

  /** The cursor stands in its text. */
  get isInHand(): boolean {
    return this.editor?.isFocused() ?? false;
  }

  /** Somebody writes on at its end. */
  takeKeyboard() {
    const { editor } = this;
    this.isAwaited = editor === null;
    const last = editor?.document.at(-1);
    if (!editor || !last) return;
    editor.setTextCursorPosition(last, 'end');
    editor.focus();
  }

  writeOn(isWrittenOn: boolean) {
    this.show({ isWrittenOn });
  }

  lock(isLocked: boolean) {
    this.show({ isLocked });
  }

  isNews({ content_hash, closed_at, ignored_at }: Omit<NoteState, 'ocultos'>): boolean {
    const { stored } = this;
    return (
      content_hash !== stored.content_hash ||
      // Also one that was reopened and closed anew: another closing has other tasks.
      (closed_at ?? null) !== (stored.closed_at ?? null) ||
      Boolean(ignored_at) !== Boolean(stored.ignored_at)
    );
  }

  /** Reads it anew. Typing that isn't saved stays, and is united with what came when it is. */
  async refresh(): Promise<void> {
    this.show({ isSyncing: true });
    try {
      const before = this.saves;
      const note = await readDay(this.backend, this.date);
      if (before === this.saves) this.receive(note);
    } finally {
      this.show({ isSyncing: false });
    }
  }

  private receive(note: DailyNote) {
    this.editor?.readTyping();
    const isReopened = this.stored.closed_at && !note.closed_at;
    const isTaken = !this.stored.closed_at && note.closed_at && this.isInHand;
    this.keep(note);
    this.typed.confirm(note.content);
    // What came too late for the closing.
    if (isReopened) {
      this.writeOn(false);
      void this.typed.flush();
    }
    if (isTaken) this.onTaken();
  }

  private keep(change: Partial<DailyNote>) {
    this.stored = { ...this.stored, ...change };
    putNoteCacheEntry(this.backend.workspaceId, this.stored);
    this.show({ ...this.stored, content: this.typed.value });
  }

  private async save(content: string, base: string) {
    const { workspaceId, getToken } = this.backend;
    if (this.view.closed_at) throw new Error(`${this.date} is closed`);
    const content_hash = this.stored.content === base ? this.stored.content_hash : UNKNOWN_HASH;
    this.saves += 1;
    const origin = { content: base, content_hash: content_hash ?? null };
    const saved = await writeDailyNote(this.date, workspaceId, content, getToken(), origin).catch(
      (error) => {
        // Closed elsewhere: what was typed since waits until it is reopened.
        if (error instanceof ServerFunctionError && error.code === 'day_closed') {
          void this.refresh();
        } else if (isRefusal(error)) {
          this.isRefused = true;
          this.onRefused(error);
        }
        throw error;
      },
    );
    this.saves += 1;
    if (this.isRefused) this.onRefused(null);
    this.isRefused = false;
    this.editor?.readTyping();
    if (saved) this.keep(saved);
    const text = saved?.content ?? content;
    eventBus.emit('dailynote:saved', {
      date: this.date,
      workspaceId,
      content: text,
      source: 'main',
    });
    return text === content ? undefined : new United(text);
  }

  /** Shows what the text has become other than by typing in this editor. */
  private follow() {
    const { value, state } = this.typed;
    if (this.editor && value !== this.shown) {
      this.shown = value;
      this.editor.replaceStoredContent(value);
    }
    if (value !== this.view.content || state !== this.view.saveState) {
      this.show({ content: value, saveState: state });
    }
  }
}

/** Under which the text of a day is kept until the server has it. */
export const noteKey = (workspaceId: string, date: string) => `dia-${workspaceId}-${date}`;

/** A day that nobody wrote in has no note yet. Failing is another matter. */
export async function readDay({ workspaceId, getToken }: NotesBackend, date: string) {
  const note = await getNoteOfDay(date, workspaceId, getToken());
  return note ?? emptyDay(date);
}
