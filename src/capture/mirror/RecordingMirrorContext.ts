import { createContext, useContext } from 'react';

export type MirrorAction = 'stop' | 'mute' | 'unmute';

/** What a page tells the other pages of its person. Those that don't record say so. */
export interface RecordingPresence {
  session: string;
  is_source: boolean;
  recording: boolean;
  surface?: string;
  title?: string;
  workspace_id?: string | null;
  muted?: boolean;
  /** Milliseconds. */
  started_at?: number;
}

export interface SourceMeta {
  title: string;
  workspaceId: string | null;
}

/** What the page that records shows the others. Notes are stored rich text. */
export interface SourceState {
  transcript: string;
  notes: string;
  muted: boolean;
  meta: Partial<SourceMeta>;
}

export interface SourceCallbacks {
  onCommand(action: MirrorAction): void;
  onRemoteNotes(notes: string): void;
}

export interface RecordingMirror {
  /** A recording of the same person on another page, in the workspace that is open here. */
  peer: RecordingPresence | null;
  transcript: string;
  notes: string;
  muted: boolean;
  isSource: boolean;
  stopEstado: 'enviado' | 'sin_respuesta' | null;

  sendCommand(action: MirrorAction): void;
  setNotes(notes: string): void;

  startSource(meta: SourceMeta, callbacks: SourceCallbacks): void;
  updateSource(patch: Partial<SourceState>): void;
  stopSource(): void;
}

export const RecordingMirrorContext = createContext<RecordingMirror | null>(null);

/** Null where nobody mirrors. */
export const useRecordingMirror = (): RecordingMirror | null => useContext(RecordingMirrorContext);
