import { sql } from '../database/sql';

/** A recap in a list: without its texts. Read it with `withFolder('meetings')`. */
export const lightMeeting = sql`
  meetings.id, meetings.workspace_id, meetings.name, date, folder.id as parent_document_id, event_id,
  meetings."order", duration_minutes, language, origen_chat, meetings.created_at, meetings.updated_at,
  notes_preview, transcription_length, has_screen_captures, has_screen_description, has_user_notes,
  con_mi_voz`;
