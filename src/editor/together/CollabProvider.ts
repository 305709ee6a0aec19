import {
  Awareness,
  applyAwarenessUpdate,
  encodeAwarenessUpdate,
  removeAwarenessStates,
} from 'y-protocols/awareness';
import * as Y from 'yjs';
import { documentYjsSave } from '../../backend/calls/documents';
import { editTogether } from '../../backend/editedTogether';
import { type ChannelSeat, enterChannel } from '../../backend/pageChannel';
import { storedUser } from '../../backend/tokens';
import { fromBase64, toBase64 } from '../../platform/base64';
import { type CoeditedType, channelOfItem, PERSIST } from '../../records/coediting';
import { naming, namingOnly, type Taken } from '../../records/insideYjs';
import type { Heard } from '../../records/letters/Letters';
import { sendLeftChanges } from './leftChanges';
import { UnsavedChanges } from './UnsavedChanges';

const SAVE_AFTER = 2_500;
/** Also for somebody who types without a pause, while nobody hears them. */
const SAVE_WITHIN = 10_000;
const SAVE_AGAIN_AFTER = 5_000;

/** Saves made right after an editor closes still hold what it showed. */
const LAST_SAVES = 30_000;

export type CollabUser = { name: string; color: string };

/** What editors tell each other, in base64. */
interface CollabMessage {
  /** Of "update" and "sync-reply": a change of the document. */
  u?: string;
  /** Of "update": how much its writer had heard of what others wrote, by their editors' numbers. */
  k?: Record<string, number>;
  /** Of "awareness": who is where. */
  a?: string;
  /** Of "sync-request": what the one who asks has already. */
  v?: string;
}

interface ProviderOptions {
  entityId: number | string;
  entityType?: CoeditedType;
  user?: CollabUser;
  canEdit?: boolean;
}

/**
 * Carries the changes of one shared document to all who have the same text open, and theirs to it. The
 * backend hears them as well and stores them: what it hasn't taken yet is `unsaved`.
 */
export class CollabProvider {
  readonly awareness: Awareness;
  /** The stored text was written by something other than an editor. */
  onExterno: (() => void) | null = null;
  /** The channel is open, so that nothing is missed from now on. */
  onReunido: (() => void) | null = null;
  /**
   * Something is about to come in: what was missed, or a change that somebody made just now. What it
   * returns is called when that is there.
   */
  onBeforeChange: ((heard: Heard) => () => void) | null = null;
  /** Changes that others may not have heard of are about to be saved: brings in what was missed meanwhile. */
  onBeforeSave: (() => Promise<void>) | null = null;
  /** Does what changes the text once nobody's word breaks by it. */
  whenFree: (change: () => void) => void = (change) => change();
  /** Has what changes in the text shown. */
  showChange: (change: () => void) => void = (change) => change();
  /** The cursors of the others are about to be drawn anew. */
  onBeforeDraw: (() => void) | null = null;
  /** The page may be gone the next moment. */
  onBeforeLeaving: (() => void) | null = null;
  /** Whether the editor can show what is in a change. Others aren't taken. */
  isKnown: ((change: Uint8Array) => boolean) | null = null;
  onUnsaved: ((count: number) => void) | null = null;

  readonly unsaved: UnsavedChanges;
  readonly entityId: number | string;
  readonly entityType: CoeditedType;
  canEdit: boolean;
  /** Somebody else's change is being taken in. */
  isHearing = false;
  /** Whose changes came in. */
  readonly writers = new Set<number>();
  private seat: ChannelSeat | null = null;
  private isJoined = false;
  /** What waits for the end of a word. */
  private readonly heard: { change: Uint8Array; known?: CollabMessage['k'] }[] = [];
  private saveTimer: ReturnType<typeof setTimeout> | undefined;
  private saveBy = 0;
  private endSaves: (() => void) | null = null;

