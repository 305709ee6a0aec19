import { type ChannelSeat, enterChannel } from '../../backend/pageChannel';
import { createSignal } from '../../platform/signal';
import { isRecord } from '../../records/isRecord';
import { dondeEstoy, TAB_ID } from '../thisPage';
import type {
  MirrorAction,
  RecordingPresence,
  SourceCallbacks,
  SourceMeta,
  SourceState,
} from './RecordingMirrorContext';
import { createSharedNotes } from './sharedNotes';
import { createStopRequest, type StopRequest } from './stopRequest';

const LONGEST_TITLE = 120;
const LONGEST_AWAY_MS = 20_000;

export interface MirrorState {
  /** A recording of the same person on another page, in whichever workspace. */
  peer: RecordingPresence | null;
  transcript: string;
  notes: string;
  isSource: boolean;
  stop: StopRequest | null;
}

const NOTHING: MirrorState = { peer: null, transcript: '', notes: '', isSource: false, stop: null };

/** What pages say to each other: a transcript, notes, a command. */
type RecordingBroadcast = {
  t: { text?: string };
  /** `before` is what the sender's notes grew from. */
  n: { text?: string; before?: string; from?: string };
  c: { action?: string; from?: string; session?: string };
};

interface Source extends SourceState {
  meta: SourceMeta;
  startedAt: number;
  callbacks: SourceCallbacks;
}

/** This page among all those of its person: it records, or it follows the one that does. */
export function createMirror(self = TAB_ID) {
  let state = NOTHING;
  let seat: ChannelSeat | null = null;
  let isJoined = false;
  let source: Source | null = null;
  let heardNotes: string | null = null;
  let present = new Set<string>();
  /** When this page was on the channel again after a break. */
  let backAt = Number.NEGATIVE_INFINITY;
  let missing: ReturnType<typeof setTimeout> | undefined;
  const changed = createSignal();

  function set(change: Partial<MirrorState>): void {
    state = { ...state, ...change };
    changed.tell();
  }

  const isAlone = () => [...present].every((session) => session === self);

  /** Whoever comes, or comes back, is told everything anyway. */
  function say<Event extends keyof RecordingBroadcast>(
    event: Event,
    payload: RecordingBroadcast[Event],
  ): void {
    if (isJoined && !isAlone()) seat?.say(event, payload).catch(() => {});
  }

  const notes = createSharedNotes({
    own: () => (source ? source.notes : state.notes),
    isSource: () => source !== null,
    canTell: () => isJoined && !isAlone(),
    tell: async (told) => (await seat?.say('n', { ...told, from: self })) ?? false,
  });

  function hearNotes(told: RecordingBroadcast['n']): void {
    const text = notes.hear({ ...told, text: told.text ?? '' });
    if (source) {
      heardNotes = text;
      source = { ...source, notes: text };
      source.callbacks.onRemoteNotes(text);
    } else set({ notes: text });
  }

  const stopRequest = createStopRequest({
    send: (session) => say('c', { action: 'stop', from: self, session }),
    onChange: (stop) => set({ stop }),
  });

  const showSelf = () => seat?.show(presenceOf(self, source));

  function tellAll(): void {
    if (!source) return;
    showSelf();
    say('t', { text: source.transcript });
    notes.sayNow(source.notes);
  }

  /** After a break, the page that records may come back later than this one. */
  function followPeer(peer: RecordingPresence | null, pages: readonly RecordingPresence[]): void {
    clearTimeout(missing);
    const wait = backAt + LONGEST_AWAY_MS - Date.now();
    const isThere = pages.some(({ session }) => session === state.peer?.session);
    const isAwaited = !peer && state.peer && !isThere && wait > 0;
    if (isAwaited) missing = setTimeout(() => set({ peer: null }), wait);
    else set({ peer });
  }

  function onPresence(records: readonly object[]): void {
    const pages = records as readonly RecordingPresence[];
    const isOther = (page: RecordingPresence) =>
      page.recording && page.is_source && page.session !== self;
    const before = present;
    present = new Set(pages.map(({ session }) => session));
    followPeer(pages.findLast(isOther) ?? null, pages);
    stopRequest.look(pages);
    if ([...present].every((session) => session === self || before.has(session))) return;
    notes.sayNow();
    tellAll();
  }

  function hear(event: string, payload: unknown) {
    if (!isRecord(payload) || payload.from === self) return;
    if (event === 't' && !source) set({ transcript: textIn(payload.text) ?? '' });
    if (event === 'n') hearNotes({ text: textIn(payload.text), before: textIn(payload.before) });
    if (event === 'c') obey(payload);
  }

  function obey({ action, session }: RecordingBroadcast['c']): void {
    if (!source || (session && session !== self)) return;
    if (action === 'sync') tellAll();
    else if (isAction(action)) source.callbacks.onCommand(action);
  }

  return {
    getState: () => state,
    subscribe: changed.listen,

    /** Answers the function that leaves the person's pages again. */
    join(userId: string): () => void {
      const own = enterChannel(
        `rec-session-${userId}`,
        {
          hear,
          onPresence,
          onJoined(isAgain) {
            isJoined = true;
            if (isAgain) backAt = Date.now();
            // Before the page that records tells what it knows.
            notes.sayNow();
            showSelf();
            tellAll();
          },
          onLost() {
            isJoined = false;
            // Who is still there is told anew.
            present = new Set();
          },
        },
        { linger: 0 },
      );
      seat = own;
      return () => {
        own.leave();
        seat = null;
        isJoined = false;
        present = new Set();
        clearTimeout(missing);
        notes.reset();
        stopRequest.drop();
        set({ ...NOTHING, isSource: state.isSource });
      };
    },

    sendCommand(action: MirrorAction) {
      const { peer } = state;
      if (action === 'stop' && peer) return stopRequest.stop(peer);
      say('c', { action, from: self, ...(peer ? { session: peer.session } : {}) });
    },
    setNotes(text: string): void {
      set({ notes: text });
      notes.say(text);
    },

    startSource(meta: SourceMeta, callbacks: SourceCallbacks): void {
      const startedAt = Date.now();
      source = { meta, callbacks, startedAt, transcript: '', notes: '', muted: false };
      heardNotes = null;
      notes.reset();
      set({ isSource: true });
      tellAll();
    },
    updateSource({ meta, ...patch }: Partial<SourceState>): void {
      if (!source) return;
      source = { ...source, ...patch, meta: { ...source.meta, ...meta } };
      if (patch.muted !== undefined || meta) showSelf();
      if (patch.transcript !== undefined) say('t', { text: patch.transcript });
      if (patch.notes !== undefined && patch.notes !== heardNotes) notes.say(patch.notes);
    },
    stopSource(): void {
      source = null;
      set({ isSource: false });
      showSelf();
    },
  };
}

export type Mirror = ReturnType<typeof createMirror>;

const textIn = (value: unknown) => (typeof value === 'string' ? value : undefined);

const isAction = (action: unknown): action is MirrorAction =>
  action === 'stop' || action === 'mute' || action === 'unmute';

function presenceOf(session: string, source: Source | null): RecordingPresence {
  if (!source) return { session, is_source: false, recording: false };
  return {
    session,
    is_source: true,
    recording: true,
    surface: dondeEstoy(),
    title: source.meta.title.slice(0, LONGEST_TITLE),
    workspace_id: source.meta.workspaceId,
    muted: source.muted,
    started_at: source.startedAt,
  };
}
