import { useEffect, useRef, useState } from 'react';
import { updateMeeting } from '../../backend/calls/recaps';
import { openTypedText } from '../../backend/typedText';
import type { RichTextEditorHandle } from '../../editor';
import { fusionarTextoEnBloques } from '../../records/mergeLines';
import { parsearBloques } from '../../records/richContent';

const QUIET_MS = 1500;

/** What the person writes while a meeting is recorded. Nothing that was written is ever emptied. */
export function useNotas(meetingId: number | null) {
  const [userNotes, setUserNotes] = useState('');
  const editor = useRef<RichTextEditorHandle>(null);
  useEffect(() => {
    if (meetingId === null || !userNotes) return;
    const field = openTypedText(`recap_${meetingId}_user_notes`, '');
    field.saveWith((user_notes) => updateMeeting(meetingId, { user_notes }), QUIET_MS);
    field.type(userNotes, QUIET_MS);
  }, [meetingId, userNotes]);

  return {
    ...{ userNotes, setUserNotes, editor },
    /** Typed elsewhere: as stored notes, or as plain text, which leaves the rest of them as it is. */
    recibirNotas(text: string) {
      const notes = parsearBloques(text) ? text : fusionarTextoEnBloques(userNotes, text);
      setUserNotes(notes);
      editor.current?.replaceStoredContent(notes);
    },
  };
}
