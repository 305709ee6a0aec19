import { writeDailyNoteIndex } from '../../backend/calls/days';
import { noteProvisionalText, syncProvisionalTasks } from '../../backend/provisional';
import { sendWindowEvent } from '../../backend/windowEvents';
import { Viewed } from '../../editor/viewed';
import { type NoteReading, readNote } from '../../records/lines/findings';
import type { KnownNames } from '../../records/lines/names';
import { textoPlano } from '../../records/lines/noteText';
import type { DayNote, NotesBackend } from '../store/DayNote';

interface LinesView {
  /** The plain text that was read. */
  text: string;
  reading: NoteReading;
}

/** A note is read when nobody has typed for this long, and during a long burst at least this often. */
const PAUSE_MS = 2_000;
const LONGEST_MS = 10_000;

/** What the lines of one day's note seem to be. What was typed here also becomes its provisional tasks. */
export class DayLines extends Viewed<LinesView> {
  private content: string;
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** When the first change came that isn't read yet. */
  private waitingSince = 0;

  constructor(
    private readonly day: DayNote,
    private known: KnownNames,
    private readonly backend: NotesBackend & { isReadOnly: boolean },
  ) {
    const { content } = day.getView();
    super(viewOf(content, day.date, known));
    this.content = content;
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

  setKnown(known: KnownNames) {
    this.known = known;
    this.show(viewOf(this.content, this.day.date, known));
  }

  /** Reads what was typed an instant ago, too. */
  readNow(): NoteReading {
    this.day.editor?.readTyping();
    return this.read();
  }

  private read(): NoteReading {
    clearTimeout(this.timer);
    this.waitingSince = 0;
    const { content, closed_at } = this.day.getView();
    if (content === this.content) return this.view.reading;
    this.content = content;
    const before = this.view.reading;
    this.show(viewOf(content, this.day.date, this.known));
    if (!closed_at && !this.backend.isReadOnly) void this.tell(before);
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

  /** The other sections show the lines as provisional tasks, and the atlas learns whom the note names. */
  private async tell(before: NoteReading) {
    const { workspaceId, getToken } = this.backend;
    const { date } = this.day;
    const { text, reading } = this.view;
    const { tasks, entities } = reading;
    if (isSame(tasks, before.tasks) && isSame(entities, before.entities)) return;
    noteProvisionalText(workspaceId, date, text);
    try {
      if (!isSame(tasks, before.tasks)) {
        await syncProvisionalTasks(workspaceId, date, tasks, getToken());
      }
      if (!isSame(entities, before.entities)) {
        await writeDailyNoteIndex(date, workspaceId, { entities }, getToken());
      }
    } catch (error) {
      // The server reads the note itself when somebody next asks for its lines.
      console.warn('[DailyNotes] lines:', error);
    }
    sendWindowEvent('qv:ghost-tasks-changed');
  }
}

function viewOf(content: string, date: string, known: KnownNames): LinesView {
  const text = textoPlano(content);
  return { text, reading: readNote({ text, date, known }) };
}

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);
