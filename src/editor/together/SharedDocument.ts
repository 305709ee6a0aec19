import * as Y from 'yjs';
import { ServerFunctionError } from '../../backend/caller';
import { documentYjsClaim, documentYjsGet, documentYjsSeed } from '../../backend/calls/documents';
import { fromBase64, toBase64 } from '../../platform/base64';
import { messageOf } from '../../platform/messageOf';
import type { CoeditedType, CollabState } from '../../records/coediting';
import { CollabProvider, type CollabUser, PERSIST } from './CollabProvider';
import {
  blocksOf,
  changeFromOutside,
  changeToStored,
  isKnownChange,
  isKnownText,
  newText,
  saysTheSame,
} from './sharedBlocks';
import type { SharedSession } from './types';

export interface TogetherView {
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

interface SharedItem {
  entityType: CoeditedType;
  entityId: number | string;
  user: CollabUser;
  canEdit: boolean;
}

const ASK_AGAIN_AFTER = 500;
/** So long one looks at nothing. */
const PATIENCE = 2_500;
/** By then the owner has read the stored text itself. */
const STEP_AFTER = 3_000;
const TELL_AFTER = 2_500;

/** One rich text that is open together with others, from asking for it until it is closed. */
export class SharedDocument {
  readonly doc = newText();
  readonly fragment = blocksOf(this.doc);
  readonly provider: CollabProvider;

  private view: TogetherView = {
    phase: 'loading',
    content: null,
    reason: null,
    isUnsaved: false,
  };
  private readonly viewers = new Set<() => void>();
  private readonly closing = new AbortController();
  private unsavedTimer: ReturnType<typeof setTimeout> | undefined;
  private refreshing: Promise<void> = Promise.resolve();
  private isReadable = true;

  constructor(readonly item: SharedItem) {
    this.provider = new CollabProvider(this.doc, item);
  }

  readonly subscribe = (draw: () => void) => {
    this.viewers.add(draw);
    return () => this.viewers.delete(draw);
  };
  readonly getView = () => this.view;

  private show(change: Partial<TogetherView>) {
    if (this.closing.signal.aborted) return;
    this.view = { ...this.view, ...change };
    for (const draw of this.viewers) draw();
  }

  /** Returns what closes it. */
  open(): () => void {
    const { provider } = this;
    provider.onUnsaved = (count) => this.followUnsaved(count);
    provider.onJoined = () => this.refresh();
    provider.onExterno = () => void this.followOutside();
    provider.isKnown = (change) => isKnownChange(change) || this.stop();
    provider.connect();
    this.load().catch((error) => console.error('[together]', error));
    return () => {
      this.closing.abort();
      clearTimeout(this.unsavedTimer);
      provider.destroy();
    };
  }

  /**
   * A page that closed too soon may have left the stored text behind what was written: then the owner of
   * this editor hears of it. Returns what ends it.
   */
  keepOwnerInStep(session: SharedSession): () => void {
    if (!this.provider.canEdit) return () => {};
    const timer = setTimeout(() => {
      // What can't be read is left alone.
      const isRead = session.blocksOf(session.content()) !== null;
      if (isRead && !saysTheSame(this.doc, session.content())) session.report();
    }, STEP_AFTER);
    return () => clearTimeout(timer);
  }

  private async load() {
    const left = this.provider.canEdit ? await this.provider.unsaved.find() : null;
    void this.pause(PATIENCE).then(() => {
      if (this.view.phase === 'loading') this.show({ phase: 'stored', reason: 'unreachable' });
    });
    for (let tries = 1; !(await this.begin()); tries++) {
      if (!(await this.pause(Math.min(tries * ASK_AGAIN_AFTER, 10 * ASK_AGAIN_AFTER)))) return;
    }
    if (left) this.take(left);
    if (!isKnownText(this.doc)) return void this.stop();
    this.show({ phase: 'open', reason: null });
    if (left) this.provider.tellUnsaved();
    this.refresh();
  }

