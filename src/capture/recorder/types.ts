import type { RowId } from '../../backend/events';
import type { Meeting } from '../../records/meeting';
import type { SavedRecording } from '../session/types';

/** What a calendar says of the meeting that is recorded. */
export interface EventoDeGrabacion {
  id?: RowId | null;
  title?: string | null;
}

export interface GrabadorDeReunionProps {
  onClose: () => void;
  /** Also of a conversation that was pasted: then only the recap is known. */
  onSave: (saved: Partial<SavedRecording> & { meetingId: RowId | null }) => void | Promise<void>;
  onMeetingCreated: (recap: Meeting) => void;
  /** The document under which new recaps are filed. */
  parentDocumentId?: RowId | null;
  onRecordingChange: (isRecording: boolean) => void;
  /** What the recorder tells while it records, for whoever has minimised it. */
  onAviso?: (aviso: string | null) => void;
  /** The recorder has something to say, and must be seen. */
  onAtencion: () => void;
  /** Starts at once, the first time. */
  autoStart?: boolean;
  evento?: EventoDeGrabacion | null;
}

export type PestanaDelGrabador = 'transcript' | 'screen' | 'notes';