  constructor(
    readonly doc: Y.Doc,
    { entityId, entityType = 'document', user, canEdit = true }: ProviderOptions,
  ) {
    this.entityId = entityId;
    this.entityType = entityType;
    this.canEdit = canEdit;
    this.awareness = new Awareness(doc);
    // The editor draws as soon as it can, and hears of it later.
    this.awareness.on('change', () => setTimeout(() => this.onBeforeDraw?.()));
    if (user) this.awareness.setLocalStateField('user', user);
    const name = `${storedUser()?.id}/${entityType}-${entityId}`;
    this.unsaved = new UnsavedChanges(name, (count) => this.onUnsaved?.(count));
  }

  /** Opens the channel. */
  connect(): this {
    if (this.seat) return this;
    this.endSaves = editTogether(this.entityType, this.entityId);
    this.doc.on('update', this.tellChange);
    this.awareness.on('update', this.tellAwareness);
    window.addEventListener('pagehide', this.leavePage);
    this.seat = enterChannel(channelOfItem(this.entityType, this.entityId), {
      hear: (event, payload) => this.hear(event, payload as CollabMessage),
      onJoined: (isAgain) => void this.join(isAgain),
      onLost: () => {
        this.isJoined = false;
      },
    });
    return this;
  }

  destroy() {
    if (!this.seat) return;
    this.unsaved.leave();
    if (this.unsaved.count > 0) {
      this.unsaved.store(this.whole);
      void this.saveSnapshot().then(sendLeftChanges);
    }
    clearTimeout(this.saveTimer);
    window.removeEventListener('pagehide', this.leavePage);
    this.doc.off('update', this.tellChange);
    removeAwarenessStates(this.awareness, [this.doc.clientID], 'destroy');
    this.awareness.off('update', this.tellAwareness);
    this.awareness.destroy();
    this.seat.leave();
    this.seat = null;
    this.isJoined = false;
    if (this.endSaves) setTimeout(this.endSaves, LAST_SAVES);
  }

  /** For the editor's framework, which asks for them. */
  on() {}
  off() {}

  /**
   * Hands the whole state to the backend, which merges it into its own and tells the others. Words whose line they
   * have taken away meanwhile have found another place by then.
   */
  saveSnapshot = async (): Promise<void> => {
    if (!this.canEdit) return;
    try {
      await this.onBeforeSave?.();
      const { numbers = [] } = this.unsaved.all() ?? {};
      await documentYjsSave(this.entityId, toBase64(this.whole()), null, this.entityType);
      this.unsaved.taken(numbers);
    } catch {
      this.saveLater(SAVE_AGAIN_AFTER);
    }
  };

  /** Others can't know these letters yet. */
  private get isUnheard(): (letter: Y.ID) => boolean {
    const first = this.firstUnsaved;
    return ({ client, clock }) => client === first?.client && clock >= first.clock;
  }

  private get firstUnsaved(): Y.ID | undefined {
    const { bytes } = this.unsaved.all() ?? {};
    const client = this.doc.clientID;
    const clock = bytes && Y.parseUpdateMeta(bytes).from.get(client);
    return clock === undefined ? undefined : { client, clock };
  }

  /** The text, which names only what was taken out here: the others say the rest themselves. */
  private readonly whole = () =>
    namingOnly(Y.encodeStateAsUpdate(this.doc), this.unsaved.all()?.bytes);

  private saveLater(pause: number) {
    clearTimeout(this.saveTimer);
    if (!this.seat) return;
    this.saveTimer = setTimeout(() => {
      this.saveBy = Date.now() + SAVE_WITHIN;
      if (this.unsaved.count === 0) return;
      this.unsaved.store(this.whole);
      void this.saveSnapshot();
    }, pause);
  }

  private async join(isAgain: boolean) {
    this.isJoined = true;
    const missed = this.unsaved.all();
    if (isAgain && missed) await this.saveSnapshot();
    else if (missed) void this.say('update', { u: toBase64(missed.bytes) }, missed.numbers);
    void this.say('sync-request', { v: toBase64(Y.encodeStateVector(this.doc)) });
    this.sayPresence([this.doc.clientID]);
    this.onReunido?.();
  }

