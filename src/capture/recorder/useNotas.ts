import { useEffect, useState } from 'react';
import { updateMeeting } from '../../backend/calls/recaps';
import { openTypedText } from '../../backend/typedText';

const QUIET_MS = 1500;

/** What the person writes while a meeting is recorded. Nothing that was written is ever emptied. */
export function useNotas(meetingId: number | null) {
  const [userNotes, setUserNotes] = useState('');
  useEffect(() => {
    if (meetingId === null || !userNotes) return;
    const field = openTypedText(`recap_${meetingId}_user_notes`, '');
    field.saveWith((user_notes) => updateMeeting(meetingId, { user_notes }), QUIET_MS);
    field.type(userNotes, QUIET_MS);
  }, [meetingId, userNotes]);
  return [userNotes, setUserNotes] as const;
}
