import type { RowId } from '../../../backend/events';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import { traducir } from '../../../i18n';
import type { Seccion, SubDeStatus } from '../../types';
import { type Trabajo, useTrabajo } from './useTrabajo';

interface Failure {
  /** Why it failed, or lacks something, for the person to read. */
  reason?: string;
}

interface Transcripcion {
  meetingName: string;
  meetingId?: RowId;
  /** When its page went away in the middle of the meeting. */
  brokeOffAt?: number | null;
}

export interface Trabajos {
  summaryJob: Trabajo<{ meetingName: string }> | null;
  /** The transcript of a recording that nobody waits for any more. */
  transcriptJob: Trabajo<Transcripcion> | null;
  docGenJob: Trabajo<{ documentName: string } & Failure> | null;
  handwrittenJob: Trabajo<{ name: string } & Failure> | null;
  /** The digest. When it is done it leads to where it can be read. */
  reportJob: Trabajo<{ navigate?: () => void }> | null;
  cerrar: Record<
    'summaryJob' | 'transcriptJob' | 'docGenJob' | 'handwrittenJob' | 'reportJob',
    () => void
  >;
  /** For the digests view, which says when it begins and how it ended. */
  handleReportGeneratingChange: (generating: boolean, ok?: boolean) => void;
}

/** What works in the background while the person goes on in whatever section. */
export function useTrabajos({
  setActiveTab,
  setPulseSubtab,
}: {
  setActiveTab: (seccion: Seccion) => void;
  setPulseSubtab: (sub: SubDeStatus) => void;
}): Trabajos {
  const summary = useTrabajo<{ meetingName: string }>({ done: 8000, error: 5000 });
  const transcript = useTrabajo<Transcripcion>({ done: 8000, error: 8000 });
  const docGen = useTrabajo<{ documentName: string } & Failure>({ done: 6000, error: 4000 });
  const handwritten = useTrabajo<{ name: string } & Failure>({ error: 6000 });
  const report = useTrabajo<{ navigate?: () => void }>({ done: 8000, error: 8000 });

  useWindowEvents({
    'qv:summary-start': ({ meetingId: id, meetingName }) =>
      summary.empezar({ id, meetingName: meetingName || traducir('Reunión') }),
    'qv:summary-done': ({ meetingId: id, meetingName }) =>
      summary.terminar('done', { id, ...(meetingName && { meetingName }) }),
    'qv:summary-error': ({ meetingId: id }) => summary.terminar('error', { id }),

    'qv:transcript-start': ({ recording: id, meetingName }) =>
      transcript.empezar({ id, meetingName }),
    'qv:transcript-done'({ recording: id, meetingId, brokeOffAt = null }) {
      if (meetingId === null) transcript.cerrar();
      else transcript.terminar('done', { id, meetingId, brokeOffAt }, brokeOffAt !== null);
    },
    'qv:transcript-error': ({ recording: id }) => transcript.terminar('error', { id }),

    'qv:doc-gen-start': ({ documentId: id, documentName }) =>
      docGen.empezar({ id, documentName: documentName || traducir('Documento') }),
    'qv:doc-gen-done': ({ documentId: id, documentName }) =>
      docGen.terminar('done', { id, ...(documentName && { documentName }) }),
    'qv:doc-gen-error': ({ documentId: id, message: reason = '' }) =>
      docGen.terminar('error', { id, reason }),

    'qv:handwritten-start': ({ name }) => handwritten.empezar({ name: name ?? '' }),
    'qv:handwritten-done': ({ name, withoutWords: reason = '' }) =>
      handwritten.terminar('done', { reason, ...(name && { name }) }),
    'qv:handwritten-error': ({ message: reason }) => handwritten.terminar('error', { reason }),
  });

  const showDigests = () => {
    setActiveTab('status');
    setPulseSubtab('momentum');
  };
  return {
    summaryJob: summary.trabajo,
    transcriptJob: transcript.trabajo,
    docGenJob: docGen.trabajo,
    handwrittenJob: handwritten.trabajo,
    reportJob: report.trabajo,
    cerrar: {
      summaryJob: summary.cerrar,
      transcriptJob: transcript.cerrar,
      docGenJob: docGen.cerrar,
      handwrittenJob: handwritten.cerrar,
      reportJob: report.cerrar,
    },
    handleReportGeneratingChange(generating, ok) {
      if (generating) report.empezar({});
      else if (ok) report.terminar('done', { navigate: showDigests });
      else report.terminar('error');
    },
  };
}
