import { useState } from 'react';
import type { RowId } from '../../backend/events';
import { sendWindowEvent } from '../../backend/windowEvents';
import { isRecordingActive } from '../../platform/recordingGuard';
import { GrabadorDeReunion } from './GrabadorDeReunion';
import type { EventoDeGrabacion } from './types';
import { VentanaDelGrabador } from './VentanaDelGrabador';

interface GrabadorDeMicrofonoProps {
  parentDocumentId?: RowId | null;
  evento?: EventoDeGrabacion | null;
  onMeetingCreated: (recap: { id: RowId }) => void;
  onClose: () => void;
  onFinished: (recapId: RowId | null) => void;
}

/** Records what a tablet's microphone hears. Closed in the middle, it is brought to its end unseen. */
export function GrabadorDeMicrofono({ onClose, onFinished, ...of }: GrabadorDeMicrofonoProps) {
  const [isRecording, setRecording] = useState(false);
  const [isHidden, setHidden] = useState(false);
  const cerrar = () => {
    if (!isRecordingActive()) return onClose();
    setHidden(true);
    sendWindowEvent('qv-stop-recording');
  };
  return (
    <VentanaDelGrabador oculto={isHidden} grabando={isRecording} onCerrar={cerrar}>
      <GrabadorDeReunion
        {...of}
        onRecordingChange={setRecording}
        onAtencion={() => setHidden(false)}
        onClose={cerrar}
        onSave={({ meetingId }) => {
          onFinished(meetingId);
          onClose();
        }}
      />
    </VentanaDelGrabador>
  );
}
