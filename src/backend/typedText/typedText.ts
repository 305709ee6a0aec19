import { type Draft, DraftPlace, presentPerson } from './drafts';

export type SaveState = 'idle' | 'saving' | 'saved' | 'error';
/** Gets what is to be saved and what the server had before. */
export type Save<Value> = (value: Value, confirmed: Value) => unknown;
/** Unites a text with the one that the server has by now. Both grew from `base`. */
export type Merge<Value> = (mine: Value, base: Value, theirs: Value) => Value;

/** For a text that is edited together: what is shared holds everybody's words, also those of this device. */
export const keepShared = <Value>(_mine: Value, _base: Value, theirs: Value): Value => theirs;

/** What a save answers where the server now has another text: with what somebody else wrote in it. */
export class United<Value> {
  constructor(readonly value: Value) {}
}

const RETRIES_MS = [1_000, 2_000, 4_000];
const LATER_MS = 30_000;
/** Also for somebody who types without a pause. */
const SAVE_WITHIN_MS = 10_000;
const SAVED_SHOWN_MS = 2_000;
/** What a crash takes along at most. */
const KEEP_AFTER_MS = 400;

/**
 * Keeps what somebody types into one field until the server has it: what the server last confirmed,
 * what is on the screen, and what is under way. "Unsaved" is the difference. It outlives the screen,
 * so that whoever leaves has the last words saved all the same, under the field's own key.
 */
export class TypedText<Value> {
  state: SaveState = 'idle';
  /** Has the screen tell what was typed an instant ago, before it gets another text or is gone. */
  readTyping = () => {};
  private save: Save<Value> | null = null;
  private quiet: Timer;
  /** When what was typed first has to be saved. */
  private saveBy = 0;
  private later: Timer;
  private running: Promise<void> | null = null;
  private readonly listeners = new Set<() => void>();
  private readonly person = presentPerson();
  private readonly place: DraftPlace<Value>;
  private keeping: Timer;
  /** The newest text is somebody else's, who saves it. */
  private isOthers = false;
  private isEnded = false;
  /** What is on the screen. */
  private latest: Value;

  constructor(
    readonly key: string,
    private confirmed: Value,
    private readonly merge: Merge<Value> = (mine) => mine,
    private readonly onFinished = () => {},
  ) {
    this.latest = confirmed;
    this.place = new DraftPlace(this.person, key);
  }

  get value(): Value {
    return this.latest;
  }

  get isUnsaved(): boolean {
    return this.latest !== this.confirmed && !this.isOthers;
  }

  /** The server's text, read anew. It counts unless there is newer typing: then the next save tells. */
  confirm(value: Value) {
    if (this.isUnsaved || this.running) return;
    this.confirmed = value;
    // The screen follows whoever is writing there.
    if (!this.isOthers) this.change(value);
  }

  /** The text as somebody else who has it open wrote on. They save that: only own words are saved from here. */
  hear(value: Value) {
    this.isOthers = !this.isUnsaved && !this.running;
    this.latest = value;
  }

  type(value: Value, delay: number) {
    if (value === this.latest && !this.isOthers) return;
    this.isOthers = false;
    this.latest = value;
    if (this.merge !== keepShared) this.keepSoon();
    this.saveAfter(delay);
  }

  /** For what is sent as a whole, and saved by nobody until then. Empty again, it is forgotten. */
  write(value: Value) {
    this.change(value);
    if (this.isUnsaved) this.keepSoon();
    else this.place.forget();
  }

  /** Begins with the text of an earlier page too, once it is known how to save it. */
  saveWith(save: Save<Value>, delay: number) {
    const isFirst = !this.save;
    this.save = save;
    if (isFirst && this.isUnsaved) this.saveAfter(delay);
  }

