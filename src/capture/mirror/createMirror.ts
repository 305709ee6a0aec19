import { type ChannelSeat, enterChannel } from '../../backend/pageChannel';
import { isRecord } from '../../records/isRecord';
import { dondeEstoy, TAB_ID } from '../thisPage';
import type {
  MirrorAction,
  RecordingPresence,
  SourceCallbacks,
  SourceMeta,
  SourceState,
} from './RecordingMirrorContext';
import { createStopRequest, type StopRequest } from './stopRequest';

const QUIET_MS = 250;
const LONGEST_TITLE = 120;

export interface MirrorState {
  /** A recording of the same person on another page, in whichever workspace. */
  peer: RecordingPresence | null;
  transcript: string;
  notes: string;
  isSource: boolean;
  stop: StopRequest | null;
}

const NOTHING: MirrorState = {
  ...{ peer: null, transcript: '', notes: '', isSource: false, stop: null },
};

/** What pages say to each other: a transcript, notes, a command. */
type RecordingBroadcast = {
  t: { text?: string };
  n: { text?: string; from?: string };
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
  let unsaidNotes: string | null = null;
  let sendingNotes: ReturnType<typeof setTimeout> | undefined;
  let present = new Set<string>();
  const listeners = new Set<() => void>();

  function set(change: Partial<MirrorState>): void {
    state = { ...state, ...change };
    for (const listener of listeners) listener();
  }

  const isAlone = () => [...present].every((session) => session === self);

  /** Whoever comes, or comes back, is told everything anyway. */
  function say<Event extends keyof RecordingBroadcast>(
    event: Event,
    payload: RecordingBroadcast[Event],
  ): void {
    if (isJoined && !isAlone()) seat?.say(event, payload).catch(() => {});
  }

  function sayNotes(text: string): void {
    clearTimeout(sendingNotes);
    unsaidNotes = text;
    sendingNotes = setTimeout(flushNotes, QUIET_MS);
  }

  function flushNotes(): void {
    if (unsaidNotes === null || !isJoined) return;
    say('n', { text: unsaidNotes, from: self });
    unsaidNotes = null;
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
    say('n', { text: source.notes, from: self });
  }

  function onPresence(records: readonly object[]): void {
    const pages = records as readonly RecordingPresence[];
    const isOther = (page: RecordingPresence) =>
      page.recording && page.is_source && page.session !== self;
    const before = present;
    present = new Set(pages.map(({ session }) => session));
    set({ peer: pages.findLast(isOther) ?? null });
    stopRequest.look(pages);
    if ([...present].some((session) => session !== self && !before.has(session))) tellAll();
  }

  function hear(event: string, payload: unknown) {
    if (!isRecord(payload) || payload.from === self) return;
    const text = typeof payload.text === 'string' ? payload.text : '';
    if (event === 't' && !source) set({ transcript: text });
    if (event === 'n') {
      if (!source) return set({ notes: text });
      heardNotes = text;
      source = { ...source, notes: text };
      source.callbacks.onRemoteNotes(text);
    }
    if (event === 'c') obey(payload);
  }

  function obey({ action, session }: RecordingBroadcast['c']): void {
    if (!source || (session && session !== self)) return;
    if (action === 'sync') tellAll();
    else if (isAction(action)) source.callbacks.onCommand(action);
  }

  return {
    getState: () => state,
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },

    /** Answers the function that leaves the person's pages again. */
    join(userId: string): () => void {
      const own = enterChannel(
        `rec-session-${userId}`,
        {
          ...{ hear, onPresence },
          onJoined() {
            isJoined = true;
            // Before the page that records tells what it knows.
            flushNotes();
            showSelf();
            tellAll();
          },
          onLost() {
            isJoined = false;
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
        clearTimeout(sendingNotes);
        unsaidNotes = null;
        stopRequest.drop();
        set({ ...NOTHING, isSource: state.isSource });
      };
    },

    sendCommand(action: MirrorAction) {
      const { peer } = state;
      if (action === 'stop' && peer) return stopRequest.stop(peer);
      say('c', { action, from: self, ...(peer ? { session: peer.session } : {}) });
    },
    setNotes(notes: string): void {
      set({ notes });
      sayNotes(notes);
    },

    startSource(meta: SourceMeta, callbacks: SourceCallbacks): void {
      const startedAt = Date.now();
      source = { meta, callbacks, startedAt, transcript: '', notes: '', muted: false };
      heardNotes = null;
      set({ isSource: true });
      tellAll();
    },
    updateSource({ meta, ...patch }: Partial<SourceState>): void {
      if (!source) return;
      source = { ...source, ...patch, meta: { ...source.meta, ...meta } };
      if (patch.muted !== undefined || meta) showSelf();
      if (patch.transcript !== undefined) say('t', { text: patch.transcript });
      if (patch.notes !== undefined && patch.notes !== heardNotes) sayNotes(patch.notes);
    },
    stopSource(): void {
      source = null;
      set({ isSource: false });
      showSelf();
    },
  };
}

export type Mirror = ReturnType<typeof createMirror>;

const isAction = (action: unknown): action is MirrorAction =>
  action === 'stop' || action === 'mute' || action === 'unmute';

function presenceOf(session: string, source: Source | null): RecordingPresence {
  if (!source) return { session, is_source: false, recording: false };
  return {
    ...{ session, is_source: true, recording: true, surface: dondeEstoy() },
    title: source.meta.title.slice(0, LONGEST_TITLE),
    workspace_id: source.meta.workspaceId,
    muted: source.muted,
    started_at: source.startedAt,
  };
}
