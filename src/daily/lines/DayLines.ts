import { isRefusal } from '../../backend/caller';
import { writeDailyNoteIndex } from '../../backend/calls/days';
import { noteProvisionalText, syncProvisionalTasks } from '../../backend/provisional';
import { sendWindowEvent } from '../../backend/windowEvents';
import { Viewed } from '../../platform/viewed';
import { type NoteReading, readNote } from '../../records/lines/findings';
import type { KnownNames } from '../../records/lines/names';
import { textoDeRenglones, textoPlano } from '../../records/lines/noteText';
import type { DayNote, NotesBackend } from '../store/DayNote';

interface LinesView {
  text: string;
  /** The text that was read, which says what was ticked off. */
  renglones: string;
  reading: NoteReading;
}

/** What all notes of a workspace are read by. */
export interface HowToRead {
  known: KnownNames;
  isMonthFirst: boolean;
}

/** A note is read when nobody has typed for this long, and during a long burst at least this often. */
const PAUSE_MS = 2_000;
const LONGEST_MS = 10_000;
const TELL_AGAIN_MS = 10_000;

/** What the lines of one day's note seem to be. What was typed here also becomes its provisional tasks. */
export class DayLines extends Viewed<LinesView> {
  private content: string;
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** When the first change came that isn't read yet. */
  private waitingSince = 0;
  /** What the other sections have heard of. */
  private told: NoteReading;
  private telling: Promise<void> = Promise.resolve();

  constructor(
    private readonly day: DayNote,
    private how: HowToRead,
    private readonly backend: NotesBackend & { isReadOnly: boolean },
  ) {
    const { content } = day.getView();
    super(viewOf(content, day.date, how));
    this.content = content;
    this.told = this.view.reading;
  }

  /** Returns what ends it, with the last words read. */
  open(): () => void {
    const stop = this.day.subscribe(() => this.follow());
    this.follow();
    return () => {
      stop();
      // The editor may be gone by now, and has said what was typed in it.
      this.read();
    };
  }

  readBy(how: HowToRead) {
    this.how = how;
    const isTold = this.told === this.view.reading;
    this.show(viewOf(this.content, this.day.date, how));
    // Another name in the atlas is no change of the note.
    if (isTold) this.told = this.view.reading;
  }

  /** Reads what was typed an instant ago, too. */
  readNow(): NoteReading {
    this.day.editor?.readTyping();
    return this.read();
  }

  private read(): NoteReading {
    clearTimeout(this.timer);
    this.waitingSince = 0;
    const { content } = this.day.getView();
    if (content === this.content) return this.view.reading;
    this.content = content;
    this.show(viewOf(content, this.day.date, this.how));
    this.tell();
    return this.view.reading;
  }

  private follow() {
    if (this.day.getView().content === this.content) return;
    const now = Date.now();
    this.waitingSince ||= now;
    clearTimeout(this.timer);
    const rest = this.waitingSince + LONGEST_MS - now;
    this.timer = setTimeout(() => this.read(), Math.max(0, Math.min(PAUSE_MS, rest)));
  }

  /** One after the other, each with the newest lines, so that no older ones arrive last. */
  private tell() {
    this.telling = this.telling.then(() => this.tellNewest());
  }

  /** The other sections show the lines as provisional tasks, and the atlas learns whom the note names. */
  private async tellNewest() {
    const { workspaceId, getToken, isReadOnly } = this.backend;
    const { date } = this.day;
    const { text, reading } = this.view;
    const { tasks, entities } = reading;
    const hasNewTasks = !isSame(tasks, this.told.tasks);
    const hasNewNames = !isSame(entities, this.told.entities);
    if (isReadOnly || this.day.getView().closed_at || !(hasNewTasks || hasNewNames)) return;
    noteProvisionalText(workspaceId, date, text);
    try {
      if (hasNewTasks) await syncProvisionalTasks(workspaceId, date, tasks, getToken());
      if (hasNewNames) await writeDailyNoteIndex(date, workspaceId, { entities }, getToken());
      this.told = reading;
    } catch (error) {
      console.warn('[DailyNotes] lines:', error);
      if (!isRefusal(error)) setTimeout(() => this.tell(), TELL_AGAIN_MS);
    }
    sendWindowEvent('qv:ghost-tasks-changed');
  }
}

function viewOf(content: string, day: string, { known, isMonthFirst }: HowToRead): LinesView {
  const renglones = textoDeRenglones(content);
  return {
    text: textoPlano(content),
    renglones,
    reading: readNote({ text: renglones, date: { day, isMonthFirst }, known }),
  };
}

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);