  /** Takes in what earlier pages left of it, the newest first. Whoever typed on since has the last word. */
  recover(drafts: readonly Draft<Value>[]) {
    const { confirmed, merge } = this;
    // Who has it open together shows all of that, and more by now.
    if (merge === keepShared) return;
    this.readTyping();
    let text = this.latest;
    for (const { value, base } of drafts) {
      const isOfNow = base === confirmed || value === confirmed;
      const left = isOfNow ? value : merge(value, base, confirmed);
      if (text === confirmed) text = left;
      else text = merge(text, confirmed, left);
    }
    if (text === this.latest) return;
    this.isOthers = false;
    this.change(text);
    this.keepOnDevice();
    if (this.save) this.saveAfter(0);
  }

  /** Saves what is unsaved: one save at a time, the newest text next. Never throws. */
  flush(): Promise<void> {
    clearTimeout(this.quiet);
    clearTimeout(this.later);
    this.saveBy = 0;
    this.running ??= this.saveAll().finally(() => {
      this.running = null;
      this.onFinished();
    });
    return this.running;
  }

  /** For a page that may not come back. Answers whether the text is safe. */
  keepOnDevice(): boolean {
    this.readTyping();
    return this.isEnded || !this.isUnsaved || this.place.keepNow(this.draft);
  }

  /** Nothing of it is saved any more. With `isLeft`, the device keeps it until its person is back. */
  end({ isLeft }: { isLeft: boolean }) {
    if (isLeft && this.isUnsaved) this.place.keepNow(this.draft, '');
    this.isEnded = true;
    for (const timer of [this.quiet, this.later, this.keeping]) clearTimeout(timer);
  }

  get draft(): Draft<Value> {
    return { value: this.latest, base: this.confirmed };
  }

  private keepSoon() {
    this.keeping ??= setTimeout(() => {
      this.keeping = undefined;
      if (this.isUnsaved && !this.isEnded) void this.place.keep(this.draft);
    }, KEEP_AFTER_MS);
  }

  /** Nobody, or somebody else, may be signed in by now. */
  get isOfPresentPerson(): boolean {
    return this.person === presentPerson();
  }

  get isWatched(): boolean {
    return this.listeners.size > 0;
  }

  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => {
      this.listeners.delete(listener);
      if (!this.isWatched) void this.flush();
    };
  };

  private saveAfter(delay: number) {
    clearTimeout(this.quiet);
    this.show('saving');
    this.saveBy ||= Date.now() + SAVE_WITHIN_MS;
    const wait = Math.min(delay, this.saveBy - Date.now());
    this.quiet = setTimeout(() => void this.flush(), wait);
  }

  private async saveAll() {
    let failures = 0;
    while (this.isUnsaved && this.save && !this.isEnded && this.isOfPresentPerson) {
      const value = this.latest;
      this.show('saving');
      try {
        const answer = await this.save(value, this.confirmed);
        this.settle(value, answer instanceof United ? (answer.value as Value) : value);
        failures = 0;
      } catch (error) {
        if (this.isEnded) return;
        void this.place.keep(this.draft);
        const wait = RETRIES_MS[failures++];
        if (wait === undefined) return this.tryLater(error);
        await new Promise((resolve) => setTimeout(resolve, wait));
      }
    }
    if (this.isUnsaved || this.isEnded) return;
    this.place.forget();
    if (this.state === 'idle') return;
    this.show('saved');
    setTimeout(() => this.state === 'saved' && this.show('idle'), SAVED_SHOWN_MS);
  }

  /** What was typed during the save grew from the text that was sent. */
  private settle(sent: Value, stored: Value) {
    this.confirmed = stored;
    if (stored === sent) return;
    this.change(this.latest === sent ? stored : this.merge(this.latest, sent, stored));
  }

  private change(latest: Value) {
    if (latest === this.latest) return;
    this.latest = latest;
    this.tell();
  }

  private tryLater(error: unknown) {
    console.error('Auto-save failed:', error);
    this.show('error');
    this.later = setTimeout(() => void this.flush(), LATER_MS);
  }

  private show(state: SaveState) {
    if (state === this.state) return;
    this.state = state;
    this.tell();
  }

  private tell() {
    for (const listener of this.listeners) listener();
  }
}

type Timer = ReturnType<typeof setTimeout> | undefined;
