import { mergeUpdates } from 'yjs';
import { forgetChanges, storeChange, storedChanges } from './storedChanges';

/** The backend takes most changes sooner, so that nothing has to be written here. */
const STORE_AFTER = 150;

/**
 * The changes of one text that the backend hasn't taken yet. They are kept in the browser too, for a page
 * that is closed before they are taken: the next opening finds them.
 */
export class UnsavedChanges {
  /** By their numbers, the oldest first. */
  private readonly waiting = new Map<number, { bytes: Uint8Array; isStored: boolean }>();
  private last = 0;
  private storedKeys: number[] = [];
  private timer: ReturnType<typeof setTimeout> | undefined;
  private storing: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly text: string,
    private readonly onCount: (count: number) => void,
  ) {}

  get count() {
    return this.waiting.size;
  }

  /** What an earlier page left behind, as one change. */
  async find(): Promise<Uint8Array | null> {
    const found = await storedChanges(this.text).catch(() => []);
    if (found.length === 0) return null;
    this.storedKeys.push(...found.map(({ key }) => key));
    const bytes = mergeUpdates(found.map((change) => change.bytes));
    this.wait(bytes, true);
    return bytes;
  }

  /** Answers the change's number. */
  add(bytes: Uint8Array): number {
    this.timer ??= setTimeout(this.store, STORE_AFTER);
    return this.wait(bytes, false);
  }

  private wait(bytes: Uint8Array, isStored: boolean): number {
    this.last += 1;
    this.waiting.set(this.last, { bytes, isStored });
    this.onCount(this.count);
    return this.last;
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
    this.inOrder(() => forgetChanges(this.storedKeys.splice(0)));
  }

  /** Writes what still waits into the browser's storage. */
  readonly store = () => {
    clearTimeout(this.timer);
    this.timer = undefined;
    const fresh = [...this.waiting.values()].filter(({ isStored }) => !isStored);
    if (fresh.length === 0) return;
    for (const change of fresh) change.isStored = true;
    const bytes = mergeUpdates(fresh.map((change) => change.bytes));
    this.inOrder(async () => {
      const key = await storeChange(this.text, bytes);
      if (this.count > 0) this.storedKeys.push(key);
      else await forgetChanges([key]);
    });
  };

  private inOrder(task: () => Promise<unknown>) {
    this.storing = this.storing
      .then(task)
      .catch((error) => console.warn('[together] not kept in this browser:', error));
  }
}
