import { getNoteStates } from '../../backend/calls/days';
import type { RowId } from '../../backend/events';
import { leftTexts } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { messageOf } from '../../platform/messageOf';
import { Viewed } from '../../platform/viewed';
import type { DailyNote } from '../../records/dailyNote';
import { addDays, isoDay } from '../../records/days';
import { textoDeFallo } from '../../ui/textoDeError';
import { DayNote, type NotesBackend, noteKey, readDay } from './DayNote';
import { putNoteCacheEntry, readNoteCache } from './noteCache';

interface DaysView {
  /** Newest first. */
  days: readonly DayNote[];
  /** Nothing can be shown yet. */
  isLoading: boolean;
  /** The day before which older ones are being loaded. */
  loadingFrom: string | null;
  error: Fallo | null;
}

interface Fallo {
  text: string;
  /** Where trying again is more than doing the same once more. */
  retry?: () => unknown;
}

const FIRST_DAYS = 7;
const MORE_DAYS = 5;
const TRY_AGAIN_MS = 10_000;

/** The notes of one workspace, a day each, as far back as somebody has looked. */
export class DailyStore extends Viewed<DaysView> {
  /** Told of a day that is closed while somebody's cursor stands in it. */
  onTaken: (day: DayNote) => void = () => {};
  private nextDate = '';
  /** Days that could not be read. They are asked for again later. */
  private readonly missing = new Set<string>();
  private readonly loading = new Map<string, Promise<DayNote>>();
  private stops: (() => void)[] = [];
  private isOpen = false;
  private again: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly backend: NotesBackend) {
    super({ days: [], isLoading: true, loadingFrom: null, error: null });
  }

  /** Returns what ends it. What is typed is saved all the same. */
  open(): () => void {
    this.isOpen = true;
    for (const day of this.view.days) this.stops.push(day.open());
    void this.loadInitialDays();
    return () => {
      this.isOpen = false;
      clearTimeout(this.again);
      for (const stop of this.stops.splice(0)) stop();
    };
  }

  day(date: string | null): DayNote | undefined {
    return this.view.days.find((day) => day.date === date);
  }

  showError(text: string | null, retry?: Fallo['retry']) {
    this.show({ error: text === null ? null : { text, retry } });
  }

  private showRefusal(error: unknown) {
    if (error === null) return this.showError(null);
    this.showError(`${traducir('Error al guardar:')} ${textoDeFallo(messageOf(error))}`);
  }

  /** The last days: those that the device has at once, and all as the server has them. */
  private async loadInitialDays() {
    const today = isoDay();
    const dates = Array.from({ length: FIRST_DAYS }, (_, ago) => addDays(today, -ago));
    this.nextDate = addDays(today, -FIRST_DAYS);
    const cache = readNoteCache(this.backend.workspaceId);
    for (const date of dates) {
      const note = cache[date];
      if (note) this.add({ ...note, date });
    }
    const known = this.view.days.map(({ date }) => date);
    if (known.length > 0) this.show({ isLoading: false });
    const unknown = dates.filter((date) => !known.includes(date));
    await Promise.all([this.refresh(known), this.load(unknown)]);
    this.show({ isLoading: false });
    await this.load(await this.leftDays());
  }

  /** Today's note was read with the workspace. It can be written in while all others are still under way. */
  bring(note: DailyNote) {
    if (note.date !== isoDay() || this.day(note.date)) return;
    this.add(note);
    this.show({ isLoading: false });
  }

  /** Older days, too, where an earlier page could not save what was written. */
  private async leftDays(): Promise<string[]> {
    const ofNotes = noteKey(this.backend.workspaceId, '');
    const keys = (await leftTexts()).filter((key) => key.startsWith(ofNotes));
    return keys.map((key) => key.slice(ofNotes.length));
  }

  /** The day of that date, read if it isn't there yet. */
  loadDay(date: string): Promise<DayNote> {
    const known = this.day(date);
    if (known) return Promise.resolve(known);
    const loading =
      this.loading.get(date) ??
      readDay(this.backend, date)
        .then((note) => {
          putNoteCacheEntry(this.backend.workspaceId, note);
          const day = this.add(note);
          if (day.isNews(note)) void day.refresh().catch(() => {});
          return day;
        })
        .finally(() => this.loading.delete(date));
    this.loading.set(date, loading);
    return loading;
  }

  /** Five days more. After a failure the same ones are next. */
  async loadMoreDays(): Promise<void> {
    const { isLoading, loadingFrom } = this.view;
    if (isLoading || loadingFrom || this.missing.size > 0) return;
    this.show({ loadingFrom: this.nextDate });
    const dates = Array.from({ length: MORE_DAYS }, (_, ago) => addDays(this.nextDate, -ago));
    if (await this.load(dates)) this.nextDate = addDays(this.nextDate, -MORE_DAYS);
    this.show({ loadingFrom: null });
  }

  /** Answers whether all of them are there. */
  private async load(dates: readonly string[]): Promise<boolean> {
    const results = await Promise.allSettled(dates.map((date) => this.loadDay(date)));
    const failed = dates.filter((_, index) => results[index]?.status === 'rejected');
    // Told once: whoever closed the message knows.
    const isNews = failed.some((date) => !this.missing.has(date));
    for (const date of dates) this.missing.delete(date);
    for (const date of failed) this.missing.add(date);
    if (failed.length === 0) return true;
    if (isNews) {
      this.showError(traducir('No se pudieron leer todos los días.'), () => this.catchUp());
    }
    this.tryAgain();
    return false;
  }

  /** A page that nobody sees catches up when somebody does. */
  private tryAgain() {
    clearTimeout(this.again);
    if (!this.isOpen) return;
    this.again = setTimeout(() => document.hidden || void this.catchUp(), TRY_AGAIN_MS);
  }

  private add(note: DailyNote): DayNote {
    const known = this.day(note.date);
    if (known) return known;
    const day = new DayNote(this.backend, note, (error) => this.showRefusal(error));
    day.onTaken = () => this.onTaken(day);
    const days = [...this.view.days, day].sort((a, b) => (a.date < b.date ? 1 : -1));
    this.stops.push(day.open());
    this.show({ days });
    return day;
  }

  /** Another day has begun since the newest one. */
  get isOfYesterday(): boolean {
    const [newest] = this.view.days;
    return !newest || newest.date < isoDay();
  }

  /** After a break: what is missing, what is new, and today, if it is another day by now. */
  async catchUp(): Promise<void> {
    if (this.view.isLoading) return;
    const missing = [...new Set([...this.missing, ...(this.isOfYesterday ? [isoDay()] : [])])];
    const known = this.view.days.map(({ date }) => date);
    if (missing.length > 0 && (await this.load(missing))) this.show({ error: null });
    await this.refresh(known);
  }

  /** Others changed notes: those rows, or nobody knows which. */
  followChanges(rows: readonly RowId[] | null | undefined) {
    if (!rows) return void this.catchUp();
    const ids = rows.map(String);
    const changed = this.view.days.filter((day) => {
      const { id } = day.getView();
      return id === null || ids.includes(String(id));
    });
    void this.refresh(changed.map(({ date }) => date));
  }

  /** Reads those days anew that the server has otherwise. */
  private async refresh(dates: readonly string[]): Promise<void> {
    if (dates.length === 0) return;
    const { workspaceId, getToken } = this.backend;
    const states = await getNoteStates(workspaceId, dates, getToken());
    const changed = states.filter((state) => this.day(state.date)?.isNews(state));
    await Promise.allSettled(changed.map(({ date }) => this.day(date)?.refresh()));
  }

  async saveAll(): Promise<void> {
    await Promise.allSettled(this.view.days.map((day) => day.saveNow()));
  }
}
