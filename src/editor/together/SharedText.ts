import * as Y from 'yjs';
import { isRefusal } from '../../backend/caller';
import { documentYjsGet } from '../../backend/calls/documents';
import { fromBase64, toBase64 } from '../../platform/base64';
import { messageOf } from '../../platform/messageOf';
import { Viewed } from '../../platform/viewed';
import { type CoeditedType, type CollabState, PERSIST } from '../../records/coediting';
import { CollabProvider, type CollabUser } from './CollabProvider';
import { handOver, sendLeftChanges } from './leftChanges';
import type { StoredChange } from './storedChanges';

export interface SharedItem {
  entityType: CoeditedType;
  entityId: number | string;
  user: CollabUser;
  canEdit: boolean;
}

export interface SharedView {
  /**
   * - loading: not to be seen yet
   * - stored: the stored text can be read, but not written in
   * - open
   */
  phase: 'loading' | 'stored' | 'open';
  /** In "stored": what is stored, unless it is what the owner has. */
  content: string | null;
  /** In "stored": why nothing can be written, where that isn't the person's own right. */
  reason: 'unreachable' | 'outdated' | null;
  /** Changes have been waiting for so long that one should know. */
  isUnsaved: boolean;
}

const ASK_AGAIN_AFTER = 500;
/** So long one looks at nothing. */
const PATIENCE = 2_500;
const TELL_AFTER = 2_500;

/** One text that is open together with others, from asking for it until it is closed. */
export abstract class SharedText extends Viewed<SharedView> {
  readonly provider: CollabProvider;

  private isClosed = false;
  private unsavedTimer: ReturnType<typeof setTimeout> | undefined;
  private refreshing: Promise<void> = Promise.resolve();

  constructor(
    readonly doc: Y.Doc,
    readonly item: SharedItem,
  ) {
    super({ phase: 'loading', content: null, reason: null, isUnsaved: false });
    this.provider = new CollabProvider(doc, item);
  }

  protected override show(change: Partial<SharedView>) {
    if (!this.isClosed) super.show(change);
  }

  /** Returns what closes it. */
  open(): () => void {
    const { provider } = this;
    provider.onUnsaved = (count) => this.followUnsaved(count);
    provider.onReunido = () => this.refresh();
    provider.connect();
    this.load().catch((error) => console.error('[together]', error));
    return () => {
      this.isClosed = true;
      clearTimeout(this.unsavedTimer);
      provider.destroy();
    };
  }

  private async load() {
    const finding = this.provider.canEdit ? this.provider.unsaved.find() : null;
    void this.pause(PATIENCE).then(() => {
      if (this.view.phase === 'loading') this.show({ phase: 'stored', reason: 'unreachable' });
    });
    for (let tries = 1; !(await this.begin()); tries++) {
      if (!(await this.pause(Math.min(tries * ASK_AGAIN_AFTER, 10 * ASK_AGAIN_AFTER)))) return;
    }
    const left = (await finding) ?? [];
    if (left.length > 0) await this.handOver(left);
    if (!this.prepare()) return;
    this.show({ phase: 'open', reason: null });
    this.refresh();
  }

  /** Takes the shared state, if there is one. */
  private async begin(): Promise<boolean> {
    try {
      const { state, content, read_only: isReadOnly } = await this.ask();
      if (isReadOnly) this.provider.canEdit = false;
      if (state) this.take(fromBase64(state));
      if (state || (this.provider.canEdit && (await this.beginState()))) return true;
      this.show({ phase: 'stored', content, reason: null });
    } catch (error) {
      console.warn('[together] no shared text yet:', messageOf(error));
      this.show({ phase: 'stored', reason: isRefusal(error) ? null : 'unreachable' });
    }
    return false;
  }

  /** Begins a text that nobody has opened together yet. Answers whether it could. */
  protected abstract beginState(): Promise<boolean>;

  /** Before the text is shown. Answers whether all that is in it can be. */
  protected prepare(): boolean {
    return true;
  }

  /** Nobody is composing a word in it. */
  protected isFree = () => new Promise<void>((resolve) => this.provider.whenFree(resolve));

  protected ask(since?: string): Promise<CollabState> {
    const { entityId, entityType } = this.item;
    return documentYjsGet(entityId, null, entityType, since);
  }

  /**
   * What an earlier page left comes in by way of the backend alone: several pages may find it, and each would look for
   * a place for its words.
   */
  private async handOver(left: readonly StoredChange[]) {
    try {
      await handOver(this.item, left);
      const { state } = await this.ask(toBase64(Y.encodeStateVector(this.doc)));
      if (state) this.take(fromBase64(state));
    } catch {
      void sendLeftChanges();
    }
  }

  protected take(change: Uint8Array) {
    this.provider.bringIn(change, PERSIST);
  }

  /** Asks for what was missed. */
  protected refresh() {
    if (this.view.phase !== 'open') return;
    this.refreshing = this.refreshing
      .then(async () => {
        while (!this.isClosed && (await this.catchUp()));
      })
      .catch((error) => console.warn('[BNE] escritura externa:', messageOf(error)));
  }

  /** Answers whether there may be more. */
  private async catchUp(): Promise<boolean> {
    const { state, ...found } = await this.ask(toBase64(Y.encodeStateVector(this.doc)));
    const missed = state && fromBase64(state);
    await this.isFree();
    if (missed && this.provider.isKnown?.(missed) === false) return false;
    if (missed) this.take(missed);
    return this.followStored(found);
  }

  /** Brings in what was written outside of the editors. Answers whether there was something. */
  protected async followStored(_found: Omit<CollabState, 'state'>): Promise<boolean> {
    return false;
  }

  private followUnsaved(count: number) {
    if (count > 0) {
      this.unsavedTimer ??= setTimeout(() => this.show({ isUnsaved: true }), TELL_AFTER);
      return;
    }
    clearTimeout(this.unsavedTimer);
    this.unsavedTimer = undefined;
    if (this.view.isUnsaved) this.show({ isUnsaved: false });
  }

  /** Answers whether the text is still open then. */
  protected async pause(ms: number): Promise<boolean> {
    await new Promise((resolve) => setTimeout(resolve, ms));
    return !this.isClosed;
  }
}
