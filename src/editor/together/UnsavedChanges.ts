import { mergeUpdates } from 'yjs';
import { newUuid } from '../../platform/uuid';
import {
  type ChangeKey,
  forgetChanges,
  openHere,
  type StoredChange,
  storeChange,
  storeChangeNow,
  storedChanges,
} from './storedChanges';

/** The backend takes most changes sooner, so that nothing has to be written here. */
const STORE_AFTER = 150;

const MOST_IN_A_HURRY = 500_000;

/**
 * The changes of one text that the backend hasn't taken yet. They are kept in the browser too, for a page
 * that is closed before they are taken: the next opening finds them.
 */
export class UnsavedChanges {
  /** By their numbers, the oldest first. */
  private readonly waiting = new Map<number, { bytes: Uint8Array; isStored: boolean }>();
  private last = 0;
  private storedKeys: ChangeKey[] = [];
  private readonly opening = newUuid();
  private isWholeStored = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private storing: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly text: string,
    private readonly onCount: (count: number) => void,
  ) {}

  get count() {
    return this.waiting.size;
  }

  /** What an earlier page left behind. */
  find = (): Promise<StoredChange[]> => storedChanges(this.text).catch(() => []);

  /** Answers the change's number. */
  add(bytes: Uint8Array): number {
    this.timer ??= setTimeout(() => this.store(), STORE_AFTER);
    openHere.add(this.opening);
    this.last += 1;
    this.waiting.set(this.last, { bytes, isStored: false });
    this.onCount(this.count);
    return this.last;
  }

  /** The text is closed: whoever finds what is left of them hands it over. */
  leave() {
    openHere.delete(this.opening);
  }

  /** All of them as one change, and their numbers. */
  all(): { numbers: number[]; bytes: Uint8Array } | null {
    if (this.count === 0) return null;
    const bytes = mergeUpdates([...this.waiting.values()].map((change) => change.bytes));
    return { numbers: [...this.waiting.keys()], bytes };
  }

  /** The backend has them. */
  taken(numbers: readonly number[]) {
    for (const number of numbers) this.waiting.delete(number);
    this.onCount(this.count);
    if (this.count > 0) return;
    clearTimeout(this.timer);
    this.timer = undefined;
    this.isWholeStored = false;
    this.inOrder(() => forgetChanges(this.storedKeys.splice(0)));
  }

  /**
   * Writes what still waits into the browser's storage. With `whole` that is the whole text, once: by it a later page
   * can tell in which lines the changes were made.
   */
  store(whole?: () => Uint8Array) {
    clearTimeout(this.timer);
    this.timer = undefined;
    const fresh = [...this.waiting.values()].filter(({ isStored }) => !isStored);
    for (const change of fresh) change.isStored = true;
    if (whole && this.count > 0 && !this.isWholeStored) {
      this.isWholeStored = true;
      this.keep(whole());
    } else if (fresh.length > 0) this.keep(mergeUpdates(fresh.map(({ bytes }) => bytes)));
  }

  /** The same for a page that may be gone before that is done. There is little room: a long text stays out. */
  storeNow(whole: () => Uint8Array) {
    const all = this.all();
    if (!all) return;
    const bytes = whole();
    const change = bytes.length < MOST_IN_A_HURRY ? bytes : all.bytes;
    this.storedKeys.push(storeChangeNow(this.opening, this.text, change));
  }

  private keep(change: Uint8Array) {
    this.inOrder(async () => {
      const key = await storeChange(this.opening, this.text, change);
      if (this.count > 0) this.storedKeys.push(key);
      else await forgetChanges([key]);
    });
  }

  private inOrder(task: () => Promise<unknown>) {
    this.storing = this.storing
      .then(task)
      .catch((error) => console.warn('[together] not kept in this browser:', error));
  }
}
