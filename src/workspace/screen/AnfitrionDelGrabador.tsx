import { Suspense } from 'react';
import type { EventoDeGrabacion } from '../../capture/recorder';
import { traducir } from '../../i18n';
import { isRecord } from '../../records/isRecord';
import { lazyExport } from '../../ui/lazyWithReload';
import { DialogoPendiente } from '../pending/DialogoPendiente';
import type { Grabador } from './useGrabador';

const VentanaDelGrabador = lazyExport('VentanaDelGrabador', () => import('../../capture/recorder'));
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
            evento={isRecord(wsRec.evento) ? (wsRec.evento as EventoDeGrabacion) : null}
            autoStart={wsRec.autoStart}
          />
        </VentanaDelGrabador>
      )}
      {microfono && (
        <DialogoPendiente nombre={traducir('Grabar reuniones')} onClose={cerrarMicrofono} />
      )}
    </Suspense>
  );
}
