import { useEffect, useMemo, useState } from 'react';
import type { RowId } from '../../backend/events';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import { askHost, desktopBridge } from '../../platform/desktopBridge';
import { isIPadApp } from '../../platform/detect';
import type { EstadoDeGrabacion, PedidoDeGrabacion } from '../types';

const INACTIVO: EstadoDeGrabacion = {
  active: false,
  minimized: false,
  recording: false,
  parentDocId: null,
  meetingId: null,
  evento: null,
  autoStart: false,
};

/** What the microphone recorder of the iPad app records for. */
export type PedidoDeMicrofono = Pick<EstadoDeGrabacion, 'parentDocId' | 'evento'>;

/** Where recording happens, and what it tells the sections. Elsewhere `presentar` tells where. */
export function useGrabador(presentar: () => void) {
  const [wsRec, setWsRec] = useState(INACTIVO);
  const [microfono, setMicrofono] = useState<PedidoDeMicrofono | null>(null);
  const isRecording = wsRec.active && wsRec.recording;

  const acciones = useMemo(() => {
    const cerrar = () => setWsRec(INACTIVO);
    const minimizar = (minimized: boolean) => setWsRec((now) => ({ ...now, minimized }));
    return {
      grabar({ parentDocumentId = null, evento = null, autoStart }: PedidoDeGrabacion = {}) {
        const para = { parentDocId: parentDocumentId, evento };
        if (isIPadApp()) return setMicrofono((now) => now ?? para);
        if (!desktopBridge()) return presentar();
        setWsRec((now) =>
          now.active
            ? { ...now, minimized: false }
            : { ...INACTIVO, ...para, active: true, autoStart: autoStart === true },
        );
      },
      agrandar: () => minimizar(false),
      minimizar: () => minimizar(true),
      cerrar,
      cerrarMicrofono: () => setMicrofono(null),
      onRecordingChange: (recording: boolean) => setWsRec((now) => ({ ...now, recording })),
      onMeetingCreated(meeting: { id: RowId }) {
        setWsRec((now) => ({ ...now, meetingId: meeting.id }));
        sendWindowEvent('qv:meeting-created', meeting);
      },
      onSave({ meetingId }: { meetingId?: RowId | null }) {
        anunciarGuardado(meetingId);
        cerrar();
      },
    };
  }, [presentar]);

  useWindowEvents({ 'qv-start-recap': () => acciones.grabar({ autoStart: true }) });
  // So that the host asks before it closes.
  useEffect(() => {
    void askHost((host) => host.setRecordingState?.(isRecording));
  }, [isRecording]);

  return { wsRec, microfono, grabando: wsRec.active || microfono !== null, ...acciones };
}

export type Grabador = ReturnType<typeof useGrabador>;

/** Recaps reloads and opens the new one, whatever section is shown. */
function anunciarGuardado(id: RowId | null | undefined): void {
  sendWindowEvent('qv:meeting-saved');
  if (id !== null && id !== undefined) sendWindowEvent('qv:select-meeting', { id });
}
