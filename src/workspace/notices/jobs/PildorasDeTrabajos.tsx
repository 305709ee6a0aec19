import type { RowId } from '../../../backend/events';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { escribirFecha, traducir } from '../../../i18n';
import { PildoraDeEstado } from '../../../ui/kit';
import type { Seccion, TrabajoRapido } from '../../types';
import type { Trabajos } from './useTrabajos';

const BLUE = '#0070F9';
const LIGHT_BLUE = '#1C82FF';
const VIOLET = '#9951FF';

interface PildorasDeTrabajosProps {
  trabajos: Trabajos;
  quickJob: TrabajoRapido | null;
  onCerrarQuickJob: () => void;
  setActiveTab: (seccion: Seccion) => void;
}

export function PildorasDeTrabajos({
  trabajos: { summaryJob, transcriptJob, docGenJob, reportJob, handwrittenJob, cerrar },
  quickJob,
  onCerrarQuickJob,
  setActiveTab,
}: PildorasDeTrabajosProps) {
  const seeRecap = (id: RowId | undefined) => {
    setActiveTab('transcriber');
    if (id) sendWindowEvent('qv:select-meeting', { id });
  };
  const seeDigest = () => {
    reportJob?.navigate?.();
    cerrar.reportJob();
  };
  const seeNotes = () => {
    setActiveTab('docs');
    sendWindowEvent('qv:open-handwritten');
    cerrar.handwrittenJob();
  };
  return (
    <>
      {quickJob && (
        <PildoraDeEstado
          status={quickJob.status}
          label={quickJob.label}
          doneLabel={quickJob.doneLabel}
          accentColor={BLUE}
          onDismiss={onCerrarQuickJob}
        />
      )}
      {summaryJob && (
        <PildoraDeEstado
          status={summaryJob.status}
          label={named(
            summaryJob.status === 'error'
              ? traducir('No se pudo generar el resumen')
              : traducir('Generando resumen…'),
            summaryJob.meetingName,
          )}
          doneLabel={named(traducir('Resumen listo'), summaryJob.meetingName)}
          accentColor={BLUE}
          onNavigate={() => {
            seeRecap(summaryJob.id);
            cerrar.summaryJob();
          }}
          onDismiss={cerrar.summaryJob}
        />
      )}
      {transcriptJob && (
        <PildoraDeEstado
          status={transcriptJob.status}
          label={named(
            transcriptJob.status === 'error'
              ? traducir('Falta una parte de la transcripción: se completa sola más tarde')
              : traducir('Completando la transcripción…'),
            transcriptJob.meetingName,
          )}
          doneLabel={named(endOf(transcriptJob.brokeOffAt), transcriptJob.meetingName)}
          accentColor={BLUE}
          onNavigate={() => {
            seeRecap(transcriptJob.meetingId);
            cerrar.transcriptJob();
          }}
          onDismiss={cerrar.transcriptJob}
        />
      )}
      {docGenJob && (
        <PildoraDeEstado
          status={docGenJob.status}
          label={
            docGenJob.status === 'error'
              ? named(traducir('No se pudo generar el contenido'), docGenJob.reason)
              : traducir('Generando contenido…')
          }
          doneLabel={named(traducir('Contenido listo'), docGenJob.documentName)}
          accentColor={BLUE}
          onDismiss={cerrar.docGenJob}
        />
      )}
      {reportJob && (
        <PildoraDeEstado
          status={reportJob.status}
          label={
            reportJob.status === 'error'
              ? traducir('No se pudo generar el reporte')
              : traducir('Generando reporte…')
          }
          doneLabel={traducir('Digest listo')}
          accentColor={LIGHT_BLUE}
          onNavigate={reportJob.navigate && seeDigest}
          onDismiss={cerrar.reportJob}
        />
      )}
      {handwrittenJob && (
        <PildoraDeEstado
          status={handwrittenJob.status}
          label={
            handwrittenJob.status === 'error'
              ? named(traducir('No se pudo procesar la imagen'), handwrittenJob.reason)
              : traducir('Procesando imagen…')
          }
          doneLabel={
            handwrittenJob.reason
              ? named(traducir('Documento listo, sin el texto de la foto'), handwrittenJob.reason)
              : named(traducir('Documento listo'), handwrittenJob.name)
          }
          accentColor={VIOLET}
          onNavigate={seeNotes}
          onDismiss={cerrar.handwrittenJob}
        />
      )}
    </>
  );
}

/** Somebody who thinks that the meeting was recorded to its end must hear of it. */
const endOf = (brokeOffAt: number | null | undefined) =>
  brokeOffAt
    ? traducir('La grabación se cortó a las {{h}}: está todo lo que se dijo hasta ahí', {
        h:
          escribirFecha(new Date(brokeOffAt), {
            hour: '2-digit',
            minute: '2-digit',
            hourCycle: 'h23',
          }) ?? '',
      })
    : traducir('Transcripción completa');

const named = (text: string, name?: string) => (name ? `${text} · ${name}` : text);
