import type { RowId } from '../../backend/events';
import type { Meeting } from '../../records/meeting';
import type { SourceName } from '../audio';
import type { AudioSource } from './sources';

export interface SummaryChoice {
  style: string;
  length: string;
}

/** What the person has set. It is read when it is needed: most of it may change meanwhile. */
export interface RecordingSettings {
  /** The one that is open. */
  workspaceId: string | null;
  /** Whether a recap can be made there. */
  canWrite: boolean;
  parentDocumentId: number | null;
  eventId: RowId | null;
  title: string;
  source: AudioSource;
  translateTo: string;
  screenComprehension: boolean;
  isMicMuted: boolean;
  /** What the person has written, stored rich text. */
  notes: string;
  summary: SummaryChoice;
}

export interface SavedRecording {
  transcript: string;
  /** Seconds. */
  duration: number;
  /** Null for a recap that will be created once the server can be reached. */
  meetingId: RowId | null;
}

/** What the screen that holds the recorder is told. */
export interface RecordingEvents {
  onMeetingCreated(recap: Meeting): void;
  onRecordingChange(isRecording: boolean): void;
  /** Everything is stored, or will be without anybody's help. */
  onSave(saved: SavedRecording): void | Promise<void>;
  /** The workspace of the recap is closed to the person, who may have to be led to another one. */
  onShutOut(): Promise<void>;
  /** There is something to read: nothing could be recorded, or what was said is on this page alone. */
  onAtencion(): void;
}

export interface RecordingState {
  /** "processing" until the last words are stored. */
  fase: 'idle' | 'starting' | 'recording' | 'processing';
  /** A window is being turned into words. */
  partialTranscribing: boolean;
  /** The one message line of the recorder. */
  message: string | null;
  /** What isn't heard, as long as that is so. */
  alarm: string | null;
  isOffline: boolean;
  /** The recap that is being recorded. */
  meetingId: number | null;
  /** The recap, once it holds everything. */
  savedMeetingId: number | null;
  /** Whole seconds. */
  duration: number;
  transcript: string;
  /** The transcript is nowhere but here, and can't be stored. */
  isUnsaved: boolean;
  analysers: Partial<Record<SourceName, AnalyserNode>>;
  /** The shared screen that is looked at, and a hidden video of it. */
  screen: { stream: MediaStream; video: HTMLVideoElement } | null;
}

export const NOTHING_RECORDED: RecordingState = {
  fase: 'idle',
  partialTranscribing: false,
  message: null,
  alarm: null,
  isOffline: false,
  meetingId: null,
  savedMeetingId: null,
  duration: 0,
  transcript: '',
  isUnsaved: false,
  analysers: {},
  screen: null,
};
