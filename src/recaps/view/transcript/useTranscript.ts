import { type RefObject, useState } from 'react';
import { useCollabText } from '../../../editor/together/useCollabText';
import { isFullRecord } from '../../../records/meeting';
import { useOpenRecap } from '../context';
import { useStoredText } from '../useStoredText';

/** The transcript of the open recap, in step with whoever has it open too. */
export function useTranscript(area: RefObject<HTMLTextAreaElement | null>) {
  const { recap, isTogether, canEdit, person } = useOpenRecap();
  const stored = useStoredText('transcription');
  /** Once the shared text has been heard, it is newer than what is stored. */
  const [shared, setShared] = useState<string | null>(null);
  const text = shared ?? stored.text ?? '';
  const { onLocalChange, remoteCursors, publishCursor } = useCollabText({
    enabled: isTogether && isFullRecord(recap),
    entityType: 'meeting_transcription',
    entityId: recap.id,
    user: person,
    value: text,
    textareaRef: area,
    canEdit,
    onChange(next, meta) {
      if (isTogether) setShared(next);
      else stored.show(next);
      // Others save what they wrote themselves.
      if (isTogether && !meta?.remote) stored.write(next);
    },
  });
  return {
    text,
    isRead: stored.text !== undefined,
    /** Rewrites it for everybody. */
    rewrite: onLocalChange,
    remoteCursors,
    publishCursor,
  };
}

export type Transcript = ReturnType<typeof useTranscript>;
