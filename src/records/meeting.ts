import type { SpeakerCentroid } from './voice';

/** A recap. Light rows of a list carry no long texts, see `_light`. */
export type Meeting = {
  id: number;
  workspace_id: string;
  name: string;
  date: string;
  created_at?: string;
  updated_at?: string;
  parent_document_id: number | null;
  event_id?: number | string | null;
  order?: number;
  duration_minutes?: number | null;
  language?: string | null;
  origen_chat?: string | null;

  transcription?: string;
  transcription_diarized?: string | null;
  speaker_centroids?: SpeakerCentroid[] | null;
  /** What the AI wrote, in Markdown. */
  summary?: string;
  /** A newer one is being written. */
  summary_underway?: boolean;
  /** The summary as edited by people, rich content. */
  notes?: string;
  user_notes?: string;
  /** The server's names for those two texts as they are. */
  notes_hash?: string;
  transcription_hash?: string;
  screen_description?: string | null;
  /** Of a recording: the second up to which the transcript has the words. */
  heard_until?: number;

  shared?: boolean;
  shared_permission?: 'view' | 'edit';
  has_collaborators?: boolean;

  // Light rows only.
  _light?: boolean;
  notes_preview?: string;
  transcription_length?: number;
  has_screen_captures?: boolean;
  has_screen_description?: boolean;
  has_user_notes?: boolean;
  con_mi_voz?: boolean;

  // What the application adds and never sends.
  entities?: RecapEntity[];
  /** A change of it is being saved. */
  guardando?: boolean;
};

/** Of what a recap is about. */
export type RecapEntity = { id: number | string; type: string; name: string };

/** An entity tagged on a recap. */
export type RecapEntityLink = { meeting_id: number; id: number; type: string; name: string };

/** Several recaps made into one. */
export type MergedMeeting = Meeting & {
  /** The second at which each of them starts in the new one, by its id. */
  offsets: Record<string, number>;
  /** Whether the server writes the new summary by itself. */
  resumen_en_servidor: boolean;
};

/** What was written while a meeting was recorded, and the recaps of a document seen from there. */
export type WrittenDuringMeeting = {
  documentos: { id: number; name: string }[];
  fragmentos: { id: number; note_date: string; texto: string }[];
  recaps: Pick<Meeting, 'id' | 'name' | 'date' | 'created_at'>[];
};

/** Whether a recap has its texts. The empty texts of one that was just created count. */
export const isFullRecord = (
  recap: Meeting | null | undefined,
): recap is Meeting & { notes: string } =>
  Boolean(recap && recap._light !== true && recap.notes !== undefined);

/** A list that was read anew keeps the texts of the recaps that had been read whole. */
export function mergeLightRecords(previous: readonly Meeting[], incoming: Meeting[]): Meeting[] {
  const full = new Map(previous.filter(isFullRecord).map((recap) => [String(recap.id), recap]));
  if (full.size === 0) return incoming;
  return incoming.map((recap) => {
    const known = full.get(String(recap.id));
    return known && !isFullRecord(recap) ? { ...known, ...recap, _light: false } : recap;
  });
}

/** When a recap was recorded, in milliseconds; not a number where that can't be read. */
export function timeOfRecap({
  created_at,
  date,
}: Partial<Pick<Meeting, 'created_at' | 'date'>>): number {
  const moment = created_at || date;
  return moment ? Date.parse(moment) : 0;
}
