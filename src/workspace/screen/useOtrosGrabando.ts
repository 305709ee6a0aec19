import { useEffect, useState } from 'react';
import type { RowId } from '../../backend/events';
import { type ChannelSeat, enterChannel, sesionDePresencia } from '../../backend/pageChannel';

/** What each page tells the others of a workspace about its recorder. */
interface PresenciaDeGrabacion {
  recording: boolean;
  meetingId: RowId | null;
  session: string;
}

/** Whether somebody records in the workspace from another page, and tells the others the same of this one. */
export function useOtrosGrabando(
  workspaceId: string | null,
  recording: boolean,
  meetingId: RowId | null,
): boolean {
  const [others, setOthers] = useState(false);
  const [seat, setSeat] = useState<ChannelSeat | null>(null);

  useEffect(() => {
    if (!workspaceId) return;
    const entered = enterChannel(`ws-recording-${workspaceId}`, {
      hear() {},
      onJoined: () => setSeat({ ...entered }),
      onPresence: (records) =>
        setOthers(
          (records as PresenciaDeGrabacion[]).some(
            (other) => other.recording && other.session !== sesionDePresencia,
          ),
        ),
    });
    return () => {
      entered.leave();
      setSeat(null);
      setOthers(false);
    };
  }, [workspaceId]);

  // Also anew after a break of the connection, which gives another seat.
  useEffect(
    () => seat?.show({ recording, meetingId, session: sesionDePresencia }),
    [seat, recording, meetingId],
  );
  return others;
}
