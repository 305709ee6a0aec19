import { Suspense } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { useRecordingMirror } from '../../capture/mirror';
import type { EventoDeGrabacion } from '../../capture/recorder';
import { esPunteroGrueso } from '../../platform/detect';
import { isRecord } from '../../records/isRecord';
import { lazyExport } from '../../ui/lazyWithReload';
import { anunciarGuardado, type Grabador } from './useGrabador';

export const cargarGrabador = () => import('../../capture/recorder');
const VentanaDelGrabador = lazyExport('VentanaDelGrabador', cargarGrabador);
const GrabadorDeMicrofono = lazyExport('GrabadorDeMicrofono', cargarGrabador);
const GrabadorDeReunion = lazyExport('GrabadorDeReunion', cargarGrabador);
const PildoraEnVivo = lazyExport('PildoraEnVivo', () => import('../../capture/live/PildoraEnVivo'));

/**
 * The recorder, which stands outside of the sections: it goes on while it is minimised, and while
 * sections and workspaces change.
 */
export function AnfitrionDelGrabador({ grabador }: { grabador: Grabador }) {
  const { wsRec, microfono, cerrar, cerrarMicrofono } = grabador;
  return (
    <Suspense>
      {wsRec.active && (
        <VentanaDelGrabador
          oculto={wsRec.minimized}
          grabando={wsRec.recording}
          onMinimizar={grabador.minimizar}
          onCerrar={cerrar}
        >
          <GrabadorDeReunion
            onClose={cerrar}
            onSave={grabador.onSave}
            onMeetingCreated={grabador.onMeetingCreated}
            onRecordingChange={grabador.onRecordingChange}
            onAviso={grabador.onAviso}
            onAtencion={grabador.agrandar}
            parentDocumentId={wsRec.parentDocId}
            evento={eventoDe(wsRec.evento)}
            autoStart={wsRec.autoStart}
          />
        </VentanaDelGrabador>
      )}
      {microfono && (
        <GrabadorDeMicrofono
          parentDocumentId={microfono.parentDocId}
          evento={eventoDe(microfono.evento)}
          onMeetingCreated={(recap) => sendWindowEvent('qv:meeting-created', recap)}
          onClose={cerrarMicrofono}
          onFinished={anunciarGuardado}
        />
      )}
    </Suspense>
  );
}

/** What shows of a recording on another device. With a finger, the device itself is at hand. */
export function GrabacionEnOtroDispositivo() {
  const mirror = useRecordingMirror();
  if (!mirror?.peer || mirror.isSource || esPunteroGrueso()) return null;
  return (
    <Suspense>
      <PildoraEnVivo mirror={mirror} peer={mirror.peer} />
    </Suspense>
  );
}

/** Calendars differ in what they tell of an event. */
const eventoDe = (evento: unknown) => (isRecord(evento) ? (evento as EventoDeGrabacion) : null);
