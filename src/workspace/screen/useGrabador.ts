import { useEffect, useMemo, useState } from 'react';
import type { RowId } from '../../backend/events';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import { HAY_APPS } from '../../platform/deployment';
import { askHost, desktopBridge } from '../../platform/desktopBridge';
import { IS_NATIVE, isIPadApp } from '../../platform/detect';
import { isRecordingActive } from '../../platform/recordingGuard';
import type { EstadoDeGrabacion, PedidoDeGrabacion } from '../types';

const INACTIVO: EstadoDeGrabacion = {
  active: false,
  minimized: false,
  recording: false,
  aviso: null,
  parentDocId: null,
  meetingId: null,
  evento: null,
  autoStart: false,
};

/** What the microphone recorder of the iPad app records for. */
export type PedidoDeMicrofono = Pick<EstadoDeGrabacion, 'parentDocId' | 'evento'>;

/** Where recording happens, and what it tells the sections. `presentar` offers a browser the applications there are. */
export function useGrabador(presentar: () => void) {
  const [wsRec, setWsRec] = useState(INACTIVO);
  const [microfono, setMicrofono] = useState<PedidoDeMicrofono | null>(null);
  const isRecording = wsRec.active && wsRec.recording;

  const acciones = useMemo(() => {
    const cerrar = () => setWsRec(INACTIVO);
    const abrir = ({ parentDocumentId = null, evento = null, autoStart }: PedidoDeGrabacion) =>
      setWsRec((now) =>
        now.active
          ? { ...now, minimized: false }
          : {
              ...INACTIVO,
              parentDocId: parentDocumentId,
              evento,
              active: true,
              autoStart: autoStart === true,
            },
      );
    const minimizar = (minimized: boolean) => setWsRec((now) => ({ ...now, minimized }));
    return {
      grabar(pedido: PedidoDeGrabacion = {}) {
        const { parentDocumentId = null, evento = null } = pedido;
        if (isIPadApp()) {
          return setMicrofono((now) => now ?? { parentDocId: parentDocumentId, evento });
        }
        if (IS_NATIVE || desktopBridge() || isRecordingActive() || !HAY_APPS) abrir(pedido);
        else presentar();
      },
      agrandar: () => minimizar(false),
      minimizar: () => minimizar(true),
      /** What is being recorded is brought to its end first, out of sight. */
      cerrar() {
        if (!isRecordingActive()) return cerrar();
        minimizar(true);
        sendWindowEvent('qv-stop-recording');
      },
      cerrarMicrofono: () => setMicrofono(null),
      onRecordingChange: (recording: boolean) => setWsRec((now) => ({ ...now, recording })),
      onAviso: (aviso: string | null) => setWsRec((now) => ({ ...now, aviso })),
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
export function anunciarGuardado(id: RowId | null | undefined): void {
  sendWindowEvent('qv:meeting-saved');
  if (id !== null && id !== undefined) sendWindowEvent('qv:select-meeting', { id });
}
