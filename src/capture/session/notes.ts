import { updateMeeting } from '../../backend/calls/recaps';
import { openTypedText } from '../../backend/typedText';

const QUIET_MS = 1500;

/** Into the recap, as soon as the server can be reached. Notes that were written are never emptied. */
export function saveNotes(recapId: number, notes: string): void {
  const field = openTypedText(`recap_${recapId}_user_notes`, '');
  field.saveWith((user_notes) => updateMeeting(recapId, { user_notes }), QUIET_MS);
  field.type(notes, QUIET_MS);
}