  private async say(event: string, payload: object, numbers: readonly number[] = []) {
    const isTaken = await this.seat?.say(event, payload).catch(() => false);
    if (isTaken && numbers.length > 0) this.unsaved.taken(numbers);
  }

  private readonly tellChange = (bytes: Uint8Array, origin: unknown) => {
    if (origin === this || origin === PERSIST || !this.canEdit) return;
    const payload = { u: toBase64(bytes), k: this.known() };
    const number = this.unsaved.add(bytes);
    if (this.unsaved.count === 1) this.saveBy = Date.now() + SAVE_WITHIN;
    this.seat?.tellPage('update', payload);
    if (this.isJoined) void this.say('update', payload, [number]);
    this.saveLater(Math.min(SAVE_AFTER, this.saveBy - Date.now()));
  };

  private readonly tellAwareness = (
    { added, updated, removed }: Record<'added' | 'updated' | 'removed', number[]>,
    origin: unknown,
  ) => {
    if (origin !== this) this.sayPresence([...added, ...updated, ...removed]);
  };

  /** Everybody on the channel hears it from here: nobody has to pass on what others said. */
  private sayPresence(clients: number[]) {
    const own = clients.filter((client) => client === this.doc.clientID);
    if (own.length === 0) return;
    const payload = { a: toBase64(encodeAwarenessUpdate(this.awareness, own)) };
    this.seat?.tellPage('awareness', payload);
    if (this.isJoined) void this.say('awareness', payload);
  }

  private readonly leavePage = () => {
    this.onBeforeLeaving?.();
    this.unsaved.storeNow(this.whole);
    this.unsaved.store(this.whole);
    removeAwarenessStates(this.awareness, [this.doc.clientID], 'window-unload');
  };

  private hear(event: string, { u, k: known, a, v }: CollabMessage) {
    if ((event === 'update' || event === 'sync-reply') && u) {
      const change = fromBase64(u);
      if (this.isKnown?.(change) === false) return;
      this.heard.push({ change, known });
      this.whenFree(() => {
        for (const { change, known } of this.heard.splice(0)) this.take(change, known);
      });
    }
    if (event === 'awareness' && a) applyAwarenessUpdate(this.awareness, fromBase64(a), this);
    if (event === 'externo') this.onExterno?.();
    if (event === 'sync-request' && this.canEdit) this.answer(v);
  }

  private take(change: Uint8Array, known?: CollabMessage['k']) {
    for (const writer of Y.parseUpdateMeta(change).from.keys()) this.writers.add(writer);
    this.bringIn(change, this, known);
  }

  /** Brings in a change. Own words that it takes along unheard find their place again, and the others hear of it. */
  bringIn(change: Uint8Array, origin: unknown, known?: CollabMessage['k']) {
    const { doc, isUnheard } = this;
    const isKnown = (letter: Y.ID) => {
      const heard = known?.[letter.client];
      return heard === undefined ? !isUnheard(letter) : letter.clock < heard;
    };
    const goOn = this.onBeforeChange?.({ change, isKnown, isWhole: !known });
    this.isHearing = origin === this;
    try {
      this.showChange(() => Y.applyUpdate(doc, change, origin));
    } finally {
      this.isHearing = false;
      goOn?.();
    }
  }

  /** What this editor has heard of whoever else may be writing. */
  private known(): Record<string, number> {
    const others = new Set([...this.writers, ...this.awareness.getStates().keys()]);
    const { store } = this.doc;
    return Object.fromEntries([...others].map((client) => [client, Y.getState(store, client)]));
  }

  /** Says of which letters somebody has taken care. */
  tellKept(letters: Taken) {
    if (letters.clients.size > 0) this.tellChange(naming(letters), null);
  }

  private answer(vector: string | undefined) {
    const missing = Y.encodeStateAsUpdate(this.doc, vector ? fromBase64(vector) : undefined);
    void this.say('sync-reply', { u: toBase64(missing) });
    this.sayPresence([this.doc.clientID]);
  }
}