  /** Something in the text comes from a newer version of the application, and would be taken out of it. */
  private stop(): false {
    this.show({ phase: 'stored', reason: 'outdated' });
    return false;
  }

  /** Takes the shared state. Where nobody has begun it yet, this page may; until then there is none. */
  private async begin(): Promise<boolean> {
    try {
      const { state, content, read_only: isReadOnly } = await this.ask();
      if (isReadOnly) this.provider.canEdit = false;
      if (state) {
        this.take(fromBase64(state));
        return true;
      }
      if (this.provider.canEdit && this.isReadable && (await this.seed())) return true;
      this.show({ phase: 'stored', content, reason: null });
    } catch (error) {
      console.warn('[together] no shared text yet:', messageOf(error));
      const isRefused = error instanceof ServerFunctionError && error.status < 500;
      this.show({ phase: 'stored', reason: isRefused ? null : 'unreachable' });
    }
    return false;
  }

  private async seed(): Promise<boolean> {
    const { entityId, entityType } = this.item;
    const claim = await documentYjsClaim(entityId, null, entityType);
    if (!claim.claimed) return false;
    const change = this.readStored(claim.content ?? '');
    if (!change) return false;
    const seed = { state: toBase64(change), claim: claim.claim };
    const { seeded } = await documentYjsSeed(entityId, seed, null, entityType);
    if (seeded) this.take(change);
    return seeded === true;
  }

  private readStored(content: string): Uint8Array | null {
    try {
      return changeToStored(this.doc, content);
    } catch {
      // The editor that shows the stored text says what is wrong with it.
      this.isReadable = false;
      return null;
    }
  }

  private ask(since?: string): Promise<CollabState> {
    const { entityId, entityType } = this.item;
    return documentYjsGet(entityId, null, entityType, since);
  }

  private take(change: Uint8Array) {
    Y.applyUpdate(this.doc, change, PERSIST);
  }

  /** Asks for what was missed, and for texts that were written outside of the editors. */
  private refresh() {
    if (this.view.phase !== 'open') return;
    this.refreshing = this.refreshing
      .then(async () => {
        while (await this.catchUp());
      })
      .catch((error) => console.warn('[BNE] escritura externa:', messageOf(error)));
  }

  /** Answers whether there may be more. */
  private async catchUp(): Promise<boolean> {
    if (this.closing.signal.aborted) return false;
    const { state, ...found } = await this.ask(toBase64(Y.encodeStateVector(this.doc)));
    const missed = state && fromBase64(state);
    if (missed && !isKnownChange(missed)) return this.stop();
    if (missed) this.take(missed);
    const { outside, content, base = '' } = found;
    if (!outside || content === null || !this.provider.canEdit) return false;

    const isNews = !saysTheSame(this.doc, content);
    const change = isNews ? changeFromOutside(this.doc, { base, content }) : NOTHING;
    const { entityId, entityType } = this.item;
    const seed = { state: toBase64(change), outside };
    const { seeded } = await documentYjsSeed(entityId, seed, null, entityType);
    if (seeded) this.take(change);
    return true;
  }

  /** All who have the text open hear of it at once: the first to move spares the others the work. */
  private async followOutside() {
    if (this.item.entityType !== 'document' || !this.provider.canEdit) return;
    if (await this.pause(300 + Math.random() * 1_200)) this.refresh();
  }

  private followUnsaved(count: number) {
    if (count === 0) {
      clearTimeout(this.unsavedTimer);
      this.unsavedTimer = undefined;
      if (this.view.isUnsaved) this.show({ isUnsaved: false });
    } else {
      this.unsavedTimer ??= setTimeout(() => this.show({ isUnsaved: true }), TELL_AFTER);
    }
  }

  /** Answers whether the text is still open then. */
  private async pause(ms: number): Promise<boolean> {
    await new Promise((resolve) => setTimeout(resolve, ms));
    return !this.closing.signal.aborted;
  }
}

const NOTHING = new Uint8Array([0, 0]);
