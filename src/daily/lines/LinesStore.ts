import type { KnownNames } from '../../records/lines/names';
import type { DayNote, NotesBackend } from '../store/DayNote';
import { DayLines } from './DayLines';

/** The lines of every day that somebody has looked at. */
export class LinesStore {
  private readonly days = new Map<DayNote, DayLines>();

  constructor(
    private readonly backend: NotesBackend & { isReadOnly: boolean },
    private known: KnownNames,
  ) {}

  of(day: DayNote): DayLines {
    const lines = this.days.get(day) ?? new DayLines(day, this.known, this.backend);
    this.days.set(day, lines);
    return lines;
  }

  /** The atlas has other names by now. */
  setKnown(known: KnownNames) {
    if (JSON.stringify(known) === JSON.stringify(this.known)) return;
    this.known = known;
    for (const lines of this.days.values()) lines.setKnown(known);
  }
}
