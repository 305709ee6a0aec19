import * as Y from 'yjs';
import { documentYjsClaim, documentYjsSave, documentYjsSeed } from '../../backend/calls/documents';
import { untilAnswered } from '../../backend/untilAnswered';
import { fromBase64, toBase64 } from '../../platform/base64';
import type { CollabState } from '../../records/coediting';
import { uniteStates } from '../../records/keepWords';
import { lettersOf } from '../../records/letters/Letters';
import { serialize } from '../area/serialize';
import type { RichEditor } from '../schema';
import { type SharedItem, SharedText } from './SharedText';
import {
  blocksOf,
  changeByHand,
  changeFromOutside,
  changeToStored,
  isKnownChange,
  isKnownText,
  newText,
  saysTheSame,
} from './sharedBlocks';
import type { SharedSession } from './types';

const LONGEST_WORD = 2_000;
/** By then the owner has read the stored text itself. */
const STEP_AFTER = 3_000;

/** A rich text that is open together with others. */
export class SharedDocument extends SharedText {
  readonly fragment = blocksOf(this.doc);
  private isReadable = true;
  private session: SharedSession | null = null;

  constructor(item: SharedItem) {
    super(newText(), item);
    lettersOf(this.doc);
    this.provider.isKnown = (change) => isKnownChange(change) || this.stop();
    this.provider.onExterno = () => void this.followOutside();
    this.provider.onBeforeSave = () => this.reunite();
  }

  /** After a break: what others did meanwhile comes in first, so that nobody's words lose their place. */
  private async reunite() {
    const { state } = await this.ask();
    const theirs = state && fromBase64(state);
    if (!theirs || !isKnownChange(theirs)) return;
    // Where somebody stops in the middle of a word, the backend unites the two alone.
    const isFree = this.isFree().then(() => true);
    if (!(await Promise.race([isFree, this.pause(LONGEST_WORD).then(() => false)]))) return;
    const kept = uniteStates(this.doc, theirs, { take: (change) => this.take(change) });
    if (kept) this.provider.tellKept(kept);
  }

  /**
   * A page that closed too soon may have left the stored text behind what was written: then the owner of
   * this editor hears of it. Returns what ends it.
   */
  keepOwnerInStep(session: SharedSession): () => void {
    if (!this.provider.canEdit) return () => {};
    this.session = session;
    const timer = setTimeout(() => {
      const content = session.content();
      if (content === serialize(session.editor.prosemirrorState.doc)) return;
      // What can't be read is left alone.
      const isRead = session.blocksOf(content) !== null;
      if (isRead && !saysTheSame(this.doc, content)) session.report();
    }, STEP_AFTER);
    return () => {
      clearTimeout(timer);
      this.session = null;
    };
  }

  /** For what comes too late for the editor, such as a file. Answers what the text says then. */
  async changeClosed<Result>(change: (editor: RichEditor) => Result) {
    const { entityId, entityType } = this.item;
    const { state } = await untilAnswered(() => this.ask(toBase64(Y.encodeStateVector(this.doc))));
    if (state) this.take(fromBase64(state));
    const { bytes, ...changed } = changeByHand(this.doc, change);
    this.take(bytes);
    await untilAnswered(() => documentYjsSave(entityId, toBase64(bytes), null, entityType));
    return changed;
  }

  /** Something in the text comes from a newer version of the application, and would be taken out of it. */
  private stop(): false {
    this.show({ phase: 'stored', reason: 'outdated' });
    return false;
  }

  protected override prepare(): boolean {
    return isKnownText(this.doc) || this.stop();
  }

  /** Reads the stored text into the shared state, which one client alone may do. */
  protected async beginState(): Promise<boolean> {
    const { entityId, entityType } = this.item;
    if (!this.isReadable) return false;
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

  protected override async followStored({
    outside,
    content,
    base = '',
  }: Omit<CollabState, 'state'>): Promise<boolean> {
    if (!outside || content === null || !this.provider.canEdit) return false;
    const isNews = !saysTheSame(this.doc, content);
    const change = isNews ? changeFromOutside(this.doc, { base, content }) : NOTHING;
    const { entityId, entityType } = this.item;
    const seed = { state: toBase64(change), outside };
    const { seeded } = await documentYjsSeed(entityId, seed, null, entityType);
    await this.isFree();
    if (seeded) this.take(change);
    // Stored is what the outside one wrote, without what it hadn't seen.
    if (seeded && !saysTheSame(this.doc, content)) this.session?.report();
    return true;
  }

  /** All who have the text open hear of it at once: the first to move spares the others the work. */
  private async followOutside() {
    if (this.item.entityType !== 'document' || !this.provider.canEdit) return;
    if (await this.pause(300 + Math.random() * 1_200)) this.refresh();
  }
}

const NOTHING = new Uint8Array([0, 0]);
