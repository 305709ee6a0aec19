import { Suspense } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import type { EventoDeGrabacion } from '../../capture/recorder';
import { isRecord } from '../../records/isRecord';
import { lazyExport } from '../../ui/lazyWithReload';
import { anunciarGuardado, type Grabador } from './useGrabador';

const VentanaDelGrabador = lazyExport('VentanaDelGrabador', () => import('../../capture/recorder'));
const GrabadorDeMicrofono = lazyExport(
  'GrabadorDeMicrofono',
  () => import('../../capture/recorder'),
);
const GrabadorDeReunion = lazyExport('GrabadorDeReunion', () => import('../../capture/recorder'));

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

/** Calendars differ in what they tell of an event. */
const eventoDe = (evento: unknown) => (isRecord(evento) ? (evento as EventoDeGrabacion) : null);
