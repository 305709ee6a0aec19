import type { DayNote, NotesBackend } from '../store/DayNote';
import { DayLines, type HowToRead } from './DayLines';

/** The lines of every day that somebody has looked at. */
export class LinesStore {
  private readonly days = new Map<DayNote, DayLines>();

  constructor(
    private readonly backend: NotesBackend & { isReadOnly: boolean },
    private how: HowToRead,
  ) {}

  of(day: DayNote): DayLines {
    const lines = this.days.get(day) ?? new DayLines(day, this.how, this.backend);
    this.days.set(day, lines);
    return lines;
  }

  /** The atlas has other names by now. */
  readBy(how: HowToRead) {
    if (JSON.stringify(how) === JSON.stringify(this.how)) return;
    this.how = how;
    for (const lines of this.days.values()) lines.readBy(how);
  }
}
