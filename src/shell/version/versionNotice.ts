import { readText, writeText } from '../../platform/storage';

const LAST_NOTICE_KEY = 'qv:aviso-version-ultimo';
const HOUR_MS = 3_600_000;
const EARLY_PAUSE_MS = 600_000;

/**
 * Decides when the notice of a new version may show. Most people see it once an hour at most, also
 * across reloads; accounts that get early notices see it at once.
 */
export class VersionNotice {
  due = false;
  private known = false;
  private early = false;
  private waitsForEarlierNotice = false;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly onChange: (due: boolean) => void) {}

  newVersionSeen(): void {
    if (this.known) return;
    this.known = true;
    const wait = this.early ? 0 : lastNotice() + HOUR_MS - Date.now();
    if (wait > 0) {
      this.waitsForEarlierNotice = true;
      this.showIn(wait);
    } else {
      this.show();
    }
  }

  /** Often known only after the first check. */
  setEarly(early: boolean): void {
    this.early = early;
    if (early && this.waitsForEarlierNotice) this.show();
  }

  hide(): void {
    this.waitsForEarlierNotice = false;
    this.setDue(false);
    this.showIn(this.early ? EARLY_PAUSE_MS : HOUR_MS);
  }

  stop(): void {
    clearTimeout(this.timer);
  }

  private show(): void {
    clearTimeout(this.timer);
    this.waitsForEarlierNotice = false;
    writeText(LAST_NOTICE_KEY, String(Date.now()));
    this.setDue(true);
  }

  private showIn(wait: number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.show(), wait);
  }

  private setDue(due: boolean): void {
    this.due = due;
    this.onChange(due);
  }
}

function lastNotice(): number {
  return Number(readText(LAST_NOTICE_KEY)) || 0;
}
